import { native } from './bridge'

interface AppVersion {
  getAppVersionCode(args: []): Promise<number>
  checkForUpdatedVersion(args: [publishedCode: number]): Promise<{ isUpdateAvailable: boolean }>
  ClearApplicationData(args: []): Promise<void>
  deleteContentsAtPath(args: readonly string[]): Promise<void>
}

declare module './services' {
  interface Services {
    checkForUpdatedVersion: AppVersion
  }
}

/** The version that is installed, as a number that rises with every release. */
export const getAppVersionCode = () => native('checkForUpdatedVersion', 'getAppVersionCode', [])

/** Whether the published version is a newer one than this. */
export const checkForUpdatedVersion = async (publishedCode: number) =>
  (await native('checkForUpdatedVersion', 'checkForUpdatedVersion', [publishedCode])).isUpdateAvailable

/** Lets the device forget whom it works for. Database, files and stored keys stay. */
export const clearApplicationData = () => native('checkForUpdatedVersion', 'ClearApplicationData', [])

/** Deletes folders of the content that the school offers to everybody. */
export const deleteContentsAtPath = (folders: readonly string[]) => native('checkForUpdatedVersion', 'deleteContentsAtPath', folders)

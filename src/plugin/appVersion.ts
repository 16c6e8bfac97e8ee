import { native } from './bridge'

export interface AppVersion {
  getAppVersionCode(args: []): Promise<number>
  checkForUpdatedVersion(args: [publishedCode: number]): Promise<{ isUpdateAvailable: boolean }>
}

/** The version that is installed, as a number that rises with every release. */
export const getAppVersionCode = () => native('checkForUpdatedVersion', 'getAppVersionCode', [])

/** Whether the published version is a newer one than this. */
export const checkForUpdatedVersion = async (publishedCode: number) =>
  (await native('checkForUpdatedVersion', 'checkForUpdatedVersion', [publishedCode])).isUpdateAvailable

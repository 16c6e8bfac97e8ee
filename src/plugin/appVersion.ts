import { folderNameforZORV } from '../base/files/paths'
import { native } from './bridge'

interface AppVersion {
  getAppVersionCode(args: []): Promise<number>
  checkForUpdatedVersion(args: [publishedCode: number]): Promise<{ isUpdateAvailable: boolean }>
  ClearApplicationData(args: []): Promise<void>
  deleteContentsAtPath(args: readonly string[]): Promise<void>
  deleteOldSyllabusFiles(args: readonly string[]): Promise<void>
}

declare module './services' {
  interface Services {
    checkForUpdatedVersion: AppVersion
  }
}

/** Returns the installed version code, which increases with every release. */
export const getAppVersionCode = () => native('checkForUpdatedVersion', 'getAppVersionCode', [])

/** Whether the published version is newer than the installed one. */
export const checkForUpdatedVersion = async (publishedCode: number) =>
  (await native('checkForUpdatedVersion', 'checkForUpdatedVersion', [publishedCode])).isUpdateAvailable

/** Clears what the device has stored about the user. Database, files and the key-value store are kept. */
export const clearApplicationData = () => native('checkForUpdatedVersion', 'ClearApplicationData', [])

/** Deletes folders from the preloaded content repository. */
export const deleteContentsAtPath = (folders: readonly string[]) => native('checkForUpdatedVersion', 'deleteContentsAtPath', folders)

/** Deletes the content folders of these classes from the preloaded content repository. Not used by the app. */
export async function deleteOldSyllabusFiles(classNames: readonly string[]): Promise<void> {
  const folders = classNames.map(className => folderNameforZORV + className)
  if (folders.length) await native('checkForUpdatedVersion', 'deleteOldSyllabusFiles', folders)
}

import { native } from './bridge'

/** The old and new folder of extracted files, for the storage migration. */
interface ExtractedFolders {
  EXTERNAL_EXTRACTED_FOLDER_PATH?: string
  SCOPED_EXTRACTED_FOLDER_PATH?: string
}

interface DeviceStorage {
  verifyStoragePermissions(args: []): Promise<void>
  getDocumentsFolderPath(args: []): Promise<string>
  copyStorageToAppDirectory(args: []): Promise<string>
  GetInternalAndExternalStorageExtractedDirectory(args: []): Promise<ExtractedFolders>
}

declare module './services' {
  interface DownloaderService extends DeviceStorage {}
}

/** Rejects if the app may not store files on this device. */
export const verifyStoragePermissions = () => native('Downloader', 'verifyStoragePermissions', [])

/** Returns the folder to prepend to the relative paths stored on iOS. */
export const getDirectoryPath = () => native('Downloader', 'getDocumentsFolderPath', [])

/** Moves the files of an old installation to the app's own folder, and returns the folder of extracted files. */
export const copyStorageToAppDirectory = () => native('Downloader', 'copyStorageToAppDirectory', [])

export const getInternalAndExternalStorageExtractedDirectory = () =>
  native('Downloader', 'GetInternalAndExternalStorageExtractedDirectory', [])

import { native } from './bridge'

/** The old and the new folder of everything unpacked, for an installation whose files have moved. */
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

/** Rejects when the app may not keep files on this device. */
export const verifyStoragePermissions = () => native('Downloader', 'verifyStoragePermissions', [])

/** The folder that stands before the paths which iOS keeps without it. */
export const getDirectoryPath = () => native('Downloader', 'getDocumentsFolderPath', [])

/** Moves the files of an old installation to the app's own folder, and answers with the folder of everything unpacked. */
export const copyStorageToAppDirectory = () => native('Downloader', 'copyStorageToAppDirectory', [])

export const getInternalAndExternalStorageExtractedDirectory = () =>
  native('Downloader', 'GetInternalAndExternalStorageExtractedDirectory', [])

import { native } from './bridge'
import { checkFileOrFolderExistance } from './contentRepository'

interface Files {
  /** Deletes a downloaded zip; refuses any other file. Succeeds if the zip does not exist. */
  deleteDownload(args: [address: string]): Promise<void>
  deleteAtSchool(args: [zipFile: string]): Promise<void>
  appendLogLine(args: [line: string]): Promise<void>
  listReplyFolders(args: []): Promise<string[]>
  deleteReplyFolder(args: [name: string]): Promise<void>
  deletePeriodFoldersExcept(args: [keys: readonly string[]]): Promise<void>
}

declare module './services' {
  interface Services {
    Files: Files
  }
}

/** Deletes a downloaded zip, given by its "file:" address. */
export const delete_file = (address: string) => native('Files', 'deleteDownload', [address])

/** Asks the server to delete a reply zip. The outcome is ignored. */
export const deleteFileAtServerSide = (zipFile: string) => native('Files', 'deleteAtSchool', [zipFile])

/** The names of the folders into which replies were unpacked. */
export const listReplyFolders = () => native('Files', 'listReplyFolders', [])

/** Deletes one of them with its zip. Screens use `webservice/replyFiles.ts`, which checks first that no row needs it. */
export const deleteReplyFolder = (name: string) => native('Files', 'deleteReplyFolder', [name])

/** Deletes the files of all periods except those that were downloaded under these request keys. */
export const deletePeriodFoldersExcept = (keys: readonly string[]) => native('Files', 'deletePeriodFoldersExcept', [keys])

/** Not used by the app. */
export const IsFileExists = async (path: string) => (await checkFileOrFolderExistance([path])) === 'Exist'

/** Appends a line to "write.txt" at the root of the device's storage. Failures are ignored. */
export const writeFileToSDCard = (line: string) => native('Files', 'appendLogLine', [line]).catch(() => {})

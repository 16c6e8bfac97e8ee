import { native } from './bridge'
import { checkFileOrFolderExistance } from './contentRepository'

interface Files {
  /** Deletes a downloaded zip; every other file stays. One that is not there counts as deleted. */
  deleteDownload(args: [address: string]): Promise<void>
}

declare module './services' {
  interface Services {
    Files: Files
  }
}

/** Deletes a downloaded zip, given by its "file:" address. */
export const delete_file = (address: string) => native('Files', 'deleteDownload', [address])

export const IsFileExists = async (path: string) => (await checkFileOrFolderExistance([path])) === 'Exist'

import { DOWNLOAD_PATH } from '../base/files/paths'
import { isIos } from '../base/settings/settings'
import { native } from './bridge'

interface Downloads {
  /** Downloads a zip and unpacks it. How many values there are tells what becomes of it. */
  downloadFile(args: DownloadArgs): Promise<string>
}

declare module './services' {
  interface DownloaderService extends Downloads {}
}

export type DownloadArgs = ZipArgs | KeyedZipArgs | ContentArgs
type ZipArgs = [address: string, folder: string, fileName: string, overwrite: 'true' | 'false']
type KeyedZipArgs = [...ZipArgs, requestKey: KeyList, userId: string]
export type ContentArgs = [
  ...ZipArgs,
  requestKey: KeyList,
  isSupportingFiles: 1,
  isContent: 0,
  repositoryPath: string,
  folderInside: string,
  expectedSize: string,
]
export type KeyList = readonly (string | number)[]

/**
 * Goes along with a request or a download. Its first value is the name by which it can be cancelled; the others tell the
 * device what to store by itself.
 */
export type RequestKey = string | number | KeyList

/**
 * Downloads a zip into a folder of the device and unpacks it. Answers with the document that was in it, to which the
 * device adds `ExtractedDirectoryPath`, the folder of its files; or with "exist" when it keeps an earlier zip.
 */
export const downloadFile = async (address: string, folder: string, fileName: string, overwrite: boolean) =>
  readable(await native('Downloader', 'downloadFile', [address, folder, fileName, flag(overwrite)]))

/** The same for a download that can be cancelled, or that the device stores by itself. */
export async function downloadFileWithRequestKey(
  address: string,
  folder: string,
  fileName: string,
  overwrite: boolean,
  requestKey: RequestKey,
  userId: string,
): Promise<string> {
  const keyList = typeof requestKey === 'object' ? requestKey : [requestKey]
  return readable(await native('Downloader', 'downloadFile', [address, folder, fileName, flag(overwrite), keyList, userId]))
}

interface ContentPackage {
  address: string
  fileName: string
  repositoryPath: string
  /** Folder of the repository for what is in the package, with a slash in front; without it, the repository itself. */
  folderInside?: string
  /** In bytes. With it, the page that shows hears of the progress. */
  expectedSize?: string
}

/** Downloads a package that many lessons share into the content repository, and answers with the path of the repository. */
export const downloadContentFiles = ({ address, fileName, repositoryPath, folderInside = '', expectedSize = '' }: ContentPackage) =>
  native('Downloader', 'downloadFile', [address, DOWNLOAD_PATH, fileName, 'true', [''], 1, 0, repositoryPath, folderInside, expectedSize])

const flag = (value: boolean) => (value ? 'true' : 'false')

/** Documents come escaped on iOS, by other rules than replies of the platform. */
const readable = (document: string) =>
  isIos() ? document.replace(/%(3C|3E|20|22|5B|5D|0A)/g, character => decodeURIComponent(character)).replaceAll('%0D', '') : document

import { isIos } from '../base/settings/settings'
import { native } from './bridge'

interface Downloads {
  downloadFile(args: ZipArgs): Promise<string>
  downloadFileWithRequestKey(args: KeyedZipArgs): Promise<string>
  downloadContentFiles(args: ContentPackageArgs): Promise<string>
  getRunningDownloads(args: []): Promise<string[]>
  /** Resolves when the asset is not being downloaded any more, however that ended. */
  waitForDownload(args: [assetId: string]): Promise<void>
}

declare module './services' {
  interface DownloaderService extends Downloads {}
}

export type ZipArgs = [address: string, folder: string, fileName: string, overwrite: 'true' | 'false']
export type KeyedZipArgs = [...ZipArgs, requestKey: KeyList, userId: string]
export type ContentPackageArgs = [address: string, fileName: string, repositoryPath: string]
export type KeyList = readonly (string | number)[]

/**
 * Identifies a request or download. The first value is the key for cancelling it; further values tell the device what to
 * record in the database.
 */
export type RequestKey = string | number | KeyList

/**
 * Downloads a zip into a device folder and unpacks it. Returns its XML document with an added `ExtractedDirectoryPath`
 * (the folder of its files), or "exist" if an earlier zip was kept. Not used by the app.
 */
export const downloadFile = async (address: string, folder: string, fileName: string, overwrite: boolean) =>
  unescapeDocument(await native('Downloader', 'downloadFile', [address, folder, fileName, flag(overwrite)]))

/** Like `downloadFile`, with a request key for cancelling the download or having the device record it. */
export async function downloadFileWithRequestKey(
  address: string,
  folder: string,
  fileName: string,
  overwrite: boolean,
  requestKey: RequestKey,
  userId: string,
): Promise<string> {
  const keyList = typeof requestKey === 'object' ? requestKey : [requestKey]
  const args: KeyedZipArgs = [address, folder, fileName, flag(overwrite), keyList, userId]
  return unescapeDocument(await native('Downloader', 'downloadFileWithRequestKey', args))
}

/** Returns the asset ids of the resources and learning tools that the device is downloading. */
export const getRunningDownloads = () => native('Downloader', 'getRunningDownloads', [])

export const waitForDownload = (assetId: string) => native('Downloader', 'waitForDownload', [assetId])

interface ContentPackage {
  address: string
  fileName: string
  repositoryPath: string
}

/** Downloads a package shared by many resources into the content repository, and returns the repository's path. */
export const downloadContentFiles = ({ address, fileName, repositoryPath }: ContentPackage) =>
  native('Downloader', 'downloadContentFiles', [address, fileName, repositoryPath])

const flag = (value: boolean) => (value ? 'true' : 'false')

/** Undoes the percent-escaping of documents on iOS, which differs from that of SOAP replies. */
const unescapeDocument = (document: string) =>
  isIos() ? document.replace(/%(25|3C|3E|20|22|5B|5D|0A|0D)/g, code => (code === '%0D' ? '' : decodeURIComponent(code))) : document

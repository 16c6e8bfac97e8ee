import {
  INSERT_TO_DB_IN_NATIVE,
  STORE_CONTENT_SET_IN_NATIVE,
  UNPACK_AS_LESSON_PREVIEW,
  UNPACK_AS_PERIOD_RESOURCES,
} from '../../base/codes/downloadStates'
import { isIos } from '../../base/settings/settings'
import { documentText } from '../../base/wire/documentText'
import { reachableAddress } from '../../base/wire/serverAddress'
import type { ContentPackageArgs, KeyedZipArgs, KeyList, ZipArgs } from '../../plugin/Downloader'
import { storeContentSet } from '../contentSets/storeContentSet'
import { fetchCommonPackage } from './commonPackages'
import { cancelDownloads, download } from './fileJobs'
import { folderForLesson } from './lessonOrigin'
import { downloadResource } from './resources'
import { withElements } from './resultDocument'
import {
  contentRepository,
  type DownloadPaths,
  downloadPathsOf,
  type LessonFolder,
  lessonFolders,
  lessonPreviewFolder,
  periodFolder,
} from './storagePaths'
import { deleteStored, isStored, readStoredFile } from './storedFiles'
import { replyFile } from './topmostFile'

/** Returned for packages without an XML document. */
const EMPTY_DOCUMENT = '<package/>'

export const downloadFile = (args: ZipArgs) => downloadFileWithRequestKey([...args, [], ''])

/** Downloads a zip. The second value of the request key tells what to do with its files. */
export async function downloadFileWithRequestKey([url, folder, fileName, overwrite, requestKey, userId]: KeyedZipArgs): Promise<string> {
  const places = downloadPathsOf(folder, fileName)
  if (overwrite === 'false' && (await isStored(places.zip))) return 'exist'
  const address = reachableAddress(url)
  if (Number(requestKey[1]) === UNPACK_AS_LESSON_PREVIEW) return downloadLesson(address, places, requestKey, lessonPreviewFolder)
  if (Number(requestKey[1]) === UNPACK_AS_PERIOD_RESOURCES) return downloadLesson(address, places, requestKey, periodFolder)
  if (Number(requestKey[1]) !== INSERT_TO_DB_IN_NATIVE) return downloadDocument(address, places, requestKey, userId)
  await downloadResource(address, requestKey, userId)
  return EMPTY_DOCUMENT
}

/** Downloads a reply zip and returns its XML document, with the folder of its files added. */
async function downloadDocument(address: string, { zip, extracted }: DownloadPaths, requestKey: KeyList, userId: string): Promise<string> {
  const files = await download({ address, zip, keepsZip: true, folder: extracted }, { key: String(requestKey[0] ?? '') })
  const isContentSet = Number(requestKey[1]) === STORE_CONTENT_SET_IN_NATIVE
  if (isContentSet)
    await storeContentSet(
      files.map(each => extracted + each),
      requestKey,
      userId,
    )
  return resultDocument(isContentSet ? [] : files, extracted, zip)
}

/**
 * Like `downloadDocument`, but for a whole lesson: it replaces the files that were unpacked under the same key, and keeps no
 * zip. Who made the lesson decides whether its scripts may run.
 */
async function downloadLesson(
  address: string,
  { zip }: DownloadPaths,
  requestKey: KeyList,
  pathIn: (folder: LessonFolder, key: string) => string,
): Promise<string> {
  const [key = '', , lessonId = ''] = requestKey.map(String)
  cancelDownloads(key)
  for (const folder of lessonFolders) await deleteStored(pathIn(folder, key))
  const folder = pathIn(await folderForLesson(lessonId), key)
  return resultDocument(await download({ address, zip, keepsZip: false, folder }, { key }), folder, zip)
}

/** Returns the XML document among the unpacked files, with their folder added. */
async function resultDocument(files: readonly string[], extracted: string, zip: string): Promise<string> {
  const file = replyFile(files, '.xml')
  const document = file ? await readAndDelete(extracted + file) : EMPTY_DOCUMENT
  return isIos()
    ? escaped(withElements(document, { ExtractedDirectoryPath: extracted, zipFilePath: zip.slice(1, zip.lastIndexOf('/') + 1) }))
    : withElements(document, { ExtractedDirectoryPath: extracted })
}

/** Reads a file and deletes it. The document of a sign-in contains the teacher's security answer and must not stay on disk. */
export async function readAndDelete(path: string): Promise<string> {
  const text = documentText(new Uint8Array(await (await readStoredFile(path)).arrayBuffer()))
  await deleteStored(path)
  return text
}

/** Percent-escapes a document as iOS does. */
const escaped = (document: string) => document.replace(/[%<> "[\]\r\n]/g, encodeURIComponent)

/** Downloads a package shared by many resources into the content repository. */
export async function downloadContentFiles([address, fileName, repositoryPath]: ContentPackageArgs): Promise<string> {
  const repository = repositoryPath || contentRepository()
  await fetchCommonPackage({ fileName, address: reachableAddress(address), folder: repository })
  return repository
}

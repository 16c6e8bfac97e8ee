import { INSERT_TO_DB_IN_NATIVE } from '../../base/codes/downloadStates'
import { isIos } from '../../base/settings/settings'
import { reachableAddress } from '../../base/wire/serverAddress'
import type { ContentArgs, DownloadArgs, KeyList } from '../../plugin/Downloader'
import { callScreen } from '../shell/screens'
import { download } from './fileJobs'
import type { Progress } from './receive'
import { downloadResource } from './resources'
import { withElements } from './resultDocument'
import { contentRepository, type DownloadPaths, downloadPathsOf } from './storagePaths'
import { deleteStored, isStored, readStoredFile } from './storedFiles'
import { topmostFile } from './topmostFile'

/** For packages that nobody reads as a document. */
const EMPTY_DOCUMENT = '<package/>'

export async function downloadFile(args: DownloadArgs): Promise<string> {
  const [url, folder, fileName, overwrite] = args
  const places = downloadPathsOf(folder, fileName)
  if (overwrite === 'false' && (await isStored(places.zip))) return 'exist'
  const address = reachableAddress(url)
  if (args.length === 10) return downloadContent(address, places, args)
  const [, , , , requestKey = [], userId = ''] = args
  if (Number(requestKey[1]) !== INSERT_TO_DB_IN_NATIVE) return downloadDocument(address, places, requestKey)
  await downloadResource(address, places, requestKey, userId)
  return EMPTY_DOCUMENT
}

/** The answer to a request: a document, and the files that it speaks of. */
async function downloadDocument(address: string, { zip, extracted }: DownloadPaths, requestKey: KeyList): Promise<string> {
  const files = await download({ address, zip, keepsZip: true, folder: extracted }, { key: String(requestKey[0] ?? '') })
  const file = replyFile(files)
  const document = file ? await takeText(extracted + file) : EMPTY_DOCUMENT
  return isIos()
    ? escaped(withElements(document, { ExtractedDirectoryPath: extracted, zipFilePath: zip.slice(1, zip.lastIndexOf('/') + 1) }))
    : withElements(document, { ExtractedDirectoryPath: extracted })
}

/** Other XML files may be students' work, so the usual name of the reply goes first. */
const replyFile = (files: readonly string[]) =>
  topmostFile(files, file => /(^|\/)ResponseData\.xml$/i.test(file)) ?? topmostFile(files, file => /\.xml$/i.test(file))

/** Screens get the text, and nobody needs the file: that of a sign-in holds the answer to the teacher's security question. */
async function takeText(path: string): Promise<string> {
  const text = await (await readStoredFile(path)).text()
  await deleteStored(path)
  return text
}

/** As documents come on iOS. */
const escaped = (document: string) => document.replace(/[<> "[\]\r\n]/g, encodeURIComponent)

/** Files that many lessons share, for the repository. */
async function downloadContent(address: string, { zip }: DownloadPaths, args: ContentArgs): Promise<string> {
  const [, , , , , , , repositoryPath, folderInside, expectedSize] = args
  const repository = repositoryPath || contentRepository()
  const tell = expectedSize ? tellPercent(Number(expectedSize)) : undefined
  await download({ address, zip, keepsZip: false, folder: repository + folderInside }, { tell })
  return repository
}

function tellPercent(expectedSize: number) {
  let told = -1
  return ({ received, total }: Progress) => {
    const percent = Math.min(100, Math.floor((received * 100) / (total || expectedSize)))
    if (percent > told) callScreen('updateLessonPlanProgress', percent)
    told = percent
  }
}

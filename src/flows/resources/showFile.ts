import { isWebPage } from '../../base/files/fileLabels'
import { isIos } from '../../base/settings/settings'
import { store } from '../../base/store/store'
import { toastedFailure } from '../../plugin/toast'
import { openDoc, openHtmlIFile, playAudio } from '../../plugin/viewers'
import { openEbook } from '../books/openEbook'
import { insertContantTrackedData } from './contentUsage'
import { decryptFile } from './decryptFile'
import type { Launch, Outcome } from './resourceDetails'
import { clearScannedLaunch } from './scanState'
import { offerSupportingFiles } from './supportingFiles'

/** A launch whose path is the full path of a file on the device, and whose extension is in lower case with its dot. */
type FileLaunch = Launch & { extension: string }

/** The types of the documents that Android hands to another app. */
const EXTERNAL_DOCUMENT_EXTENSIONS: Partial<Record<string, string>> = {
  '.doc': 'application/msword',
  '.docx': 'application/msword',
  '.xls': 'application/vnd.ms-excel',
  '.xlsx': 'application/vnd.ms-excel',
  '.ppt': 'application/vnd.ms-powerpoint',
  '.pptx': 'application/vnd.ms-powerpoint',
  '.txt': 'text/plain',
  '.xml': 'text/plain',
  '.flv': 'video/x-flv',
}
const NATIVE_AUDIO_EXTENSIONS = ['.wma']
const UNSUPPORTED_EXTENSIONS = ['.swf']

/** Opens a file in what fits its type. The viewer takes all other types, and offers other apps for those that it cannot show. */
export async function showFile(file: FileLaunch): Promise<Outcome> {
  const { path, extension } = file
  if (isWebPage(extension)) return showHtml(file)
  if (isIos()) return openInLauncher(file)
  if (UNSUPPORTED_EXTENSIONS.includes(extension)) throw toastedFailure('Flash is not supported in this device')
  const documentType = EXTERNAL_DOCUMENT_EXTENSIONS[extension]
  if (documentType) await openDoc(path, documentType)
  else if (NATIVE_AUDIO_EXTENSIONS.includes(extension)) await playAudio(path)
  else await openInLauncher(file)
  return 'opened'
}

async function showHtml(file: FileLaunch): Promise<Outcome> {
  const { workBookType, details } = file
  if (workBookType === 'Ebook' && !isIos() && !details?.isSubjectLevelBooksEnabled) return showBook(file)
  return details?.isPreLoadedAsset && !(await offerSupportingFiles()) ? 'stopped' : openInLauncher(file)
}

async function showBook({ path, details }: FileLaunch): Promise<Outcome> {
  // The player replaces this page, so a scanned launch cannot be ended afterwards.
  clearScannedLaunch()
  await openEbook({ path, assetId: details?.assetId ?? '0', scheduleUserId: details?.scheduleUserId ?? '0' })
  return 'stopped'
}

async function openInLauncher({ path, extension, isEncrypted, isPreLoadedAsset, name = '', details }: FileLaunch): Promise<Outcome> {
  const usage = await openHtmlIFile({
    path: isEncrypted ? await decryptFile(path) : path,
    extension,
    name,
    userId: store.get('UserID'),
    scheduleUserId: details?.scheduleUserId ?? '0',
    assetId: details?.assetId ?? '0',
  })
  if (isPreLoadedAsset) await insertContantTrackedData(usage)
  return 'opened'
}

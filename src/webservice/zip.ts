import { ShownFailure } from '../base/failure'
import { withSlashes } from '../base/files/devicePath'
import { DOWNLOAD_PATH, EXTRACTED } from '../base/files/paths'
import type { TableWithReplyFiles } from '../base/schema/replyFileColumns'
import { PrePackagedContentRepository, REPOSITORY_PATH } from '../base/settings/configuration'
import { store } from '../base/store/store'
import {
  downloadFailureText,
  ERROR_NETWORK_NOT_AVAILABLE,
  ERROR_PARSING_XML_FAILED,
  failureText,
  NETWORK_IS_NOT_AVAILABLE,
  NO_FREE_SPACE,
  WARN_FILE_EXISTS,
} from '../base/text/messages'
import { CANCELLED } from '../base/wire/cancelled'
import type { Reply } from '../base/wire/reply'
import { attributeOf, elementsOf, NOT_XML, readXml, textOf } from '../base/wire/xml'
import { closeApplication } from '../plugin/app'
import { downloadFileWithRequestKey, type RequestKey } from '../plugin/Downloader'
import { showAlert } from '../plugin/dialogs'
import { delete_file, deleteFileAtServerSide } from '../plugin/files'
import { networkCheck } from '../plugin/network'
import { toastedFailure } from '../plugin/toast'
import { deleteFilesOf } from './replyFiles'

export interface ZipStep {
  /** Passed to the device's downloader; see `RequestKey`. */
  requestKey?: RequestKey
  /** The zip belongs to the content that the server keeps: it is not deleted there. */
  isPreloaded?: boolean
  /**
   * Keeps the unpacked files, which otherwise go once the document is read: for as long as rows of this table name them
   * (see `writeRowsAndDeleteFiles`), or until the app starts again.
   */
  keepFilesFor?: TableWithReplyFiles | 'thisLaunch'
  /** Some operations answer with a zip without saying so. */
  isAlwaysZip?: boolean
  /** Does not wait for the zip to be deleted from server and device. */
  isDeletedLater?: boolean
  /** Shows no toasts, because the teacher has not asked for the content. */
  isInBackground?: boolean
  /** The toast for a request that got no answer. */
  exceptionMessage?: string
  /** The toast for a status other than success. Without it, the caller gets a `RefusedReply` and no toast. */
  refusalMessage?: string
  /** The toast for a failed zip download. */
  downloadMessage?: (reason: string) => string
}

/** Options for reports, student lists and preview or review packages, which are zipped whatever the reply says. */
export const zippedReplyOptions: ZipStep = { isAlwaysZip: true, isDeletedLater: true, downloadMessage: downloadFailureText }

export const UNREADABLE_PACKAGE = failureText(ERROR_PARSING_XML_FAILED, NOT_XML)

export const packageFailureText = (reason: string) => (reason === NOT_XML ? UNREADABLE_PACKAGE : downloadFailureText(reason))

/** Options for the packages of lessons and lab activities, whose failures have messages of their own. */
export const previewPackageOptions: ZipStep = {
  ...zippedReplyOptions,
  exceptionMessage: NETWORK_IS_NOT_AVAILABLE,
  downloadMessage: packageFailureText,
}

/** Thrown when the platform answers with a status other than success. The calling screen interprets the status. */
export class RefusedReply extends Error {
  override name = 'RefusedReply'
  constructor(readonly reply: Reply) {
    super(`The server answered with status ${reply.statusCode || 'none'}.`)
  }
}

/** Whether an error is a refusal or a failure that has been shown, as opposed to a fault in the code. */
export const isRequestFailure = (error: unknown) => error instanceof ShownFailure || error instanceof RefusedReply

/** Returns the content of a reply, downloading and unpacking its zip if it names one. */
export async function hndlWSResp(reply: Reply, step: ZipStep = {}): Promise<Element> {
  if (reply.exception) throw failureOf(step, step.exceptionMessage ?? ERROR_NETWORK_NOT_AVAILABLE)
  if (reply.statusCode !== 'S001') throw step.refusalMessage ? failureOf(step, step.refusalMessage) : new RefusedReply(reply)
  if (reply.isZip || step.isAlwaysZip) return fetchServedZip(reply.zipFile, step)
  const path = prePackagedPath(reply.data)
  return path ? downloadZipFile(PrePackagedContentRepository + path, step) : reply.data
}

export const failureOf = ({ isInBackground }: ZipStep, message: string) =>
  isInBackground ? new ShownFailure(message) : toastedFailure(message)

/** Returns the content of a reply, or nothing if the request or its download failed or the school refused it. */
export async function contentIfAny(reply: Reply, step?: ZipStep): Promise<Element | undefined> {
  try {
    return await hndlWSResp(reply, step)
  } catch (error) {
    if (isRequestFailure(error)) return undefined
    throw error
  }
}

/** Returns the document in the zip of an older service's reply. Such a reply has no status to go by, and its zip stays on the server. */
export async function readZipOf(reply: Reply): Promise<Element> {
  if (reply.exception) throw toastedFailure(ERROR_NETWORK_NOT_AVAILABLE)
  if (!reply.zipFile) throw new RefusedReply(reply)
  return fetchServedZip(reply.zipFile, { isPreloaded: true, downloadMessage: downloadFailureText })
}

/** Downloads a temporary reply zip, then deletes it from server and device. */
async function fetchServedZip(zipFile: string, step: ZipStep): Promise<Element> {
  const address = REPOSITORY_PATH + withSlashes(zipFile)
  if (step.isPreloaded) return downloadZipFile(address, step)
  const content = await download(address, step, () => void deleteFileAtServerSide(zipFile))
  // Both start at once, because the page may be closed before the server answers.
  const deletion = Promise.all([deleteFileAtServerSide(zipFile), cleanUpDevice(content, address, step)])
  if (!step.isDeletedLater) await deletion
  return content
}

/** Downloads a permanent zip, which stays on the server. */
async function downloadZipFile(address: string, step: ZipStep): Promise<Element> {
  const content = await download(address, step)
  await cleanUpDevice(content, address, step)
  void closeAfterOfflineScan()
  return content
}

/**
 * Downloads and unpacks a zip and returns its document. `ExtractedDirectoryPath` in it names the folder of its files.
 * `onUseless` runs if its document is no XML, or if the download is cancelled.
 */
async function download(address: string, step: ZipStep, onUseless?: () => void): Promise<Element> {
  const { requestKey = '', downloadMessage = defaultDownloadMessage } = step
  try {
    const document = await downloadFileWithRequestKey(address, DOWNLOAD_PATH, fileNameOf(address), true, requestKey, store.get('UserID'))
    if (document !== 'exist') return readXml(document).documentElement
  } catch (error) {
    const { message } = error as Error
    if (message === NOT_XML || message === CANCELLED) onUseless?.()
    throw message === CANCELLED ? new ShownFailure(message) : failureOf(step, downloadMessage(message))
  }
  throw failureOf(step, WARN_FILE_EXISTS)
}

export const DOWNLOAD_FAILED = 'Error in downloading,Please sync and download.'

/** Names a full device as the reason, since the usual advice to synchronise would not help there. */
const defaultDownloadMessage = (reason: string) => (reason === NO_FREE_SPACE ? reason : DOWNLOAD_FAILED)

/** Returns the path of the prepackaged zip that a reply names instead of inline content, or "". */
function prePackagedPath(data: Element): string {
  const [url] = elementsOf(data, 'URLS').flatMap(urls => elementsOf(urls, 'URL'))
  if (url) return withSlashes(attributeOf(url, 'path'))
  const isCdata = [...data.childNodes].some(node => node instanceof CDATASection)
  const isPlainText = !isCdata && !data.childElementCount
  return isPlainText && data.textContent.includes('LearningToolsResources') ? data.textContent : ''
}

const fileNameOf = (address: string) => address.slice(address.lastIndexOf('/') + 1)

async function cleanUpDevice(content: Element, address: string, { keepFilesFor }: ZipStep): Promise<void> {
  await deleteLocalZip(content, fileNameOf(address))
  if (!keepFilesFor) await deleteFilesOf(content)
}

async function deleteLocalZip(content: Element, fileName: string): Promise<void> {
  const unpacked = textOf(content, 'ExtractedDirectoryPath')
  const folder = textOf(content, 'zipFilePath')
  // The device keeps the zip only of what it unpacks into the folder for replies.
  if (!unpacked.includes(EXTRACTED)) return
  const zip = folder
    ? `file:///${folder}${fileName}`
    : `file:${unpacked.slice(0, unpacked.lastIndexOf('/')).replace('Extracted', 'Downloads')}.zip`
  await delete_file(zip).catch(() => console.info('A zip stays on the device:', fileName))
}

/** Closes the app if it was opened for a scanned resource and is offline, since it has nothing more to show. */
async function closeAfterOfflineScan(): Promise<void> {
  const isStart = ['splash', 'DashboardNew'].includes(store.get('redirectTo'))
  if (!isStart || (await networkCheck()) || store.get('isFromScanned') !== 'true') return
  await showAlert(ERROR_NETWORK_NOT_AVAILABLE)
  await closeApplication()
}

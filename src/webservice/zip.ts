import { DELETE_WEB_SERVICE_METHOD } from '../base/codes/serverMethods'
import { ShownFailure } from '../base/failure'
import { DOWNLOAD_PATH } from '../base/files/paths'
import type { TableWithReplyFiles } from '../base/schema/replyFileColumns'
import { PrePackagedContentRepository, REPOSITORY_PATH } from '../base/settings/configuration'
import { readSettings } from '../base/settings/settings'
import { store } from '../base/store/store'
import { downloadFailureText, ERROR_NETWORK_NOT_AVAILABLE, WARN_FILE_EXISTS } from '../base/text/messages'
import { CANCELLED } from '../base/wire/cancelled'
import { deleteZipParameters } from '../base/wire/envelope'
import type { Reply } from '../base/wire/reply'
import { attributeOf, elementsOf, readXml, textOf } from '../base/wire/xml'
import { closeApplication } from '../plugin/app'
import { downloadFileWithRequestKey, type RequestKey } from '../plugin/Downloader'
import { showAlert } from '../plugin/dialogs'
import { delete_file } from '../plugin/files'
import { networkCheck } from '../plugin/network'
import { toastedFailure } from '../plugin/toast'
import { deleteFilesOf } from './replyFiles'
import { invokeAsyncWebService } from './transport'

interface ZipStep {
  /** Goes to the device's downloader: by it a download is cancelled, and it says what the device stores by itself. */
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
  /** The screen goes on at once, while the server and the device delete the zip. */
  isDeletedLater?: boolean
  /** What the teacher reads when the request got no answer. */
  exceptionMessage?: string
  /** What the teacher reads when the zip cannot be fetched. */
  downloadMessage?: (reason: string) => string
}

/** For reports, lists of students and packages to preview or review: they come in a zip whatever the reply says. */
export const zippedReplyOptions: ZipStep = { isAlwaysZip: true, isDeletedLater: true, downloadMessage: downloadFailureText }

/** The platform answered, but with another status than success. What that means, the screen knows. */
export class RefusedReply extends Error {
  override name = 'RefusedReply'
  constructor(readonly reply: Reply) {
    super(`The server answered with status ${reply.statusCode || 'none'}.`)
  }
}

/** Takes the content out of a reply: from the reply itself, or from the zip file that it names. */
export async function hndlWSResp(reply: Reply, step: ZipStep = {}): Promise<Element> {
  if (reply.exception) throw toastedFailure(step.exceptionMessage ?? ERROR_NETWORK_NOT_AVAILABLE)
  if (reply.statusCode !== 'S001') throw new RefusedReply(reply)
  if (reply.isZip || step.isAlwaysZip) return fetchServedZip(reply.zipFile, step)
  const path = prePackagedPath(reply.data)
  return path ? fetchKeptZip(PrePackagedContentRepository + path, step) : reply.data
}

/** A zip made for this one reply, which nobody needs once it is unpacked. */
async function fetchServedZip(zipFile: string, step: ZipStep): Promise<Element> {
  const address = REPOSITORY_PATH + withSlashes(zipFile)
  if (step.isPreloaded) return fetchKeptZip(address, step)
  const content = await download(address, step)
  // Both start at once: the page that asked may be gone before the server answers.
  const deletion = Promise.all([deleteFileAtServerSide(zipFile), cleanUpDevice(content, address, step)])
  if (!step.isDeletedLater) await deletion
  return content
}

/** A zip that the server keeps for everybody. */
async function fetchKeptZip(address: string, step: ZipStep): Promise<Element> {
  const content = await download(address, step)
  await cleanUpDevice(content, address, step)
  void closeAfterOfflineScan()
  return content
}

/** Downloads and unpacks a zip; its document holds the content, and in `ExtractedDirectoryPath` the folder of its files. */
async function download(address: string, { requestKey = '', downloadMessage = () => DOWNLOAD_FAILED }: ZipStep): Promise<Element> {
  try {
    const document = await downloadFileWithRequestKey(address, DOWNLOAD_PATH, fileNameOf(address), true, requestKey, store.get('UserID'))
    if (document !== 'exist') return readXml(document).documentElement
  } catch (error) {
    const { message } = error as Error
    throw message === CANCELLED ? new ShownFailure(message) : toastedFailure(downloadMessage(message))
  }
  throw toastedFailure(WARN_FILE_EXISTS)
}

const DOWNLOAD_FAILED = 'Error in downloading,Please sync and download.'

/** Some replies name a package of the content that the server keeps instead of bringing content themselves. */
function prePackagedPath(data: Element): string {
  const [url] = elementsOf(data, 'URLS').flatMap(urls => elementsOf(urls, 'URL'))
  if (url) return withSlashes(attributeOf(url, 'path'))
  const isCdata = [...data.childNodes].some(node => node instanceof CDATASection)
  const isPlainText = !isCdata && !data.childElementCount
  return isPlainText && data.textContent.includes('LearningToolsResources') ? data.textContent : ''
}

/** The server writes its paths with backslashes. */
const withSlashes = (path: string) => path.replaceAll('\\', '/')

const fileNameOf = (address: string) => address.slice(address.lastIndexOf('/') + 1)

/** Asks the server to delete a zip that it made for a reply. Nobody needs to know whether it did. */
export async function deleteFileAtServerSide(zipFile: string): Promise<void> {
  if (readSettings().keepServedZips) return
  await invokeAsyncWebService(DELETE_WEB_SERVICE_METHOD, deleteZipParameters(zipFile))
}

async function cleanUpDevice(content: Element, address: string, { keepFilesFor }: ZipStep): Promise<void> {
  await deleteLocalZip(content, fileNameOf(address))
  if (!keepFilesFor) await deleteFilesOf(content)
}

async function deleteLocalZip(content: Element, fileName: string): Promise<void> {
  const unpacked = textOf(content, 'ExtractedDirectoryPath')
  const folder = textOf(content, 'zipFilePath')
  if (!unpacked) return
  const zip = folder
    ? `file:///${folder}${fileName}`
    : `file:${unpacked.slice(0, unpacked.lastIndexOf('/')).replace('Extracted', 'Downloads')}.zip`
  await delete_file(zip).catch(() => console.info('A zip stays on the device:', fileName))
}

/** A scanned code opens the app for one resource; without a network there is nothing to show after it. */
async function closeAfterOfflineScan(): Promise<void> {
  const isStart = ['splash', 'DashboardNew'].includes(store.get('redirectTo'))
  if (!isStart || (await networkCheck()) || store.get('isFromScanned') !== 'true') return
  await showAlert(ERROR_NETWORK_NOT_AVAILABLE)
  await closeApplication()
}

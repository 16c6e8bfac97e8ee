/*
 * Fetches the package of a resource or tool: it asks the server for it, lets the device unpack it,
 * and keeps the stored rows and the page informed. An AbortController per asset id in
 * pageDownloads links a running download to its cancellation, which aborts the signal first and
 * then resets the rows. The download checks that signal to tell a cancel from a real failure.
 */
import { META_DATA_PACKAGE_DOWNLOAD_IN_PROGRESS, META_DATA_PACKAGE_DOWNLOADED } from '../../base/codes/downloadStates'
import { getZipFileSize } from '../../base/files/fileLabels'
import type { Asset } from '../../base/schema/resourceTables'
import { sql } from '../../base/sql/sql'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../base/text/messages'
import type { Reply } from '../../base/wire/reply'
import { textOf } from '../../base/wire/xml'
import { updateRecordToTable } from '../../database/access'
import { pageHandlers } from '../../frame/lifecycle/page'
import { networkCheck } from '../../plugin/network'
import { CustomMessage, toastedFailure } from '../../plugin/toast'
import { cancelNatAsyncWebService } from '../../webservice/transport'
import { DOWNLOAD_FAILED, hndlWSResp, RefusedReply } from '../../webservice/zip'
import { abandonDownload, pageDownloads, reportChange, rowsOf, setDownloadState } from './downloadState'
import { packageRequestKey, requestPackage } from './packageRequest'
import type { LearningResourceDetails, Outcome } from './resourceDetails'
import { closeForLackOfNetwork, isOpeningScannedResource } from './scanState'

/** Downloads the package of a resource or tool. The page stays usable, and the device marks the rows as downloaded. */
export async function fetchPackageFromServer(details: LearningResourceDetails): Promise<Outcome> {
  const { table, assetId, isShared } = details
  if (!(await networkCheck())) return reportOffline()
  // No await lies between this check and the entry below, so two quick taps cannot both start. The
  // key is the asset id alone, so the school's and a colleague's copy of one asset cannot download
  // at the same time either.
  if (pageDownloads.has(assetId)) return 'stopped'
  const cancellation = new AbortController()
  pageDownloads.set(assetId, cancellation)
  try {
    await download(details, cancellation.signal)
    reportChange({ table, assetId, isShared, state: META_DATA_PACKAGE_DOWNLOADED })
    return 'downloaded'
  } catch (error) {
    // After a cancel the rows are reset already, and may belong to a new download.
    if (cancellation.signal.aborted) return 'stopped'
    await abandonDownload(details)
    if (error instanceof RefusedReply) return 'stopped'
    throw error
  } finally {
    // A cancel removes the entry, and a new download may have put its own controller there since;
    // deleting that one would make it impossible to abort.
    if (pageDownloads.get(assetId) === cancellation) pageDownloads.delete(assetId)
  }
}

async function reportOffline(): Promise<Outcome> {
  if (isOpeningScannedResource()) await closeForLackOfNetwork()
  else CustomMessage(ERROR_NETWORK_NOT_AVAILABLE)
  return 'stopped'
}

async function download(details: LearningResourceDetails, cancellation: AbortSignal): Promise<void> {
  if (details.table === 'LessonResources') pageHandlers().LessonlanResourceDownloadStart?.()
  await setDownloadState(details, META_DATA_PACKAGE_DOWNLOAD_IN_PROGRESS)
  const reply = await requestPackage(details)
  // The transport of iOS cannot cancel a request, so its late reply is discarded here.
  cancellation.throwIfAborted()
  const [, content] = await Promise.all([recordSize(details, reply), hndlWSResp(reply, { requestKey: packageRequestKey(details) })])
  // Getting the reply's own data back means that there was no package to unpack.
  const hasNoPackage = content === reply.data
  if (hasNoPackage) throw toastedFailure(DOWNLOAD_FAILED)
}

async function recordSize({ table, assetId, isShared }: Asset, reply: Reply): Promise<void> {
  const sizeInMb = getZipFileSize(textOf(reply.document, 'ZipFileSizeinBytes'))
  reportChange({ table, assetId, isShared, state: META_DATA_PACKAGE_DOWNLOAD_IN_PROGRESS, sizeInMb })
  if (table === 'LessonResources') await updateRecordToTable(table, sql`fileSizeInMb = ${sizeInMb}`, rowsOf({ table, assetId, isShared }))
}

/** Stops the request or download of a package, whichever page began it. */
export async function cancelDownloadPackage(asset: Asset): Promise<void> {
  // The abort has to come before the transport is cancelled, so that the rejected request finds
  // its signal aborted and shows no failure. A download begun by another page has no entry here
  // and is stopped through the transport alone.
  pageDownloads.get(asset.assetId)?.abort()
  pageDownloads.delete(asset.assetId)
  await cancelNatAsyncWebService(asset.assetId)
  await abandonDownload(asset)
}

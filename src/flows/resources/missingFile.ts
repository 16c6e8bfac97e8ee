/*
 * Decides what happens when content is not where the device should have it. Off iOS it first
 * checks the network; then it asks for consent where needed, marks the row as not downloaded, and
 * either fetches the package or ends in a toast.
 */
import { META_DATA_PACKAGE_NOT_DOWNLOADED } from '../../base/codes/downloadStates'
import { isIos } from '../../base/settings/settings'
import { PRELOADED_CONTENT_DOWNLOAD_CONFIRMATION, PRELOADED_CONTENT_DOWNLOAD_NO_NETWORK } from '../../base/text/messages'
import { alertedFailure, askToConfirm } from '../../plugin/dialogs'
import { networkCheck } from '../../plugin/network'
import { toastedFailure } from '../../plugin/toast'
import { setDownloadState } from './downloadState'
import { fetchPackageFromServer } from './packageDownload'
import type { LearningResourceDetails, Outcome } from './resourceDetails'

export const DOWNLOAD_RESOURCE_AGAIN = 'Error in opening a Learning Resource, Please download again'

/** Handles a file that should be on the device and is not. Only a preloaded resource is downloaded again at once. */
export async function offerNewDownload(details?: LearningResourceDetails): Promise<Outcome> {
  if (!isIos() && !(await networkCheck())) throw await alertedFailure(PRELOADED_CONTENT_DOWNLOAD_NO_NETWORK)
  // On iOS a resource that is not preloaded skips the question, since it ends in the toast below.
  const asksFirst = !isIos() || details?.isPreLoadedAsset
  if (asksFirst && !(await askToConfirm(PRELOADED_CONTENT_DOWNLOAD_CONFIRMATION))) return 'stopped'
  // Comes after the question, so a teacher who declines keeps the row as it was.
  if (details) await setDownloadState(details, META_DATA_PACKAGE_NOT_DOWNLOADED)
  if (details?.isPreLoadedAsset) return fetchPackageFromServer(details)
  throw toastedFailure(isIos() ? DOWNLOAD_RESOURCE_AGAIN : 'Error in opening a Learning Resource, Please download')
}

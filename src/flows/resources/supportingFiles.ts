/*
 * Makes sure that the device has the supporting files before packaged content opens, and downloads
 * them if the user agrees. An offer looks in the repository first, then asks, and hands a yes to
 * the download, which checks the network itself. A no comes back as false, whereas a failed
 * download rejects after the user has been told, so a caller has to expect both. The stored start
 * page decides whether the app closes too.
 */
import { ShownFailure } from '../../base/failure'
import { SUPPORTING_ENTRIES } from '../../base/files/paths'
import { isIos } from '../../base/settings/settings'
import { store } from '../../base/store/store'
import {
  ERROR_NETWORK_NOT_AVAILABLE,
  NO_FREE_SPACE,
  PRELOADED_CONTENT_DOWNLOAD_NO_NETWORK,
  PRELOADED_SUPPORTING_FILES_DOWNLOAD_CONFIRMATION,
} from '../../base/text/messages'
import { delay } from '../../base/time/delay'
import { closeApplication } from '../../plugin/app'
import { checkPreLoadedContentSupportingFilesExistance } from '../../plugin/contentRepository'
import { askToConfirm, showAlert } from '../../plugin/dialogs'
import { networkCheck } from '../../plugin/network'
import { toastedFailure } from '../../plugin/toast'
import { downloadCommonPackage } from './commonPackages'
import { exists, repositoryPath } from './repository'
import { clearScannedLaunch, closeForLackOfNetwork, isColdStart } from './scanState'

const IOS_QUESTION = "Content Supporting file doesn't exists, Do you want to download?"
const DOWNLOAD_FAILED = 'The content supporting files could not be downloaded, please try again'
const TIME_TO_READ_TOAST_MS = 1000

/** Whether the repository has the scripts and styles that packaged HTML content loads. */
export const checkPreLoadedResourceSupportingFilesExistance = () =>
  exists(checkPreLoadedContentSupportingFilesExistance(SUPPORTING_ENTRIES.map(repositoryPath)))

/** Offers to download the supporting files if they are missing, and returns whether the device has them. */
export async function offerSupportingFiles(): Promise<boolean> {
  if (await checkPreLoadedResourceSupportingFilesExistance()) return true
  // iOS skips this check and asks straight away; offline, a yes there ends in the rejection of the
  // download's own check.
  if (!isIos() && !(await networkCheck())) {
    await showAlert(PRELOADED_CONTENT_DOWNLOAD_NO_NETWORK)
    return false
  }
  if (await askToConfirm(isIos() ? IOS_QUESTION : PRELOADED_SUPPORTING_FILES_DOWNLOAD_CONFIRMATION)) {
    await downloadSupportingFilesForPreLoadedContent()
    return true
  }
  // A refusal also drops the scanned code, which would otherwise still count as pending.
  clearScannedLaunch()
  if (isColdStart() && !isIos()) await closeApplication()
  return false
}

/** Shows the reason and rejects if the download fails. At a cold start there is nothing else to show, so the app closes. */
export async function downloadSupportingFilesForPreLoadedContent(): Promise<void> {
  if (!(await networkCheck())) throw await offlineFailure()
  try {
    await downloadCommonPackage({
      fileName: store.get('SERVER_CONTENT_SUPPORTINGFILES'),
      busyMessage: 'Please wait while downloading content supporting files',
    })
  } catch (error) {
    const isDeviceFull = (error as Error).message === NO_FREE_SPACE
    // Once the app has shown another page it stays open, so a toast is enough, and a full device
    // gets its own message.
    if (!isColdStart()) throw toastedFailure(isDeviceFull ? NO_FREE_SPACE : DOWNLOAD_FAILED)
    await closeForLackOfNetwork()
    throw new ShownFailure(ERROR_NETWORK_NOT_AVAILABLE, { cause: error })
  }
}

async function offlineFailure(): Promise<ShownFailure> {
  // The toast has to go up before the wait, which exists only to let it be read. The failure is
  // returned for the caller to throw.
  const failure = toastedFailure(ERROR_NETWORK_NOT_AVAILABLE)
  if (isColdStart()) {
    await delay(TIME_TO_READ_TOAST_MS)
    await closeApplication()
  }
  return failure
}

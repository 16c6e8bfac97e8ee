import { META_DATA_PACKAGE_DOWNLOADED, META_DATA_PACKAGE_NOT_DOWNLOADED } from '../../base/codes/downloadStates'
import { isIos } from '../../base/settings/settings'
import { store } from '../../base/store/store'
import { CONTENT_IS_LOADING, SERVER_ERROR } from '../../base/text/messages'
import { busy, showBusyMessage } from '../../frame/lifecycle/busy'
import { toastFailure } from '../../frame/lifecycle/failures'
import { redirect } from '../../frame/navigation/navigation'
import { closeApplication } from '../../plugin/app'
import { showAlert } from '../../plugin/dialogs'
import { networkCheck } from '../../plugin/network'
import { CustomMessage } from '../../plugin/toast'
import { setDownloadState } from '../resources/downloadState'
import { SharedResourcesClick } from '../resources/openResource'
import { checkIsLearningResourceExist, fullPathOf, requireRepository } from '../resources/repository'
import { clearScannedLaunch, closeForLackOfNetwork, isColdStart } from '../resources/scanState'
import {
  canSetUpClass,
  getAssetIdAndClassSectionId,
  getLessonResourcesDetails,
  hasContentOfClass,
  isAnyUserActive,
  type ScannedResource,
} from './scannedLaunch.data'

const NOT_TAGGED = 'Resource not tagged/available for this user.'

/** Leaves time to read the toast. */
const CLOSE_AFTER_SERVER_ERROR_MS = 1000

/** Opens the resource of a scanned code from the dashboard or the set-up page. */
export async function launchQRCodeContent(code: string): Promise<void> {
  if (!(await networkCheck())) return closeOffline()
  if (store.get('isClassDownloading') !== 'true') return checkUserDetailsAndFetchLRDetails(code)
  store.set('isClassDownloading', false)
  await showAlert('Class is downloading please try again later')
}

/**
 * Opens the resource of a scanned code, and resolves when the launch has ended. If a sign-in or a class set-up has to come
 * first, it opens that page and leaves the code pending.
 */
export const checkUserDetailsAndFetchLRDetails = (code: string) =>
  busy(async () => {
    showBusyMessage(CONTENT_IS_LOADING)
    store.set('uniqueCode', code)
    if (!(await isAnyUserActive())) return redirect('Login')
    if (!(await networkCheck())) return closeOffline()
    await findAndOpen(code)
  })

async function findAndOpen(code: string): Promise<void> {
  const asset = await getAssetIdAndClassSectionId(code).catch(error => console.warn('The code could not be looked up:', error))
  if (!asset) return closeAfterServerError()
  const { assetId, classId } = asset
  store.set('scannedAssetId', assetId)
  store.set('qrCodeClassSectionId', classId)
  if (!assetId || !classId) return endWithAlert(NOT_TAGGED)
  const resource = await getLessonResourcesDetails(assetId)
  if (resource) return openAndEnd(resource)
  if (await hasContentOfClass(classId)) return endWithAlert('Resource not found!.')
  if (!(await canSetUpClass(classId))) return endWithAlert(NOT_TAGGED)
  store.set('ClassIdToDownload', classId)
  await redirect('DownloadSubjectData')
}

/** Ends the launch whatever becomes of the resource, also if the teacher leaves the page during its download. */
async function openAndEnd(resource: ScannedResource): Promise<void> {
  store.set('isFromScanned', true)
  addEventListener('pagehide', clearScannedLaunch)
  await openScannedResource(resource).catch(toastFailure)
  removeEventListener('pagehide', clearScannedLaunch)
  clearScannedLaunch()
  if (isColdStart()) await redirect('DashboardNew')
}

async function openScannedResource({ details, downloaded, hasSize }: ScannedResource): Promise<void> {
  const isUnfinished = downloaded === META_DATA_PACKAGE_DOWNLOADED && !hasSize
  if (isUnfinished) await setDownloadState(details, META_DATA_PACKAGE_NOT_DOWNLOADED)
  if (details.isPreLoadedAsset && !isIos()) {
    await requireRepository()
    if (isUnfinished || downloaded === META_DATA_PACKAGE_NOT_DOWNLOADED) await checkScannedResourcesExistance(details)
  }
  if ((await SharedResourcesClick(details)) === 'downloaded') await SharedResourcesClick(details)
}

/** Marks the resource as downloaded if its file is in the repository already. */
async function checkScannedResourcesExistance(details: ScannedResource['details']): Promise<void> {
  const exists = await checkIsLearningResourceExist(fullPathOf(details.path))
  await setDownloadState(details, exists ? META_DATA_PACKAGE_DOWNLOADED : META_DATA_PACKAGE_NOT_DOWNLOADED)
}

async function endWithAlert(message: string): Promise<void> {
  clearScannedLaunch()
  await showAlert(message)
  if (isColdStart()) await closeApplication()
}

/** Ends the launch and closes the app, which was opened for a resource that it cannot look up. */
export async function closeOffline(): Promise<void> {
  clearScannedLaunch()
  await closeForLackOfNetwork()
}

function closeAfterServerError(): void {
  clearScannedLaunch()
  CustomMessage(SERVER_ERROR)
  setTimeout(closeApplication, CLOSE_AFTER_SERVER_ERROR_MS)
}

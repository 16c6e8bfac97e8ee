import {
  META_DATA_PACKAGE_DOWNLOAD_IN_PROGRESS,
  META_DATA_PACKAGE_DOWNLOADED,
  META_DATA_PACKAGE_NOT_DOWNLOADED,
} from '../../base/codes/downloadStates'
import { ShownFailure } from '../../base/failure'
import { store } from '../../base/store/store'
import { toastedFailure } from '../../plugin/toast'
import { setDownloadState } from './downloadState'
import { isScene, launchDocument } from './launchDocument'
import { DOWNLOAD_RESOURCE_AGAIN } from './missingFile'
import { cancelDownloadPackage, fetchPackageFromServer } from './packageDownload'
import type { Launch, LearningResourceDetails, Outcome } from './resourceDetails'
import { readStoredResource } from './storedResource'

/**
 * Handles a tap on a resource or learning tool. Its stored row decides whether it is opened, downloaded, or its download
 * cancelled. Resolves when that has ended; a failure has been shown by then and gives "stopped".
 */
export const SharedResourcesClick = (details: LearningResourceDetails) => fetchMetaDataDownloadStatus(details).catch(stopIfShown)

/** Downloads a resource unless it is downloaded or being downloaded. Never opens or cancels. */
export async function downloadIfMissing(details: LearningResourceDetails): Promise<Outcome> {
  const stored = await readStoredResource(details)
  if (!stored?.hasFile || stored.state !== META_DATA_PACKAGE_NOT_DOWNLOADED) return 'stopped'
  return fetchPackageFromServer({ ...details, path: stored.launch.path }).catch(stopIfShown)
}

/** Opens the resource, downloads it or cancels its download, whatever its stored row calls for. */
async function fetchMetaDataDownloadStatus(listed: LearningResourceDetails): Promise<Outcome> {
  const stored = await readStoredResource(listed)
  if (!stored) return fetchPackageFromServer(listed)
  if (!stored.hasFile) return 'stopped'
  const details = { ...listed, path: stored.launch.path }
  if (stored.state === META_DATA_PACKAGE_DOWNLOADED || isScene(stored.launch)) return openDownloaded(stored.launch, details)
  // A scanned code asks for the resource, so a download that was left half done begins again.
  const isScanned = details.table === 'LessonResources' && store.get('uniqueCode') !== ''
  if (stored.state !== META_DATA_PACKAGE_DOWNLOAD_IN_PROGRESS || isScanned) return fetchPackageFromServer(details)
  await cancelDownloadPackage(details)
  return 'stopped'
}

async function openDownloaded(launch: Launch, details: LearningResourceDetails): Promise<Outcome> {
  if (launch.path.trim()) return launchDocument({ ...launch, isPreLoadedAsset: details.isPreLoadedAsset, details })
  await setDownloadState(details, META_DATA_PACKAGE_NOT_DOWNLOADED)
  throw toastedFailure(details.table === 'LessonResources' ? DOWNLOAD_RESOURCE_AGAIN : 'Error in opening a Toolbox, Please download again')
}

function stopIfShown(error: unknown): Outcome {
  if (error instanceof ShownFailure) return 'stopped'
  throw error
}

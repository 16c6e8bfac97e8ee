/*
 * Keeps the list that a page shows and starts the downloads of its resources. `show` takes in a
 * new list, and a recheck of the files corrects it where preloaded assets are in use. Taps go to
 * the opening chain, while chapter and augmented reality downloads share one queue. Progress comes
 * back through `updateActivityUI`, and a changed card leads to `onChange`, which draws the page
 * from the current list.
 */
import { META_DATA_PACKAGE_DOWNLOAD_IN_PROGRESS, META_DATA_PACKAGE_NOT_DOWNLOADED } from '../../base/codes/downloadStates'
import { isIos } from '../../base/settings/settings'
import { store } from '../../base/store/store'
import { busy } from '../../frame/lifecycle/busy'
import { toastFailure } from '../../frame/lifecycle/failures'
import { requireNetwork } from '../../frame/navigation/requireNetwork'
import { networkCheck } from '../../plugin/network'
import { CustomMessage } from '../../plugin/toast'
import type { CardDownload } from '../../ui/resources/downloadLabel'
import { hasNoViewer, isAugmentedReality } from '../resources/augmentedReality'
import { SharedResourcesClick } from '../resources/openResource'
import { requireRepository } from '../resources/repository'
import type { DownloadChange, LearningResourceDetails } from '../resources/resourceDetails'
import { checkPreLoadedResourceSupportingFilesExistance, downloadSupportingFilesForPreLoadedContent } from '../resources/supportingFiles'
import { creatorFilter, OWN } from './creatorFilter'
import { downloadQueue } from './downloadQueue'
import { recheckFiles } from './fileRecheck'
import { isDownloaded, type ListedResource } from './listedResources'

interface ListOptions {
  /** Draws the page again. */
  onChange(): void
  /** Passed to the opening chain with every book. */
  isSubjectLevelBooksEnabled?: boolean
}

/** The state of a list of resources or books: what is downloaded, the tap on a card, and the download of the whole chapter. */
export function resourceList({ onChange, isSubjectLevelBooksEnabled }: ListOptions) {
  // A change replaces the array and the altered objects, so a resource handed out earlier keeps
  // its old download state.
  let resources: readonly ListedResource[] = []
  let hasNothingToDownload = false
  // One queue for the whole list: it is keyed by asset id, so an asset that is still waiting is
  // not queued twice.
  const enqueue = downloadQueue()

  const detailsOf = ({ assetId, path, isPreloaded, isShared, scheduleUserId }: ListedResource): LearningResourceDetails => ({
    table: 'LessonResources',
    assetId,
    isShared,
    path,
    isPreLoadedAsset: isPreloaded,
    scheduleUserId,
    isSubjectLevelBooksEnabled,
  })

  // Without a match nothing is redrawn, as when progress arrives for an asset that is not in this
  // list.
  function setDownload(isMeant: (resource: ListedResource) => boolean, download: CardDownload): void {
    if (!resources.some(isMeant)) return
    resources = resources.map(resource => (isMeant(resource) ? { ...resource, download } : resource))
    onChange()
  }

  function updateActivityUI({ table, assetId, isShared = false, state, sizeInMb }: DownloadChange): void {
    if (table !== 'LessonResources') return
    // The asset id alone is not enough, because own and colleagues' sets can hold the same asset.
    // A change without `isShared` counts as the own set.
    setDownload(resource => resource.assetId === assetId && resource.isShared === isShared, { state, sizeInMb })
  }

  async function checkPreloadedResourcesExistanceAndUpdate(): Promise<void> {
    // The recheck has already corrected the stored rows, so only the cards are left to update. If
    // it rejects, they stay as they were.
    const missing = await recheckFiles(resources)
    setDownload(({ assetId }) => missing.includes(assetId), { state: META_DATA_PACKAGE_NOT_DOWNLOADED })
  }

  /** Draws the resources at once, then corrects the cards whose file is gone. */
  async function show(listed: readonly ListedResource[]): Promise<void> {
    resources = listed
    hasNothingToDownload = false
    onChange()
    if (!usesPreloadedAssets()) return
    // A failed recheck is shown but does not stop the augmented reality downloads that follow.
    await checkPreloadedResourcesExistanceAndUpdate().catch(toastFailure)
    void downloadAugmentedReality()
  }

  /** These cards have no tap that downloads them. */
  async function downloadAugmentedReality(): Promise<void> {
    // Filtered after the recheck, so that files just found to be gone are fetched too.
    const wanted = resources.filter(resource => isAugmentedReality(resource) && isMissing(resource))
    if (!wanted.length || !(await networkCheck())) return
    if (!isIos()) await requireRepository()
    enqueue(wanted.map(detailsOf))
  }

  /** The tap on a card: opens the resource, downloads it, or cancels its download. */
  async function openResources(resource: ListedResource): Promise<void> {
    if (hasNoViewer(resource)) return
    // Opening a downloaded resource checks the repository itself.
    if (resource.isPreloaded && !isDownloaded(resource) && !isIos()) {
      // A download in progress passes the repository check but needs no recheck before the tap is
      // handed on.
      await busy(async () => {
        await requireRepository()
        if (isMissing(resource)) await checkPreloadedResourcesExistanceAndUpdate()
      })
    }
    await SharedResourcesClick(detailsOf(resource))
  }

  async function chapterDownloadClick(): Promise<void> {
    if (!isIos()) await requireRepository()
    // Comes before the counting, so that a card whose file is gone counts as missing. Here a
    // failure ends the whole chapter download.
    await checkPreloadedResourcesExistanceAndUpdate()
    // Also true for an empty list, which therefore ends here without a message.
    if (resources.every(isDownloaded)) return
    await requireNetwork()
    // Downloads in progress are left out: of five resources with three downloaded and one in
    // progress, one is queued.
    const missing = resources.filter(isMissing)
    if (!missing.length) return reportNothingToDownload()
    if (!(await checkPreLoadedResourceSupportingFilesExistance())) await downloadSupportingFilesForPreLoadedContent()
    enqueue(missing.filter(resource => !isAugmentedReality(resource)).map(detailsOf))
  }

  function reportNothingToDownload(): void {
    // Nothing is missing, yet not everything is downloaded. If a download is still running, the
    // offer stays and no message appears.
    if (resources.some(({ download }) => download.state === META_DATA_PACKAGE_DOWNLOAD_IN_PROGRESS)) return
    CustomMessage('No content to download')
    hasNothingToDownload = true
    onChange()
  }

  return {
    // A getter, because `resources` is reassigned; a plain property would keep the empty first
    // array.
    get resources() {
      return resources
    },
    get offersChapterDownload() {
      const isOwnSet = creatorFilter('resources').choice() === OWN
      return usesPreloadedAssets() && !isOwnSet && !hasNothingToDownload && !resources.every(isDownloaded)
    },
    show,
    open: openResources,
    downloadChapter: () => busy(chapterDownloadClick),
    /** Goes into the page's `on`. */
    on: { updateActivityUI },
  }
}

const usesPreloadedAssets = () => Number.parseInt(store.get('isPreLoadedAssetsRequired'), 10) === 1

/**
 * Not the opposite of `isDownloaded`: a resource whose download is in progress is neither.
 */
const isMissing = ({ download }: ListedResource) => download.state === META_DATA_PACKAGE_NOT_DOWNLOADED

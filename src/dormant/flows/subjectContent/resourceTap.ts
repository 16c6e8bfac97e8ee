import { META_DATA_PACKAGE_NOT_DOWNLOADED } from '../../../base/codes/downloadStates'
import { isIos } from '../../../base/settings/settings'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { updateRecordToTable } from '../../../database/access'
import { recheckFiles } from '../../../flows/contentLists/fileRecheck'
import { isDownloaded, type ListedResource } from '../../../flows/contentLists/listedResources'
import { isAugmentedReality, openAugmentedReality } from '../../../flows/resources/augmentedReality'
import { downloadIfMissing, SharedResourcesClick } from '../../../flows/resources/openResource'
import { repositoryPath, requireRepository } from '../../../flows/resources/repository'
import { checkFileOrFolderExistance } from '../../../plugin/contentRepository'

/** The subject's content list in which a resource was tapped. */
interface SubjectContentList {
  resources: readonly ListedResource[]
  showAsNotDownloaded(assetIds: readonly string[]): void
  showChapterDownload(isShown: boolean): void
  holdsBooks?: boolean
}

/** Whose rows a list corrects. Files are shared by all who use the device; only a list of books keeps to the teacher's rows. */
const ownerOf = ({ holdsBooks }: SubjectContentList) => (holdsBooks ? sql`UserId = ${store.get('UserID')}` : sql`true`)

/** The tap on a resource. With `downloadsScene`, as in a chapter download, augmented reality is downloaded instead of shown. */
export async function openResources(resource: ListedResource, list: SubjectContentList, { downloadsScene = false } = {}): Promise<void> {
  const { assetId, path, isPreloaded, isShared, scheduleUserId, download } = resource
  if (isAugmentedReality(resource) && !downloadsScene) return isIos() ? undefined : openAugmentedReality(assetId)
  if (isPreloaded && !isIos()) {
    await requireRepository()
    if (download.state === META_DATA_PACKAGE_NOT_DOWNLOADED) await recheckList(list)
  }
  const openOrDownload = downloadsScene ? downloadIfMissing : SharedResourcesClick
  await openOrDownload({ table: 'LessonResources', assetId, isShared, path, isPreLoadedAsset: isPreloaded, scheduleUserId })
}

async function recheckList(list: SubjectContentList): Promise<void> {
  const { resources, showAsNotDownloaded, showChapterDownload, holdsBooks } = list
  const missing = await recheckFiles(resources, ownerOf(list))
  showAsNotDownloaded(missing)
  if (holdsBooks || store.get('activitiesType') === 'Learning') showChapterDownload(missing.length > 0 || !resources.every(isDownloaded))
}

/** Re-checks a list by its chapter's folder: without that folder, none of the chapter's preloaded resources is on the device. */
export async function checkPreloadedChapterContentFolderExistance(chapterName: string, list: SubjectContentList): Promise<void> {
  const folder = repositoryPath(`Class${store.get('ClassName')}/${store.get('SubjectName')}/${chapterName}`)
  const answer = await checkFileOrFolderExistance([folder]).catch(() => (list.holdsBooks ? 'Exist' : undefined))
  if (!answer) return list.showChapterDownload(!list.resources.every(isDownloaded))
  if (answer === 'Exist') return recheckList(list)
  await updateRecordToTable(
    'LessonResources',
    sql`Downloaded = '0'`,
    sql`IsPreLoadedAsset = 1 and PlanClassId = ${store.get('subjectId')} and TopicId = ${store.get('ChapterDropDown')} and ${ownerOf(list)}`,
  )
  list.showAsNotDownloaded(list.resources.filter(resource => resource.isPreloaded && isDownloaded(resource)).map(({ assetId }) => assetId))
  list.showChapterDownload(true)
}

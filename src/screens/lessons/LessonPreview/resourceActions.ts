import { isIos } from '../../../base/settings/settings'
import { store } from '../../../base/store/store'
import { FEATURE_NOT_AVAILABLE } from '../../../base/text/messages'
import { openAssignPage } from '../../../flows/assigning/openAssignPage'
import { openAssignmentPreview } from '../../../flows/evaluation/openAssignmentPreview'
import { resourceKindOf } from '../../../flows/lessons/resourceKind'
import { inClassQuizWsRequest } from '../../../flows/liveClass/shareLessonResource'
import { hasNoViewer } from '../../../flows/resources/augmentedReality'
import { resetStaleDownloads } from '../../../flows/resources/downloadState'
import { SharedResourcesClick } from '../../../flows/resources/openResource'
import { requireRepository } from '../../../flows/resources/repository'
import { busy, showBusyMessage } from '../../../frame/lifecycle/busy'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { getRunningDownloads, waitForDownload } from '../../../plugin/Downloader'
import { CustomMessage } from '../../../plugin/toast'
import type { StageResource } from './LessonPreview.data'

export const downloadHooks = {
  LessonlanResourceDownloadStart: () => showBusyMessage('Please wait, while content is downloading....'),
  LessonlanResourceDownloadCompletion: () => CustomMessage('Content downloaded'),
}

/** The View control: downloads or opens a learning resource, or previews an activity. */
export async function viewResource(resource: StageResource): Promise<void> {
  storeChosenResource(resource)
  if (hasNoViewer(resource)) return
  // Blocked throughout, or the second tap of a double tap would cancel the download.
  await busy(() => (resource.kind === 'learningResource' ? OpenZORVResDocument(resource) : previewWork(resource)))
}

async function OpenZORVResDocument({ assetId, path, isPreloaded, isShared, scheduleUserId }: StageResource): Promise<void> {
  await Promise.all([resetStaleDownloads('LessonResources'), isPreloaded && !isIos() && requireRepository()])
  // The page does not show that the resource is downloading, so the tap must not cancel it.
  if ((await getRunningDownloads()).includes(assetId)) {
    downloadHooks.LessonlanResourceDownloadStart()
    await waitForDownload(assetId)
  }
  await SharedResourcesClick({ table: 'LessonResources', assetId, isShared, path, isPreLoadedAsset: isPreloaded, scheduleUserId })
}

async function previewWork({ kind, assetId, name }: StageResource): Promise<void> {
  if (kind !== 'test') {
    const work = { id: assetId, name, nodeId: store.get('ChapterDropDown') }
    return openAssignmentPreview(work, 'LessonPreview', { isDuringClass: true, isLabActivity: kind === 'labActivity' })
  }
  await requireNetwork()
  store.set('typeOfTestPreview', 'inclass')
  store.set('AssetId', assetId)
  CustomMessage(FEATURE_NOT_AVAILABLE)
}

const sharedAs = {
  learningResource: 'Learning Resource',
  test: 'Test',
  activity: 'Assignment',
  offlineActivity: 'Assignment',
  labActivity: 'LabActivity',
} as const

/** The Share control: shares a learning resource with the class, or assigns an activity. */
export const shareResource = (resource: StageResource) =>
  busy(async () => {
    const { kind, assetId, resourceId, stageCode, name, type } = resource
    if (!kind) return
    await requireNetwork()
    storeChosenResource(resource)
    store.set('inclassCode', stageCode)
    store.set('inclassResourceId', resourceId)
    const place = {
      chapterId: store.get('ChapterDropDown'),
      lessonPlanId: store.get('lessonPlanAssetId'),
      scheduleDetailId: store.get('scheduleDetailId'),
    }
    await inClassQuizWsRequest({ kind: sharedAs[kind], assetId, resourceId, name, resType: type, ...place }, 'LessonPreview')
  })

/** "Assign All" spells learning resources differently from a single share. */
const listedAs = { ...sharedAs, learningResource: 'LearningResources' } as const

/** Opens the assign page with each asset of the plan once. An asset of an unknown type goes along with an empty type. */
export const assignAll = (resources: readonly StageResource[]) =>
  busy(async () => {
    await requireNetwork()
    const assets = resources
      .filter(({ assetId }, index) => index === resources.findIndex(other => other.assetId === assetId))
      .map(({ assetId, resType }) => ({ assetId, type: listedTypeOf(resType) }))
    storeChapter()
    await openAssignPage({ kind: 'Assets', name: store.get('LessonPlanAssetName'), assets }, 'LessonPreview')
  })

function listedTypeOf(resType: string) {
  const kind = resourceKindOf(resType)
  return kind ? listedAs[kind] : ('' as const)
}

function storeChosenResource({ assetId, name }: StageResource): void {
  storeChapter()
  store.set('AssetRefId', assetId)
  store.set('AssetName', name)
}

/** The preview and assign pages each read the chapter from a key of their own. */
function storeChapter(): void {
  for (const key of ['topicid', 'inClassTopicId', 'TopicId', 'AssetNodeId'] as const) store.set(key, store.get('ChapterDropDown'))
}

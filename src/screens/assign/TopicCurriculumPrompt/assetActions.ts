// The entries of a row's menu.
import { store } from '../../../base/store/store'
import type { WorkType } from '../../../flows/catalogue/catalogueKinds'
import { openAssignmentPreview } from '../../../flows/evaluation/openAssignmentPreview'
import { openTestPreview } from '../../../flows/tests/openTestPreview'
import { redirect, redirectOnline } from '../../../frame/navigation/navigation'
import type { Asset } from './TopicCurriculumPrompt.data'

const THIS_PAGE = 'TopicCurriculumPrompt'

/**
 * Keyed by `WorkType`, so a new type does not compile until it has a preview. For assignments and
 * lab activities the chapter serves as the node id. "Lesson" is passed nothing and has only the
 * stored keys.
 */
const previews: Record<WorkType, (asset: Asset) => Promise<void>> = {
  Test: asset => openTestPreview(asset, THIS_PAGE, { isInClass: false }),
  Assignment: ({ id, name, topicId }) => openAssignmentPreview({ id, name, nodeId: topicId }, THIS_PAGE),
  LabActivity: ({ id, name, topicId }) => openAssignmentPreview({ id, name, nodeId: topicId }, THIS_PAGE, { isLabActivity: true }),
  Lesson: () => redirectOnline('PreviewLesson'),
}

/**
 * The keys are stored first, so that they are in place when the next page opens.
 */
export function previewAsset(asset: Asset, type: WorkType): Promise<void> {
  storeAsset(asset)
  store.set('previousPageName', THIS_PAGE)
  return previews[type](asset)
}

export function assignAsset(asset: Asset): Promise<void> {
  storeAsset(asset)
  store.set('previousPageName', THIS_PAGE)
  return redirectOnline('Adduser')
}

/**
 * Uses `redirect` and not `redirectOnline`, so this entry also works offline. It leaves
 * `previousPageName` as it was.
 */
export function manageAsset(asset: Asset): Promise<void> {
  storeAsset(asset)
  return redirect('ManageTest')
}

function storeAsset({ id, name, topicId }: Asset): void {
  store.set('AssetId', id)
  store.set('AssetName', name)
  store.set('topicid', topicId)
}

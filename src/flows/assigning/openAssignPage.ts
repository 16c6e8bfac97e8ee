import { DIGITAL_TEST } from '../../base/codes/contentKinds'
import type { PageName } from '../../base/pages'
import { store } from '../../base/store/store'
import { redirectOnline } from '../../frame/navigation/navigation'

interface SingleItem {
  kind: 'Test' | 'Assignment' | 'LabActivity' | 'Learning Resource'
  assetId: string
  name: string
  /** For an item of a lesson plan: the plan, and the item's type there. */
  lessonPlan?: { id: string; resourceType: string }
}

interface WholeLessonPlan {
  kind: 'Assets'
  /** The lesson plan's name. */
  name: string
  /** The type is empty for an asset of an unknown kind. */
  assets: readonly { assetId: string; type: 'Test' | 'Assignment' | 'LabActivity' | 'LearningResources' | '' }[]
}

type AssignableWork = SingleItem | WholeLessonPlan

/**
 * Opens the assign page, or shows a toast and throws if offline. The page returns to `from`, by which it also recognises a
 * quiz or a placement test. Without `from` it returns to the page that `previousPageName` already names.
 */
export const openAssignPage = (work: AssignableWork, from?: PageName) => redirectOnline('AssignActivity', () => storeWork(work, from))

/** Opens the page that publishes the reports of a placement test. It reads the same keys as the assign page. */
export const openPublishPage = (test: Pick<SingleItem, 'assetId' | 'name'>) =>
  redirectOnline('PublishPT', () => storeWork({ kind: 'Test', ...test }, 'AssessmentsTests'))

function storeWork(work: AssignableWork, from: PageName | undefined): void {
  store.set('inClassScType', work.kind)
  store.set('resName', work.name)
  if (work.kind === 'Assets') storeAssets(work)
  else storeItem(work)
  if (from) store.set('previousPageName', from)
}

function storeItem({ kind, assetId, lessonPlan }: SingleItem): void {
  store.set('launchOrAssign', kind === 'Learning Resource' ? '3' : '2')
  store.set('assetid', assetId)
  store.set('typeOfTestPreview', 'inclass')
  store.set('lessonPlanAssetId', lessonPlan?.id ?? assetId)
  // Outside a lesson plan, activities carry this type too.
  store.set('resType', lessonPlan?.resourceType ?? DIGITAL_TEST)
}

function storeAssets({ assets }: WholeLessonPlan): void {
  store.set('launchOrAssign', '4')
  store.set('assetid', assets.map(({ assetId }) => assetId).join(','))
  store.set('AssignmentType', assets.map(({ type }) => type).join(','))
}

import type { PageName } from '../../base/pages'
import { store } from '../../base/store/store'
import { redirectOnline } from '../../frame/navigation/navigation'

interface PreviewedAssignment {
  id: string
  name: string
  /** The id that the preview request sends, where it differs from `id`. */
  refId?: string
  /** The chapter or concept that the assignment is tagged to. */
  nodeId?: string
}

/**
 * Opens the preview of an assignment or lab activity, which returns to `from`. Offline, it shows a toast and throws. Every key is written
 * each time, so that nothing of an earlier preview is left.
 */
export const openAssignmentPreview = (
  { id, name, refId = id, nodeId = '' }: PreviewedAssignment,
  from: PageName,
  { isDuringClass = false, isLabActivity = false } = {},
) =>
  redirectOnline(isLabActivity ? 'PreviewLabActivity' : 'PreviewAssignment', () => {
    store.set('typeOfTestPreview', 'inclass')
    store.set('AssetId', id)
    store.set('AssetName', name)
    store.set('AssetNodeId', nodeId || '0')
    store.set('topicid', nodeId)
    store.set('AssetRefId', refId)
    store.set('assetRefId', refId)
    store.set('isInClassQuizOnProgress', isDuringClass ? 'YES' : 'NO')
    store.set('previousPageName', from)
  })

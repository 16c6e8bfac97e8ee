import type { PageName } from '../../base/pages'
import { store } from '../../base/store/store'
import { FEATURE_NOT_AVAILABLE } from '../../base/text/messages'
import { busy } from '../../frame/lifecycle/busy'
import { requireNetwork } from '../../frame/navigation/requireNetwork'
import { refreshTeacherRecord } from '../../plugin/synchronisation'
import { toastedFailure } from '../../plugin/toast'
import { CallingLoginWebService } from '../account/reLogin'
import { getDefaultAssignmentTypeIdForInClass } from '../assigning/assignmentTypes'
import { openAssignPage } from '../assigning/openAssignPage'

interface LessonResource {
  /** A learning resource is shared; the other kinds are assigned. */
  kind: 'Learning Resource' | 'Assignment' | 'LabActivity' | 'Test'
  assetId: string
  resourceId: string
  name: string
  /** The resource's type in the lesson plan. */
  resType: string
  chapterId: string
  lessonPlanId: string
  scheduleDetailId: string
}

/**
 * Opens the assign page for one resource of a lesson plan, and sends nothing itself. That page returns to `from`. Rejects after
 * showing why it cannot.
 */
export const inClassQuizWsRequest = (resource: LessonResource, from: PageName) =>
  busy(async () => {
    const { kind, assetId, name, lessonPlanId, resType } = resource
    store.set('resid', resource.resourceId)
    store.set('scheduledetailid', resource.scheduleDetailId)
    store.set('TopicId', resource.chapterId)
    await requireNetwork()
    if (kind === 'Test') throw toastedFailure(FEATURE_NOT_AVAILABLE)
    if (kind === 'Learning Resource') {
      await getDefaultAssignmentTypeIdForInClass()
      await requireAcademicEndDate()
    }
    await openAssignPage({ kind, assetId, name, lessonPlan: { id: lessonPlanId, resourceType: resType } }, from)
  })

/** A resource is shared until the end of the academic year. The stored date may be last year's, so the school is asked. */
async function requireAcademicEndDate(): Promise<void> {
  if (store.get('academicEndDate')) {
    await refreshTeacherRecord().catch(error => console.info('The stored end of the academic year has to do:', error))
    return
  }
  await CallingLoginWebService()
  if (!store.get('academicEndDate')) throw toastedFailure('This resource cannot be shared now. Please try again later.')
}

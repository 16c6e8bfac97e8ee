// Where a listed schedule leads, for each kind of work.
import type { PageName } from '../../base/pages'
import { store } from '../../base/store/store'
import { redirect } from '../../frame/navigation/navigation'
import type { WorkType } from '../catalogue/catalogueKinds'

interface KindPages {
  /** The key that takes the schedule's id. */
  idKey: `${WorkType}Id`
  report: PageName
  /** The student list that leads to marking. Left out for work that students do not hand in. */
  evaluation?: PageName
}

export const schedulePages: Record<WorkType, KindPages> = {
  Test: { idKey: 'TestId', report: 'TestDetailReport', evaluation: 'ManageTestScheduleUser' },
  Assignment: { idKey: 'AssignmentId', report: 'AssignmentDetailReport', evaluation: 'ManageAssignScheduleUser' },
  LabActivity: { idKey: 'LabActivityId', report: 'LabActivityDetailReport', evaluation: 'ManageLabActScheduleUser' },
  Lesson: { idKey: 'LessonId', report: 'LessonDetailReport' },
}

interface OpenedSchedule {
  id: string
  /** Only tests have it. */
  isEssayType?: string | null
}

/** Opens the detail report of a schedule. `from` is the page to return to. */
export function openScheduleReport(type: WorkType, schedule: OpenedSchedule, from: PageName): Promise<void> {
  storeOpenedSchedule(type, schedule, from)
  store.set('testAction', 'report')
  return redirect(schedulePages[type].report)
}

/** Opens the list from which a schedule's students are marked. Start and end are in the stored form. */
export async function openScheduleEvaluation(
  type: WorkType,
  schedule: OpenedSchedule & Record<'start' | 'end', string>,
  from: PageName,
): Promise<void> {
  const { evaluation } = schedulePages[type]
  if (!evaluation) return
  storeOpenedSchedule(type, schedule, from)
  store.set('testAction', 'evaluate')
  store.set('evaluateStartDate', schedule.start)
  store.set('evaluateEndDate', schedule.end)
  await redirect(evaluation)
}

function storeOpenedSchedule(type: WorkType, { id, isEssayType }: OpenedSchedule, from: PageName): void {
  store.set(schedulePages[type].idKey, id)
  if (type === 'Test') store.set('isEssayType', isEssayType ?? '')
  store.set('previousPageName', from)
}

import { store } from '../../base/store/store'
import { SERVER_ERROR } from '../../base/text/messages'
import { dashboardRefusals } from '../classes/dashboardReply'
import { fetchSchedules } from '../reports/fetchSchedules'
import type { OwnCourse } from './scheduleLists'

/** Refreshes the pending schedules of a course. A failure is toasted and leaves the stored rows as they are. */
export const callWStoFetchScheduleData = (course: OwnCourse, { withResources = false } = {}) =>
  fetchSchedules(course, { extent: 'pending', withResources }, { refusalsByStatus: dashboardRefusals, refusalMessage: SERVER_ERROR })

/** The classic dashboard's "GO": remembers the course and refreshes its work. Returns false after a failure. */
export function downloadTestAssignLabReport(course: OwnCourse): Promise<boolean> {
  rememberCourse(course)
  return callWStoFetchScheduleData(course)
}

/** Makes this the course whose work the classic dashboard shows. With empty ids, it is that of the selected period. */
export function rememberCourse({ classSectionId, subjectId }: OwnCourse): void {
  store.set('DashboardClassSectionId', classSectionId)
  store.set('DashboardsubjectId', subjectId)
}

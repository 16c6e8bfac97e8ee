import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { SERVER_ERROR } from '../../base/text/messages'
import { updateRecordToTable } from '../../database/access'
import { dashboardRefusals } from '../classes/dashboardReply'
import { fetchSchedules } from '../reports/fetchSchedules'
import { belongsTo, type OwnCourse } from './scheduleLists'

/** Refreshes the pending schedules of a course. A failure is toasted, returns false and leaves the stored rows as they are. */
export async function callWStoFetchScheduleData(course: OwnCourse, { withResources = false } = {}): Promise<boolean> {
  const messages = { refusalsByStatus: dashboardRefusals, refusalMessage: SERVER_ERROR }
  const isFetched = await fetchSchedules(course, { extent: 'pending', withResources }, messages)
  if (isFetched) await updateRecordToTable('Subject', sql`IsWorkFetched = 1`, belongsTo(course))
  return isFetched
}

/** The classic dashboard's "GO": remembers the course and refreshes its work. Returns false after a failure. */
export function downloadTestAssignLabReport(course: OwnCourse): Promise<boolean> {
  rememberCourse(course, { isChosen: true })
  return callWStoFetchScheduleData(course)
}

/** Makes this the course whose work the classic dashboard shows. A period that is selected later replaces it unless it was chosen. */
export function rememberCourse({ classSectionId, subjectId }: OwnCourse, { isChosen = false } = {}): void {
  store.set('isDashboardCourseChosen', isChosen)
  store.set('DashboardClassSectionId', classSectionId)
  store.set('DashboardsubjectId', subjectId)
}

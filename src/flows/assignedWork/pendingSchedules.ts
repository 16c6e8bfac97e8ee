import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { SERVER_ERROR } from '../../base/text/messages'
import { hasRows } from '../../database/access'
import { dashboardRefusals } from '../classes/dashboardReply'
import { fetchSchedules } from '../reports/fetchSchedules'
import { belongsTo, type OwnCourse } from './scheduleLists'

/** Refreshes the pending schedules of a course. A failure is toasted and leaves the stored rows as they are. */
export const callWStoFetchScheduleData = (course: OwnCourse, { withResources = false } = {}) =>
  fetchSchedules(course, { extent: 'pending', withResources }, { refusalsByStatus: dashboardRefusals, refusalMessage: SERVER_ERROR })

/**
 * The classic dashboard's "GO": remembers the course, and asks the school only after a synchronisation or while no test of the
 * course is stored. The dashboard then draws from the tables. Returns false if a request has failed.
 */
export async function downloadTestAssignLabReport(course: OwnCourse, { isAfterSync }: { isAfterSync: boolean }): Promise<boolean> {
  store.set('DashboardClassSectionId', course.classSectionId)
  store.set('DashboardsubjectId', course.subjectId)
  return (!isAfterSync && (await checkForAnyRecsInScheduleTable(course))) || callWStoFetchScheduleData(course)
}

const checkForAnyRecsInScheduleTable = (course: OwnCourse) =>
  hasRows(sql`Test where ${belongsTo(course)} and isEssayType <> '0' and LeftPending is null`)

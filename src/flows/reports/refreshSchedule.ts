import { name, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { selectRecords } from '../../database/access'
import { fetchSchedules, type Messages } from './fetchSchedules'
import type { Course } from './readReports'
import { type KindName, reportKinds } from './reportKinds'

/**
 * Fetches the report of a stored schedule: who has handed in, and the marks. The school reports only tests and resources one by one;
 * the others come with all of their course. Returns false if the report could not be fetched.
 */
export async function refreshSchedule(kind: KindName, scheduleId: string, messages?: Messages): Promise<boolean> {
  const { schedules, scheduleId: column } = reportKinds[kind]
  const [course] = await selectRecords<Course>(sql`
    select UserID as userId, ClassSectionID as classSectionId, subjectid as subjectId from ${name(schedules)}
    where UserID = ${store.get('UserID')} and ${name(column.inSchedules)} = ${scheduleId}`)
  if (!course) return false
  if (kind === 'test' || kind === 'resource') return fetchSchedules(course, { extent: 'one', kind, scheduleId }, messages)
  return fetchSchedules(course, { extent: 'all', kind: kind === 'observation' ? 'assignment' : kind }, messages)
}

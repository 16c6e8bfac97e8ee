import { SUBMITTED_AND_MARKED, SUBMITTED_AND_NOT_MARKED, TEST_SUBMITTED } from '../../base/codes/submissionStates'
import { name, type Sql, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { selectRecords } from '../../database/access'
import { hasDownloadedCopy, schedulesWithCopy, studentsWithCopy } from '../evaluation/storedCopies'
import { hasDownloadedAnswers, studentsWithAnswers } from '../testReview/reviewRows'
import { type KindName, reportKinds } from './reportKinds'

/** Whether the work of any student of a schedule is on the device, so that it can be marked without a network. */
export async function hasDownloadedWork(kind: KindName, scheduleId: string): Promise<boolean> {
  if (kind === 'assignment' || kind === 'labActivity') return hasDownloadedCopy(kind, scheduleId)
  if (kind !== 'test') return false
  return hasDownloadedAnswers(sql`ScheduleUserID in (select ScheduleUserID from TestReportUserDetails where TestId = ${scheduleId})`)
}

const downloadedSchedules: { [Kind in KindName]?: Sql } = {
  test: sql`select TestId from TestReportUserDetails where ScheduleUserID in (${studentsWithAnswers})`,
  assignment: schedulesWithCopy('assignment'),
  labActivity: schedulesWithCopy('labActivity'),
}

/** True for the rows of a kind's schedule table of which any student's work is on the device. Never NULL. */
export function isDownloaded(kind: KindName): Sql {
  const downloaded = downloadedSchedules[kind]
  return downloaded ? sql`coalesce(${name(reportKinds[kind].scheduleId.inSchedules)} in (${downloaded}), false)` : sql`false`
}

/** Whether the device has all work that was handed in. */
export async function isWorkDownloaded(kind: 'test' | 'assignment' | 'labActivity', scheduleId: string): Promise<boolean> {
  const { students, scheduleId: column } = reportKinds[kind]
  const [isHandedIn, downloaded] =
    kind === 'test'
      ? [sql`status = ${TEST_SUBMITTED}`, studentsWithAnswers]
      : [sql`status in (${[SUBMITTED_AND_MARKED, SUBMITTED_AND_NOT_MARKED]})`, studentsWithCopy(kind, scheduleId)]
  const [work] = await selectRecords<{ isComplete: 0 | 1 | null }>(sql`
    select min(cast(ScheduleUserID as integer) in (${downloaded})) as isComplete from ${name(students)}
    where UserID = ${store.get('UserID')} and ${name(column.inStudents)} = ${scheduleId} and ${isHandedIn}`)
  return work?.isComplete === 1
}

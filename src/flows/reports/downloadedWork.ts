import { sql } from '../../base/sql/sql'
import { hasDownloadedCopy } from '../evaluation/storedCopies'
import { hasDownloadedAnswers } from '../testReview/reviewRows'
import type { KindName } from './reportKinds'

/** Whether the students' work of a schedule is on the device, so that it can be marked without a network. */
export async function hasDownloadedWork(kind: KindName, scheduleId: string): Promise<boolean> {
  if (kind === 'assignment' || kind === 'labActivity') return hasDownloadedCopy(kind, scheduleId)
  if (kind !== 'test') return false
  return hasDownloadedAnswers(sql`ScheduleUserID in (select ScheduleUserID from TestReportUserDetails where TestId = ${scheduleId})`)
}

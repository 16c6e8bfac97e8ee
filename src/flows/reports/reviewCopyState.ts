// A downloaded copy of a student's work stays while the student hands in again or is marked elsewhere. `ReviewCopyState`
// keeps what the report said when the copy was made, and so tells when the copy is behind.
import { answersTotal } from '../../base/marks/answersTotal'
import { isUnseenWork } from '../../base/marks/seenWork'
import { studentWaits, type WaitingKind, waitingKinds } from '../../base/marks/waiting'
import { name, type Sql, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { DATE_TIME_FRMT_SQLITE } from '../../base/time/dateFormats'
import { formatDate } from '../../base/time/dates'
import { selectRecords, updateRecordToTable } from '../../database/access'
import { getCurrentServerTimeInMillis } from '../../frame/clock/serverClock'
import { networkCheck } from '../../plugin/network'
import { isRequestFailure } from '../../webservice/zip'

/** Returns the school's time in the stored form. Read it before copies are requested. */
export const copyRequestTime = async () => formatDate(await getCurrentServerTimeInMillis(), DATE_TIME_FRMT_SQLITE)

/** Builds the statement that notes the state of these students in the report. It belongs into the transaction that stores their copies. */
export const copyStateInsertion = (
  kind: WaitingKind,
  scheduleUserIds: readonly string[],
  requestedAt: string,
  condition = sql`true`,
): Sql => sql`
  insert into ReviewCopyState (ScheduleUserID, SubmittedDate, MarksSecured, ResultStat, RequestedAt)
  select ScheduleUserID, SubmittedDate, MarksSecured, ResultStat, ${requestedAt} from ${name(waitingKinds[kind].students)}
  where UserID = ${store.get('UserID')} and ScheduleUserID in (${scheduleUserIds}) and ${condition}`

/**
 * Fetches a downloaded copy again if it is behind the report. Returns whether it is up to date in the end: without a network,
 * and while the student's marks wait, it stays as it is.
 */
export async function refreshCopy(kind: WaitingKind, scheduleUserId: string, fetchAgain: () => Promise<unknown>): Promise<boolean> {
  const isCurrent = await fetchIfBehind(kind, scheduleUserId, fetchAgain)
  // The total of its answers is then not the student's, whatever marks the teacher adds.
  if (!isCurrent) await updateRecordToTable('ReviewCopyState', sql`IsBehind = 1`, sql`ScheduleUserID = ${scheduleUserId}`)
  return isCurrent
}

async function fetchIfBehind(kind: WaitingKind, scheduleUserId: string, fetchAgain: () => Promise<unknown>): Promise<boolean> {
  const behind = await stateIfBehind(kind, scheduleUserId)
  if (!behind) return true
  if (behind.waits || !(await networkCheck())) return false
  try {
    await fetchAgain()
  } catch (error) {
    if (!isRequestFailure(error)) throw error
  }
  return !(await stateIfBehind(kind, scheduleUserId))
}

/** Whether the report has newer work than the student's copy, or other marks for a test. */
export const isCopyBehind = async (kind: WaitingKind, scheduleUserId: string) => (await stateIfBehind(kind, scheduleUserId)) !== undefined

/**
 * Only a test's copy holds marks. Its total may differ from that of the report from the start, as by rounding, and the
 * teacher's own marks change both.
 */
async function stateIfBehind(kind: WaitingKind, scheduleUserId: string): Promise<{ waits: 0 | 1 } | undefined> {
  const isOtherTotal = sql`round(student.MarksSecured, 2) <> round(${answersTotal(scheduleUserId)}, 2)
    and student.MarksSecured is not copy.MarksSecured`
  const [state] = await selectRecords<{ waits: 0 | 1 }>(sql`
    select ${studentWaits(sql`student.ScheduleUserID`)} as waits
    from ${name(waitingKinds[kind].students)} student left join ReviewCopyState copy using (ScheduleUserID)
    where student.UserID = ${store.get('UserID')} and student.ScheduleUserID = ${scheduleUserId}
      and (copy.IsBehind = 1 or ${isUnseenWork(sql`student.SubmittedDate`)} or ${kind === 'test' ? isOtherTotal : sql`false`})`)
  return state
}

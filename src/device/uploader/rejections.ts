// Sends work back to its student. Marks that reach the school after that would count for the student's next hand-in, so those that
// wait are withdrawn. But the answer to the request may get lost, or the app be closed before it comes:
//
// 1. Before the request goes out, the student's row notes the new end that it asks for (`RejectionEnd`).
// 2. Whoever learns the outcome, from the answer or from the school's report, stores it and removes the note.
// 3. While there is a note, the uploader asks for the report before it sends anything of the student, and so does the next rejection.
import { NOT_UPLOADED, SUBMITTED_AND_MARKED, SUBMITTED_AND_REJECTED, UPLOADED } from '../../base/codes/submissionStates'
import type { ScheduleScope } from '../../base/marks/editRemarks'
import { ALREADY_MARKED, type Rejection, rejectionRequest } from '../../base/marks/rejection'
import { isUnseenWork } from '../../base/marks/seenWork'
import { sql } from '../../base/sql/sql'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../base/text/messages'
import { DATE_TIME_FRMT_SQLITE } from '../../base/time/dateFormats'
import { formatDate } from '../../base/time/dates'
import { endsWithin } from '../../base/time/endsWithin'
import { attributeOf, elementsOf } from '../../base/wire/xml'
import { keyedQueue } from '../concurrency/keyedQueue'
import { selectRows, transaction } from '../database/client'
import { type SchoolMarks, schoolMarksReader } from './schoolMarks'
import { submit } from './submit'

type Student = ScheduleScope & { scheduleUserId: string }

/** How long a teacher waits for a report, and how soon a request must have failed to be sent again. */
const TIMEOUT_MS = 10_000

/** By student, so that nobody asks for the outcome of a request that is still under way. */
const inTurn = keyedQueue()

/** Sends work back to its student. Rejects with what to tell the teacher unless the school has done so. */
export const rejectWork = (rejection: Rejection): Promise<void> =>
  inTurn(rejection.scheduleUserId, async () => {
    // If an earlier request has reached the school, another would send back what the student has handed in since.
    if (await isOutcomeUnknown(rejection)) {
      const status = await settleSoon(rejection)
      if (!status) throw new Error(ERROR_NETWORK_NOT_AVAILABLE)
      if (status === SUBMITTED_AND_REJECTED) return
    }
    await sendRejection(rejection)
  })

/**
 * Withdraws what waits for a student whose work was sent back by a request with a lost answer. Returns whether it was, and throws
 * while the school does not tell.
 */
export const withdrawIfSentBack = (student: Student): Promise<boolean> =>
  inTurn(student.scheduleUserId, async () => {
    if (!(await isOutcomeUnknown(student))) return false
    return (await storeOutcome(student, await readFromSchool(student))) === SUBMITTED_AND_REJECTED
  })

async function isOutcomeUnknown({ scheduleUserId }: Student): Promise<boolean> {
  const noted = await selectRows(
    sql`select 1 from AssignmentReportUserDetails where ScheduleUserID = ${scheduleUserId} and RejectionEnd is not null`,
  )
  return noted.length > 0
}

/** Asks the school to send the work back. Throws what to tell the teacher unless it has. */
async function sendRejection(rejection: Rejection, repetitions = 2): Promise<void> {
  const newEnd = formatDate(rejection.newEnd, DATE_TIME_FRMT_SQLITE)
  await transaction([
    // Once a row counts as uploaded, no report that was asked for earlier replaces it.
    sql`update AssignmentReportUserDetails
      set RejectionEnd = ${newEnd}, UploadedStatus = iif(UploadedStatus = ${NOT_UPLOADED}, ${NOT_UPLOADED}, ${UPLOADED})
      where ScheduleUserID = ${rejection.scheduleUserId}`,
  ])
  const answer = submit(rejectionRequest(rejection)).then(problemIn, () => ERROR_NETWORK_NOT_AVAILABLE)
  const hasEndedSoon = await endsWithin(TIMEOUT_MS, answer)
  const problem = await answer
  if (!problem) return storeRejection(rejection, newEnd)

  const status = await settleSoon(rejection)
  if (status === SUBMITTED_AND_REJECTED) return
  if (status === SUBMITTED_AND_MARKED) throw new Error(ALREADY_MARKED)
  // The request got lost. Later would be too late, since the student's marks go out as soon as the rejection has failed. But the
  // page is locked meanwhile, so a request that hangs is not repeated.
  if (status && hasEndedSoon && problem === ERROR_NETWORK_NOT_AVAILABLE && repetitions) return sendRejection(rejection, repetitions - 1)
  throw new Error(problem)
}

/** Returns what the answer says against the rejection, or "" if the school has sent the work back. */
function problemIn(content: Element | undefined): string {
  const [outcome] = content ? elementsOf(content, 'Assignment') : []
  if (content && !outcome) return 'Network is not avaliable please try again later'
  return outcome && attributeOf(outcome, 'Status') === 'MA001' ? '' : 'Assignment is not rejected please try again later'
}

/** Like `storeOutcome`, but returns undefined if the report does not come soon, since a teacher waits. The rejection stays noted then. */
async function settleSoon(student: Student): Promise<number | undefined> {
  const report = readFromSchool(student).catch(() => undefined)
  const atSchool = (await endsWithin(TIMEOUT_MS, report)) ? await report : undefined
  return atSchool && storeOutcome(student, atSchool)
}

async function readFromSchool(student: Student): Promise<SchoolMarks> {
  const atSchool = await schoolMarksReader()({ ...student, kind: 'assignment' })
  if (!atSchool) throw new Error('The school does not tell whether the work was sent back.')
  return atSchool
}

/** Stores whether the school has sent back the work that the teacher has seen, and returns the status of that work. */
async function storeOutcome(student: Student, { status, submitted, extendedEnd }: SchoolMarks): Promise<number> {
  const { scheduleUserId } = student
  // The student may have handed in again by now. If the teacher has seen the new work, her marks are for that, and are kept.
  const [unseenWork] = await selectRows(sql`
    select 1 from AssignmentReportUserDetails join ReviewCopyState copy using (ScheduleUserID)
    where ScheduleUserID = ${scheduleUserId} and RejectionEnd = ${extendedEnd} and ${isUnseenWork(sql`${submitted}`)}`)
  if (status === SUBMITTED_AND_REJECTED || unseenWork) {
    await storeRejection(student, extendedEnd)
    return SUBMITTED_AND_REJECTED
  }
  await transaction([sql`update AssignmentReportUserDetails set RejectionEnd = null where ScheduleUserID = ${scheduleUserId}`])
  return status
}

/** Marks the work as sent back, and withdraws the marks and levels that wait. */
export async function storeRejection({ scheduleUserId }: Student, extendedEnd: string): Promise<void> {
  await transaction([
    sql`update AssignmentReportUserDetails
      set status = ${SUBMITTED_AND_REJECTED}, ResultStat = 'NA', ExtendedEndDate = ${extendedEnd}, MarksSecured = '',
        UploadedStatus = ${UPLOADED}, RejectionEnd = null
      where ScheduleUserID = ${scheduleUserId}`,
    sql`delete from UserGrade where scheduleuserid = ${scheduleUserId}`,
  ])
}

/** Whether the student's work was sent back, and has got no marks since. */
export async function areMarksWithdrawn(scheduleUserId: string): Promise<boolean> {
  const rows = await selectRows(sql`
    select 1 from AssignmentReportUserDetails
    where ScheduleUserID = ${scheduleUserId} and status = ${SUBMITTED_AND_REJECTED} and MarksSecured = ''`)
  return rows.length > 0
}

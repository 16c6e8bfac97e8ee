// Marks that reach the school after it has sent the work back would count for the student's next hand-in. The answer to a rejection
// may get lost, or the app be closed before it comes. So the student's row keeps the new end that was asked for (`RejectionEnd`)
// until the outcome is known, and the uploader asks for that before it sends anything of the student.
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

type Entry = ScheduleScope & { scheduleUserId: string }

const TIMEOUT_MS = 10_000

/** By student, so that nobody asks for the outcome of a request that is still under way. */
const inTurn = keyedQueue()

/** Sends work back to its student. Rejects with what to tell the teacher unless the school has done so. */
export const rejectWork = (rejection: Rejection): Promise<void> =>
  inTurn(rejection.scheduleUserId, async () => {
    const problem = await problemOf(rejection)
    if (problem) throw new Error(problem)
  })

/** Whether the student's work was sent back by a request whose answer got lost. Throws while the school does not tell. */
export const isSentBack = (student: Entry): Promise<boolean> =>
  inTurn(student.scheduleUserId, async () => {
    const noted = await selectRows(
      sql`select 1 from AssignmentReportUserDetails where ScheduleUserID = ${student.scheduleUserId} and RejectionEnd is not null`,
    )
    return noted.length > 0 && (await storeOutcome(student, await readFromSchool(student))) === SUBMITTED_AND_REJECTED
  })

/** Asks the school to send the work back, and returns "" if it has. */
async function problemOf(rejection: Rejection, repetitions = 2): Promise<string> {
  const newEnd = formatDate(rejection.newEnd, DATE_TIME_FRMT_SQLITE)
  await transaction([
    // Once a row counts as uploaded, no report that was asked for earlier replaces it.
    sql`update AssignmentReportUserDetails
      set RejectionEnd = ${newEnd}, UploadedStatus = iif(UploadedStatus = ${NOT_UPLOADED}, ${NOT_UPLOADED}, ${UPLOADED})
      where ScheduleUserID = ${rejection.scheduleUserId}`,
  ])
  const problem = await submit(rejectionRequest(rejection)).then(problemIn, () => ERROR_NETWORK_NOT_AVAILABLE)
  if (!problem) {
    await storeRejection(rejection, newEnd)
    return ''
  }
  const report = readFromSchool(rejection).catch(() => undefined)
  // On a dead line the uploader finds out later.
  const atSchool = (await endsWithin(TIMEOUT_MS, report)) ? await report : undefined
  const status = atSchool && (await storeOutcome(rejection, atSchool))
  if (status === SUBMITTED_AND_REJECTED) return ''
  if (status === SUBMITTED_AND_MARKED) return ALREADY_MARKED
  // The request got lost. Later would be too late, since the student's marks go out as soon as the rejection has failed.
  if (status && problem === ERROR_NETWORK_NOT_AVAILABLE && repetitions) return problemOf(rejection, repetitions - 1)
  return problem
}

function problemIn(content: Element | undefined): string {
  const [outcome] = content ? elementsOf(content, 'Assignment') : []
  if (content && !outcome) return 'Network is not avaliable please try again later'
  return outcome && attributeOf(outcome, 'Status') === 'MA001' ? '' : 'Assignment is not rejected please try again later'
}

async function readFromSchool(entry: Entry): Promise<SchoolMarks> {
  const atSchool = await schoolMarksReader()({ ...entry, kind: 'assignment' })
  if (!atSchool) throw new Error('The school does not tell whether the work was sent back.')
  return atSchool
}

/** Stores what a report says of the rejection, and returns the work's status. */
async function storeOutcome(entry: Entry, { status, submitted, extendedEnd }: SchoolMarks): Promise<number> {
  // The student may have handed in again by now. Marks for that work are kept.
  const accepted = await selectRows(sql`
    select 1 from AssignmentReportUserDetails join ReviewCopyState copy using (ScheduleUserID)
    where ScheduleUserID = ${entry.scheduleUserId} and RejectionEnd = ${extendedEnd} and ${isUnseenWork(sql`${submitted}`)}`)
  if (status === SUBMITTED_AND_REJECTED || accepted.length) {
    await storeRejection(entry, extendedEnd)
    return SUBMITTED_AND_REJECTED
  }
  await transaction([sql`update AssignmentReportUserDetails set RejectionEnd = null where ScheduleUserID = ${entry.scheduleUserId}`])
  return status
}

/** Withdraws the marks and levels that wait. */
const storeRejection = ({ scheduleUserId }: Entry, extendedEnd: string) =>
  transaction([
    sql`update AssignmentReportUserDetails
      set status = ${SUBMITTED_AND_REJECTED}, ResultStat = 'NA', ExtendedEndDate = ${extendedEnd}, MarksSecured = '',
        UploadedStatus = ${UPLOADED}, RejectionEnd = null
      where ScheduleUserID = ${scheduleUserId}`,
    sql`delete from UserGrade where scheduleuserid = ${scheduleUserId}`,
  ])

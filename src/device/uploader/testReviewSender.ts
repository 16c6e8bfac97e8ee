import { NOT_UPLOADED, UPLOADED } from '../../base/codes/submissionStates'
import { confirmationFor, editRemarksRequest } from '../../base/marks/editRemarks'
import { type QuestionMark, readUserResponses, userResponsesRequest } from '../../base/marks/userResponses'
import type { Row } from '../../base/schema/schema'
import { type Sql, sql } from '../../base/sql/sql'
import { selectRows, transaction } from '../database/client'
import type { Sender } from './sender'
import { submit } from './submit'
import type { WaitingStudent } from './waitingStudents'

type Waiting = Pick<Row<'TestReportUserDetails'>, 'Remarks' | 'RemarksWaiting'> & { marksAsJson: string }

/** Sends the marks for a test's written answers, then the remarks if they wait. One flag covers both, so one sender does both. */
export const sendTestReview: Sender = async student => {
  const { scheduleUserId } = student
  const isFlagged = sql`ScheduleUserID = ${scheduleUserId} and UploadedStatus = ${NOT_UPLOADED}`
  const [sent] = await selectRows<Waiting>(
    sql`select Remarks, RemarksWaiting, ${evaluatedMarks(scheduleUserId)} as marksAsJson from TestReportUserDetails where ${isFlagged}`,
  )
  if (!sent) return 'done'

  const marks = await sendMarks(scheduleUserId, JSON.parse(sent.marksAsJson))
  const areRemarksAccepted = sent.RemarksWaiting ? await sendRemarks(student, sent.Remarks ?? '') : undefined

  const update = (values: Sql, condition: Sql) => sql`update TestReportUserDetails set ${values} where ${isFlagged} and ${condition}`
  const areMarksAsSent = sql`${evaluatedMarks(scheduleUserId)} = ${sent.marksAsJson}`
  await transaction([
    ...(areRemarksAccepted ? [update(sql`RemarksWaiting = 0`, sql`Remarks is ${sent.Remarks}`)] : []),
    ...(marks?.result ? [update(sql`ResultStat = ${marks.result}, MarksSecured = ${studentTotal(scheduleUserId)}`, areMarksAsSent)] : []),
    ...(marks ? [update(sql`UploadedStatus = ${UPLOADED}`, sql`${areMarksAsSent} and RemarksWaiting is not 1`)] : []),
  ])
  return marks && areRemarksAccepted !== false ? 'done' : 'refused'
}

/** Returns undefined unless the school confirms every mark. Without marks there is no request, and no new result. */
async function sendMarks(scheduleUserId: string, marks: readonly QuestionMark[]): Promise<{ result?: string } | undefined> {
  if (!marks.length) return {}
  const content = await submit(userResponsesRequest(scheduleUserId, marks), 1)
  const reply = content && readUserResponses(scheduleUserId, content)
  return marks.every(({ questionId }) => reply?.isAccepted(questionId)) ? reply : undefined
}

async function sendRemarks(student: WaitingStudent, remarks: string): Promise<boolean> {
  const { scheduleUserId } = student
  const content = await submit(editRemarksRequest(student, [{ scheduleUserId, remarks }]), 1)
  return content !== undefined && confirmationFor(scheduleUserId, content) !== undefined
}

/** The marks that the teacher has given, as a JSON list of `QuestionMark`s: one text, so that a statement can compare them all. */
const evaluatedMarks = (scheduleUserId: string) => sql`(
  select json_group_array(json_object('questionId', cast(QuestionID as text), 'marks', Marks) order by QuestionID, Marks)
  from (select distinct QuestionID, Marks from AssessmentTrackSubmitted where ScheduleUserID = ${scheduleUserId} and IsEvaluated = 1))`

/** The total in its shortest form, "8" or "7.5". A question with several answer rows counts once. */
const studentTotal = (scheduleUserId: string) => sql`(
  select format('%.10g', total(Marks))
  from (select distinct QuestionID, Marks from AssessmentTrackSubmitted where ScheduleUserID = ${scheduleUserId} and mode is not null))`

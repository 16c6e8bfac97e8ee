// A test's marks and remarks wait under one flag. `IsEvaluated` and `RemarksWaiting` say which of them the school lacks, so
// that what it has accepted is never sent again over a newer value from elsewhere.
import { NOT_UPLOADED, UPLOADED } from '../../base/codes/submissionStates'
import { markedTotal, waitingAnswers } from '../../base/marks/answersTotal'
import { confirmationFor, editRemarksRequest } from '../../base/marks/editRemarks'
import { type QuestionMark, readUserResponses, userResponsesRequest } from '../../base/marks/userResponses'
import { type Sql, sql } from '../../base/sql/sql'
import { restoreApostrophes } from '../../base/text/text'
import { selectRows, transaction } from '../database/client'
import type { Sender } from './sender'
import { submit } from './submit'

/** Sends the waiting marks for a test's written answers. Result and total are stored once the school has all of them. */
export const sendTestMarks: Sender = async ({ scheduleUserId }) => {
  const sent = await selectRows<QuestionMark>(sql`
    select distinct cast(QuestionID as text) as questionId, Marks as marks from ${waitingAnswers(scheduleUserId)} order by QuestionID`)
  if (!sent.length) return 'done'

  const content = await submit(userResponsesRequest(scheduleUserId, sent), 1)
  if (!content) return 'refused'
  const { isAccepted, result } = readUserResponses(scheduleUserId, content)
  const accepted = sent.filter(({ questionId }) => isAccepted(questionId))
  await transaction([
    ...accepted.map(
      ({ questionId, marks }) => sql`update AssessmentTrackSubmitted set IsEvaluated = 2
        where ScheduleUserID = ${scheduleUserId} and QuestionID = ${questionId} and Marks = ${marks}`,
    ),
    updateResultRow(
      scheduleUserId,
      sql`ResultStat = ${result}, MarksSecured = ${markedTotal(scheduleUserId)}`,
      noMarkWaits(scheduleUserId),
    ),
    // From now on the total of the answers tells whether the copy is behind, not that of the report at its download.
    sql`update ReviewCopyState set MarksSecured = null where ScheduleUserID = ${scheduleUserId} and ${noMarkWaits(scheduleUserId)}`,
    clearFlag(scheduleUserId),
  ])
  return accepted.length === sent.length ? 'done' : 'refused'
}

export const sendTestRemarks: Sender = async student => {
  const { scheduleUserId } = student
  const [sent] = await selectRows<{ remarks: string | null }>(
    sql`select Remarks as remarks from TestReportUserDetails where ${isFlagged(scheduleUserId)} and RemarksWaiting = 1`,
  )
  if (!sent) {
    await transaction([clearFlag(scheduleUserId)])
    return 'done'
  }

  const content = await submit(editRemarksRequest(student, [{ scheduleUserId, remarks: restoreApostrophes(sent.remarks) }]), 1)
  if (!content || !confirmationFor(scheduleUserId, content)) return 'refused'
  await transaction([updateResultRow(scheduleUserId, sql`RemarksWaiting = 0`, sql`Remarks is ${sent.remarks}`), clearFlag(scheduleUserId)])
  return 'done'
}

const isFlagged = (scheduleUserId: string) => sql`ScheduleUserID = ${scheduleUserId} and UploadedStatus = ${NOT_UPLOADED}`

const updateResultRow = (scheduleUserId: string, values: Sql, condition: Sql) =>
  sql`update TestReportUserDetails set ${values} where ${isFlagged(scheduleUserId)} and ${condition}`

/** Clears the student's flag, unless a mark or the remarks still wait. */
const clearFlag = (scheduleUserId: string) =>
  updateResultRow(scheduleUserId, sql`UploadedStatus = ${UPLOADED}`, sql`${noMarkWaits(scheduleUserId)} and RemarksWaiting is not 1`)

const noMarkWaits = (scheduleUserId: string) => sql`not exists (select 1 from ${waitingAnswers(scheduleUserId)})`

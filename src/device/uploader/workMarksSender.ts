import { NOT_UPLOADED, UPLOADED } from '../../base/codes/submissionStates'
import { confirmationFor, editRemarksRequest } from '../../base/marks/editRemarks'
import { waitingKinds } from '../../base/marks/waiting'
import type { Row } from '../../base/schema/schema'
import { name, sql } from '../../base/sql/sql'
import { restoreApostrophes } from '../../base/text/text'
import { selectRows, transaction } from '../database/client'
import type { Sender } from './sender'
import { submit } from './submit'

type StoredMarks = Pick<Row<'AssignmentReportUserDetails'>, 'MarksSecured' | 'Remarks'>

/** Sends the marks and remarks of an assignment or a lab activity. */
export const sendWorkMarks: Sender = async student => {
  const { scheduleUserId } = student
  const table = name(waitingKinds[student.kind].students)
  const isFlagged = sql`ScheduleUserID = ${scheduleUserId} and UploadedStatus = ${NOT_UPLOADED}`
  const [sent] = await selectRows<StoredMarks>(sql`select MarksSecured, Remarks from ${table} where ${isFlagged}`)
  if (!sent) return 'done'

  const marks = sent.MarksSecured || undefined
  const content = await submit(editRemarksRequest(student, [{ scheduleUserId, marks, remarks: restoreApostrophes(sent.Remarks) }]))
  const confirmation = content && confirmationFor(scheduleUserId, content)
  if (!confirmation) return 'refused'

  await transaction([
    sql`update ${table}
      set UploadedStatus = ${UPLOADED},
        ResultStat = coalesce(${confirmation.result}, ResultStat),
        status = coalesce(${confirmation.submittedStatus}, status)
      where ${isFlagged} and MarksSecured is ${sent.MarksSecured} and Remarks is ${sent.Remarks}`,
  ])
  return 'done'
}

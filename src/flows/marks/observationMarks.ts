import { PASSEDSTUDENTS, UPLOADED } from '../../base/codes/submissionStates'
import { confirmationFor, editRemarksRequest, type MarksAndRemarks } from '../../base/marks/editRemarks'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../base/text/messages'
import { StringToASCII } from '../../base/text/text'
import type { Reply } from '../../base/wire/reply'
import { ExecArrOfQrys } from '../../database/access'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp, zippedReplyOptions } from '../../webservice/zip'

/** The school may take missing marks for none. */
type Observed = MarksAndRemarks & { marks: string }

/**
 * Sends the scores and remarks of an observation in the selected class section and subject, stores the accepted ones, and
 * returns each student's outcome for the page to report. Observations never wait on the device: without an answer this
 * rejects, after a toast, and the page must keep the input.
 */
export async function saveObservationMarks(students: readonly Observed[]): Promise<('accepted' | 'refused')[]> {
  // The school expects an observation's remarks escaped.
  const sent = students.map(student => ({ ...student, remarks: StringToASCII(student.remarks) }))
  const content = await hndlUpdateRemrksMrksResp(await sendWSForUpdateRemrksMrks(sent))
  const isAccepted = ({ scheduleUserId }: Observed) => confirmationFor(scheduleUserId, content) !== undefined
  await updateRemarksResLoaded(students.filter(isAccepted))
  return students.map(student => (isAccepted(student) ? 'accepted' : 'refused'))
}

function sendWSForUpdateRemrksMrks(students: readonly Observed[]) {
  const scope = { userId: store.get('UserID'), classSectionId: store.get('ClassSectionId'), subjectId: store.get('subjectId') }
  return sendGeneralWebServiceRequest(editRemarksRequest(scope, students))
}

const hndlUpdateRemrksMrksResp = (reply: Reply) =>
  hndlWSResp(reply, { ...zippedReplyOptions, isAlwaysZip: reply.zipFile !== '', refusalMessage: ERROR_NETWORK_NOT_AVAILABLE })

const updateRemarksResLoaded = (accepted: readonly Observed[]) =>
  ExecArrOfQrys(
    accepted.map(
      ({ scheduleUserId, marks, remarks }) => sql`
        update OfflineActivityReportUserDetails
        set MarksSecured = ${marks}, Remarks = ${StringToASCII(remarks)}, ResultStat = ${PASSEDSTUDENTS}, EvaluatedStatus = 0,
          UploadedStatus = ${UPLOADED}
        where ScheduleUserID = ${scheduleUserId}`,
    ),
  )

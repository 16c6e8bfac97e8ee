import { SUBMITTED_AND_REJECTED } from '../../../base/codes/submissionStates'
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { ASCIIToString } from '../../../base/text/text'
import { DATE_TIME_FRMT_WEBSRVC } from '../../../base/time/dateFormats'
import { formatDate } from '../../../base/time/dates'
import { attributeOf, elementsOf, xml } from '../../../base/wire/xml'
import { ExecArrOfQrys, selectRecords } from '../../../database/access'
import { attachmentsOf } from '../../../flows/evaluation/attachments'
import { FETCHED } from '../../../flows/evaluation/storedCopies'
import { type WorkStudent, workDate } from '../../../flows/evaluation/workStudents'
import { toastedFailure } from '../../../plugin/toast'
import type { RejectedVersion } from '../../../ui/evaluation/taskView'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { hndlWSResp } from '../../../webservice/zip'

/** Reads the first task of a student's stored work, with its rejected versions. */
export async function readFirstTask({ scheduleUserId }: WorkStudent, scheduleId: string) {
  const [[task], history] = await Promise.all([
    selectRecords<Row<'AssignmentPreview'>>(sql`
      select * from AssignmentPreview
      where viewtype = 'review' and ParentID <> 0 and scheduleid = ${scheduleId} and ScheduledUserId = ${scheduleUserId} order by id limit 1`),
    selectRecords<Row<'AssignmentHistory'>>(sql`select * from AssignmentHistory where SUID = ${scheduleUserId} order by Id`),
  ])
  if (!task) return undefined
  return {
    references: attachmentsOf(task.Path, task.pathName, task.ExtractedPath),
    answer: ASCIIToString(task.UserResponse),
    uploads: attachmentsOf(task.UserPath, task.UserPathName, task.ExtractedPath),
    versions: history.filter(({ title }) => title === task.name).map(versionOf),
  }
}

const versionOf = (row: Row<'AssignmentHistory'>): RejectedVersion => ({
  number: row.versionNumber ?? '',
  submitted: workDate(row.submittedDate),
  remarks: row.teacherRemarks ?? '',
  answer: row.answer ?? '',
  uploads: attachmentsOf(row.uploadedAssetPath, '', ''),
})

const NOT_REJECTED = 'Assignment is not rejected please try again later'

/** Asks the school to send the work back. Rejects after a toast unless it confirms. The blanks in the values belong to the format. */
export async function sendRejectRequest(newEnd: number, remarks: string, scheduleUserId: string): Promise<void> {
  const reply = await sendGeneralWebServiceRequest(
    xml`<Rejections><AssignmentReject ScheduleUserId=" ${scheduleUserId} " IsRejection="1" IsMark="1" ExtendedDate=" ${formatDate(newEnd, DATE_TIME_FRMT_WEBSRVC)}" Remarks=" ${remarks}"/></Rejections>`,
  )
  const content = await hndlWSResp(reply, { refusalMessage: NOT_REJECTED })
  const [outcome] = elementsOf(content, 'Assignment')
  if (!outcome) throw toastedFailure('Network is not avaliable please try again later')
  if (attributeOf(outcome, 'Status') !== 'MA001') throw toastedFailure(NOT_REJECTED)
}

/**
 * Stores a confirmed rejection. Waiting marks and levels are withdrawn, or the uploader would give them to the next version.
 * A downloaded copy becomes a fetched one: its files open for the rest of this visit, and the next visit fetches the new work.
 */
export function storeRejection(scheduleId: string, scheduleUserId: string, extendedEnd: string): Promise<void> {
  const fetched = sql`set mode = ${FETCHED} where viewtype = 'review' and scheduleid = ${scheduleId} and ScheduledUserId = ${scheduleUserId}`
  return ExecArrOfQrys([
    sql`update AssignmentReportUserDetails
      set status = ${SUBMITTED_AND_REJECTED}, ResultStat = 'NA', ExtendedEndDate = ${extendedEnd}, MarksSecured = '', UploadedStatus = ''
      where ScheduleUserID = ${scheduleUserId}`,
    sql`delete from UserGrade where scheduleid = ${scheduleId} and scheduleuserid = ${scheduleUserId}`,
    sql`update AssignmentPreview_metadata ${fetched}`,
    sql`update AssignmentPreview ${fetched}`,
  ])
}

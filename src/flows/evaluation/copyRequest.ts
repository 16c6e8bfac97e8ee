/*
 * Requests the work of several students in one message and returns the reply's content with the
 * time of the request. The schedule's kind picks the XML builder and the table for which the files
 * are kept. Writing the rows and deleting the files afterwards is left to the caller, as
 * `storeCopies` does.
 */
import type { ScheduleScope } from '../../base/marks/editRemarks'
import { SERVER_ERROR } from '../../base/text/messages'
import { xml } from '../../base/wire/xml'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp, packageFailureText, type ZipStep, zippedReplyOptions } from '../../webservice/zip'
import { copyRequestTime } from '../reports/reviewCopyState'
import { copyTables } from './storedCopies'
import type { WorkSchedule, WorkStudent } from './workStudents'

/**
 * The topic is fixed at 0 and the asset identifies the work; `labRequest` sends each student's
 * topic and no asset.
 */
function assignmentRequest({ userId, classSectionId, subjectId }: ScheduleScope, students: readonly WorkStudent[]) {
  const elements = students.map(
    ({ studentId, assetId, scheduleUserId }) =>
      xml`<TeacherReviewAssignment userid='${userId}' StudentID='${studentId}' ClassSectionId='${classSectionId}' SubjectId='${subjectId}' TopicId='0' AssetId='${assetId}' ScheduleUserId='${scheduleUserId}'/>`,
  )
  return xml`<TeacherReviewAssignments>${elements}</TeacherReviewAssignments>`
}

function labRequest({ userId, classSectionId, subjectId }: ScheduleScope, students: readonly WorkStudent[]) {
  const elements = students.map(
    ({ studentId, topicId, scheduleUserId }) =>
      xml`<TeacherReviewLabActivity userid='${userId}' ClassSectionId='${classSectionId}' SubjectId='${subjectId}' TopicId='${topicId}' ScheduleUserId='${scheduleUserId}' StudentId='${studentId}'/>`,
  )
  return xml`<TeacherReviewLabActivitys>${elements}</TeacherReviewLabActivitys>`
}

/**
 * The keys must match the values of `WorkKind`, as `requestCopies` indexes by kind.
 */
const requests = { assignment: assignmentRequest, labActivity: labRequest }

export interface RequestedCopies {
  content: Element
  /** As `copyRequestTime` gives it. */
  requestedAt: string
}

/** Fetches these students' work without storing it. Its files stay until `deleteFilesOf`. Rejects after a toast. */
export async function requestCopies(
  { kind, scope }: WorkSchedule,
  students: readonly WorkStudent[],
  { requestKey, isInBackground }: Pick<ZipStep, 'requestKey' | 'isInBackground'> = {},
): Promise<RequestedCopies> {
  // Read before sending. A time read after the reply could be later than a change that the reply
  // does not contain.
  const requestedAt = await copyRequestTime()
  const reply = await sendGeneralWebServiceRequest(requests[kind](scope, students), { requestKey })
  // `keepFilesFor` names the table of items, whose rows hold the extracted folder in
  // `ExtractedPath`.
  const content = await hndlWSResp(reply, {
    ...zippedReplyOptions,
    refusalMessage: SERVER_ERROR,
    downloadMessage: packageFailureText,
    keepFilesFor: copyTables[kind].items,
    requestKey,
    isInBackground,
  })
  return { content, requestedAt }
}

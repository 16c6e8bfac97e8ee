import type { ScheduleScope } from '../../base/marks/editRemarks'
import type { Sql } from '../../base/sql/sql'
import { SERVER_ERROR } from '../../base/text/messages'
import { attributeOf, elementsOf, xml } from '../../base/wire/xml'
import { deleteFilesOf, writeRowsAndDeleteFiles } from '../../webservice/replyFiles'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp, packageFailureText, zippedReplyOptions } from '../../webservice/zip'
import { assignmentInsertions } from './assignmentRows'
import { labInsertions } from './labRows'
import { type CopyScope, copyDeletions, copyTables, deleteFetchedCopies, FETCHED, hasDownloadedCopy } from './storedCopies'
import type { WorkKind, WorkSchedule, WorkStudent } from './workStudents'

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

const formats = {
  assignment: { request: assignmentRequest, packageElement: 'assignmentMeta', insertions: assignmentInsertions },
  labActivity: { request: labRequest, packageElement: 'labactivityMeta', insertions: labInsertions },
} satisfies Record<WorkKind, unknown>

/** Makes sure that a student's work is on the device: a downloaded copy, or a fetched one in place of the last. Rejects after a toast. */
export async function provideReviewCopy(schedule: WorkSchedule, student: WorkStudent): Promise<void> {
  if (await hasDownloadedCopy(schedule.kind, schedule.id, student.scheduleUserId)) return
  await deleteFetchedCopies(schedule.kind, schedule.id)
  await fetchCopies(schedule, [student], FETCHED)
}

/**
 * Fetches these students' work and replaces their copies in one transaction, together with any further statements. Returns
 * how many copies the reply held. Rejects after a toast, and then leaves all rows as they were.
 */
export async function fetchCopies(
  { kind, id, scope }: WorkSchedule,
  students: readonly WorkStudent[],
  mode: CopyScope['mode'],
  furtherStatements: (content: Element, packages: readonly Element[]) => Sql[] = () => [],
): Promise<number> {
  const { request, packageElement, insertions } = formats[kind]
  const reply = await sendGeneralWebServiceRequest(request(scope, students))
  const content = await hndlWSResp(reply, {
    ...zippedReplyOptions,
    refusalMessage: SERVER_ERROR,
    downloadMessage: packageFailureText,
    keepFilesFor: copyTables[kind].items,
  })
  try {
    const packages = elementsOf(content, packageElement)
    const replaced = packages.map(meta => attributeOf(meta, 'scheduleuserid'))
    await writeRowsAndDeleteFiles([
      ...copyDeletions(kind, id, replaced),
      ...insertions(content, packages, { scheduleid: id, mode, viewtype: 'review' }),
      ...furtherStatements(content, packages),
    ])
    return packages.length
  } finally {
    // The folder stays if the new rows name it.
    void deleteFilesOf(content)
  }
}

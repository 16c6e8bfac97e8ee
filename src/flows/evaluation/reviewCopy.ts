import type { ScheduleScope } from '../../base/marks/editRemarks'
import type { Sql } from '../../base/sql/sql'
import { SERVER_ERROR } from '../../base/text/messages'
import { attributeOf, elementsOf, xml } from '../../base/wire/xml'
import { deleteFilesOf, writeRowsAndDeleteFiles } from '../../webservice/replyFiles'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp, packageFailureText, zippedReplyOptions } from '../../webservice/zip'
import { copyStateInsertion, refreshCopy } from '../reports/reviewCopyState'
import { assignmentInsertions } from './assignmentRows'
import { labInsertions } from './labRows'
import {
  type CopyScope,
  copyDeletions,
  copyTables,
  DOWNLOADED,
  deleteFetchedCopies,
  FETCHED,
  hasDownloadedCopy,
  studentsWithKeptCopy,
} from './storedCopies'
import { schoolLevelWriter } from './storedRubrics'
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

/**
 * Makes sure that a student's work is on the device: a downloaded copy, or a fetched one in place of the last. Returns whether
 * it is up to date. Rejects after a toast if there is none.
 */
export async function provideReviewCopy(schedule: WorkSchedule, student: WorkStudent): Promise<boolean> {
  const { kind, id } = schedule
  const { scheduleUserId } = student
  if (await hasDownloadedCopy(kind, id, scheduleUserId)) return refreshCopy(kind, scheduleUserId, () => downloadCopies(schedule, [student]))
  await deleteFetchedCopies(kind, id)
  await fetchCopies(schedule, [student], FETCHED)
  return true
}

/** Downloads these students' work with their levels, and returns how many copies arrived. Rejects like `fetchCopies`. */
export async function downloadCopies(
  schedule: WorkSchedule,
  students: readonly WorkStudent[],
  furtherStatements: (content: Element) => Sql[] = () => [],
): Promise<number> {
  const storeLevels = await schoolLevelWriter(schedule.id, { replacesAll: true })
  return fetchCopies(schedule, students, DOWNLOADED, (content, packages) => [
    ...furtherStatements(content),
    ...packages.flatMap(meta => storeLevels(attributeOf(meta, 'scheduleuserid'), levelsIn(meta))),
  ])
}

const levelsIn = (meta: Element) =>
  new Map(elementsOf(meta, 'Rubric').map(rubric => [attributeOf(rubric, 'RubricId'), attributeOf(rubric, 'selectionidselectionid')]))

/**
 * Fetches these students' work and replaces their copies in one transaction, together with any further statements. A downloaded
 * copy stays while its student's marks wait. Returns how many copies the reply held. Rejects after a toast, and then leaves all
 * rows as they were.
 */
async function fetchCopies(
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
    const kept = await studentsWithKeptCopy(kind, id)
    const stored = packages.filter(meta => !kept.includes(attributeOf(meta, 'scheduleuserid')))
    const replaced = stored.map(meta => attributeOf(meta, 'scheduleuserid'))
    await writeRowsAndDeleteFiles([
      ...copyDeletions(kind, id, replaced),
      ...insertions(content, stored, { scheduleid: id, mode, viewtype: 'review' }),
      copyStateInsertion(kind, replaced),
      ...furtherStatements(content, packages),
    ])
    return packages.length
  } finally {
    // The folder stays if the new rows name it.
    void deleteFilesOf(content)
  }
}

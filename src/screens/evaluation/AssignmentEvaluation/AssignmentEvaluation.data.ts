/*
 * Turns a student's stored assignment into the value that the evaluation page shows.
 * `readFirstTask` joins one review row with the student's history rows, which `versionOf`
 * converts, and yields undefined when no review row is stored.
 */
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { ASCIIToString } from '../../../base/text/text'
import { selectRecords } from '../../../database/access'
import { attachmentsOf } from '../../../flows/evaluation/attachments'
import { type WorkStudent, workDate } from '../../../flows/evaluation/workStudents'
import type { RejectedVersion } from '../../../ui/evaluation/taskView'

/** Reads the first task of a student's stored work, with its rejected versions. */
export async function readFirstTask({ scheduleUserId }: WorkStudent, scheduleId: string) {
  // Neither query needs the other's result, so they run together. The inner brackets take the
  // single task row, or undefined from an empty result.
  const [[task], history] = await Promise.all([
    selectRecords<Row<'AssignmentPreview'>>(sql`
      select * from AssignmentPreview
      where viewtype = 'review' and ParentID <> 0 and scheduleid = ${scheduleId} and ScheduledUserId = ${scheduleUserId} order by id limit 1`),
    selectRecords<Row<'AssignmentHistory'>>(sql`select * from AssignmentHistory where SUID = ${scheduleUserId} order by Id`),
  ])
  if (!task) return undefined
  // The history query selects by student alone, so versions are narrowed here to those whose title
  // equals the task's name exactly. They keep the order of their Id.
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

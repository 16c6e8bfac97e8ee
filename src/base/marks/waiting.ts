// A student waits while the device holds marks, remarks or rubric levels that the school has not accepted. The tables
// replace rows on conflict, so every statement that writes or deletes a student's rows must carry one of these conditions.
import { NOT_UPLOADED } from '../codes/submissionStates'
import type { ColumnName, TableName } from '../schema/schema'
import { name, type Sql, sql } from '../sql/sql'

/** The kinds of work whose marks can wait, with their schedule table, their students' table and the id column of both. */
export const waitingKinds = {
  assignment: { schedules: 'Assignment', students: 'AssignmentReportUserDetails', id: 'AssignmentId' },
  labActivity: { schedules: 'LabActivity', students: 'LabActivityReportUserDetails', id: 'LabActivityId' },
  test: { schedules: 'Test', students: 'TestReportUserDetails', id: 'TestId' },
} as const

export type WaitingKind = keyof typeof waitingKinds

const { assignment, labActivity, test } = waitingKinds

const flaggedIn = (table: TableName) =>
  sql`select cast(ScheduleUserID as text) as id from ${name(table)} where UploadedStatus = ${NOT_UPLOADED}`

/** Selects the `ScheduleUserID` of every waiting student, as the text column `id`. */
export const waitingStudentIds = sql`${flaggedIn(assignment.students)} union ${flaggedIn(labActivity.students)}
  union ${flaggedIn(test.students)} union ${flaggedIn('UserGrade')}`

/** True where the student with this `ScheduleUserID`, a column or any other expression, waits. Never NULL, so it can be negated. */
export const studentWaits = (scheduleUserId: Sql = name('ScheduleUserID')): Sql =>
  sql`coalesce(cast(${scheduleUserId} as text) in (${waitingStudentIds}), false)`

/** True for the rows of a kind's schedule table that have a waiting student. Never NULL. */
function scheduleWaits({ students, id }: { students: TableName; id: ColumnName }): Sql {
  return sql`coalesce(${name(id)} in (select ${name(id)} from ${name(students)} where ${studentWaits()}), false)`
}

const waitingRows = new Map<TableName, Sql>([
  ...Object.values(waitingKinds).flatMap((kind): [TableName, Sql][] => [
    [kind.schedules, scheduleWaits(kind)],
    [kind.students, studentWaits()],
  ]),
  ['AssessmentTrackSubmitted', studentWaits()],
  ['UserGrade', studentWaits()],
])

/** True for the rows of any table that may be deleted or replaced: all but those of waiting students and their schedules. */
export function isRemovable(table: TableName): Sql {
  const waits = waitingRows.get(table)
  return waits ? sql`not ${waits}` : sql`true`
}

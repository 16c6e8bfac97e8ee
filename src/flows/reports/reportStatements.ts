// The only way from a reply into the schedule tables. No statement here removes or replaces a student who waits.
import { UPLOADED } from '../../base/codes/submissionStates'
import { isRemovable, studentWaits, type WaitingKind, waitingKinds } from '../../base/marks/waiting'
import type { ColumnName, TableName } from '../../base/schema/schema'
import { insertion } from '../../base/sql/insertion'
import { name, type Sql, sql } from '../../base/sql/sql'
import { isDownloaded } from './downloadedWork'
import type { Course, Report } from './readReports'
import { type Columns, type KindName, reportKinds } from './reportKinds'

/** The kinds whose students' rows tell which marks the school has accepted from this device. Those of observations never wait. */
const markedKinds: readonly KindName[] = [...(Object.keys(waitingKinds) as WaitingKind[]), 'observation']

/**
 * Run these before asking for a report, and store its reply with `sparesAccepted`: marks that the school accepts from then on are
 * newer than the reply.
 */
export const forgetAcceptedMarks = (): Sql[] =>
  markedKinds.map(
    kindName => sql`update ${name(reportKinds[kindName].students)} set UploadedStatus = null where UploadedStatus = ${UPLOADED}`,
  )

/** Writes schedules, and replaces the students of those that list any or say that they have none. Students who wait keep their marks. */
export function writeStatements(kindName: KindName, userId: string, reports: readonly Report[], { sparesAccepted = false } = {}): Sql[] {
  const { schedules, students, scheduleId } = reportKinds[kindName]
  const withStudents = reports.filter(({ students, schedule }) => students.length || schedule.TotNoStuds === '0')
  const canWait = kindName in waitingKinds
  const isSpared = sparesAccepted && markedKinds.includes(kindName)
  return [
    ...insertRows(
      schedules,
      reports.map(report => report.schedule),
      sql`insert`,
    ),
    sql`delete from ${name(students)}
      where UserID = ${userId} and ${name(scheduleId.inStudents)} in ${idsOf(withStudents)}
      and ${isRemovable(students)} and ${isSpared ? sql`UploadedStatus is not ${UPLOADED}` : sql`true`}`,
    // Only the rows that must stay are left to conflict with.
    ...insertRows(students, withStudents.flatMap(distinctStudents), sql`insert or ignore`),
    ...(canWait ? [resubmissionStatement(students, userId, withStudents)] : []),
  ]
}

/** Tells a waiting row when the student last handed in: the marks may be for earlier work. */
const resubmissionStatement = (students: TableName, userId: string, reports: readonly Report[]): Sql => sql`
  update ${name(students)} set SubmittedDate = reported.value ->> 1
  from json_each(${JSON.stringify(reports.flatMap(report => report.students.map(row => [row.ScheduleUserID, row.SubmittedDate])))}) as reported
  where UserID = ${userId} and cast(ScheduleUserID as text) = reported.value ->> 0 and ${studentWaits()}`

/**
 * Like `writeStatements`, for a reply that confirms a change and may say less than a report: stored rows are updated, and keep
 * their other columns. Only students whom a schedule no longer lists are deleted.
 */
export function mergeStatements(kindName: KindName, userId: string, reports: readonly Report[]): Sql[] {
  const { schedules, students, scheduleId } = reportKinds[kindName]
  return reports.flatMap(report => [
    ...upsertRows(schedules, [report.schedule], sql`true`),
    sql`delete from ${name(students)} where UserID = ${userId} and ${name(scheduleId.inStudents)} = ${report.id} and ${isRemovable(students)}
      and cast(ScheduleUserID as text) not in ${listOf(report.students.map(row => String(row.ScheduleUserID)))}`,
    ...upsertRows(students, report.students, isRemovable(students)),
  ])
}

/** Only reports are sure to carry these. */
const REPORT_COLUMNS: readonly ColumnName[] = ['assetSubTypeName', 'EvaluationType', 'submissionNumber', 'ExtendedEndDate']

function upsertRows(table: TableName, rows: readonly Columns[], mayChange: Sql): Sql[] {
  const changed = columnsOf(rows).filter(column => !REPORT_COLUMNS.includes(column))
  const assignments = changed.map(column => sql`${name(column)} = excluded.${name(column)}`)
  return insertRows(table, rows, sql`insert`).map(
    insert => sql`${insert} where true on conflict do update set ${assignments} where ${mayChange}`,
  )
}

/** True for the course's schedules that a reply does not report, apart from those with a waiting student. */
function isUnreported(kindName: KindName, course: Course, reported: readonly Report[]): Sql {
  const { schedules, scheduleId } = reportKinds[kindName]
  return sql`UserID = ${course.userId} and ClassSectionID = ${course.classSectionId} and subjectid = ${course.subjectId}
    and ${name(scheduleId.inSchedules)} not in ${idsOf(reported)} and ${isRemovable(schedules)}`
}

/**
 * Takes schedules that a reply for pending work does not report off the lists of such work. They keep their status: they may
 * be marked, withdrawn, or only older than the first day that was asked for. Older ones whose work is on the device stay listed.
 */
export const unlistingStatement = (kindName: KindName, course: Course, reported: readonly Report[], firstStart: string): Sql =>
  sql`update ${name(reportKinds[kindName].schedules)} set LeftPending = 1
    where status = 'Pending' and ${isUnreported(kindName, course, reported)}
      and not (StartDate < ${firstStart} and ${isDownloaded(kindName)})`

/** Deletes the schedules that a reply for all, or for the one named, does not report, with their students. */
export function pruneStatements(kindName: KindName, course: Course, reported: readonly Report[], scheduleIdAsked?: string): Sql[] {
  const { schedules, students, scheduleId, prunedStatuses } = reportKinds[kindName]
  const isAsked = scheduleIdAsked === undefined ? sql`true` : sql`${name(scheduleId.inSchedules)} = ${scheduleIdAsked}`
  const hasPrunedStatus = prunedStatuses ? sql`status in (${prunedStatuses})` : sql`true`
  const isStale = sql`${isUnreported(kindName, course, reported)} and ${isAsked} and ${hasPrunedStatus}`
  const staleIds = sql`select ${name(scheduleId.inSchedules)} from ${name(schedules)} where ${isStale}`
  return [
    sql`delete from ${name(students)} where UserID = ${course.userId} and ${name(scheduleId.inStudents)} in (${staleIds})`,
    sql`delete from ${name(schedules)} where ${isStale}`,
  ]
}

/** Of a student who is listed twice, the later row counts. */
const distinctStudents = ({ students }: Report) => [
  ...new Map(students.map(row => [`${row.StudentID} ${row.ScheduleUserID}`, row])).values(),
]

function insertRows(table: TableName, rows: readonly Columns[], insert: Sql): Sql[] {
  if (!rows.length) return []
  const columns = columnsOf(rows)
  return [insertion(table, columns, JSON.stringify(rows.map(row => columns.map(column => row[column]))), insert)]
}

const columnsOf = ([first = {}]: readonly Columns[]) => Object.keys(first) as ColumnName[]

const idsOf = (reports: readonly Report[]) => listOf(reports.map(({ id }) => id))

/** A list for `in` of any length, bound as one value. */
const listOf = (texts: readonly string[]) => sql`(select value from json_each(${JSON.stringify(texts)}))`

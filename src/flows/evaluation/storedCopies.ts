// A review copy is one student's work on the device: rows in two tables, and the folder that they name. A fetched copy
// lasts while its student is shown; a downloaded one stays.
import { studentWaits } from '../../base/marks/waiting'
import { name, type Sql, sql } from '../../base/sql/sql'
import { ExecArrOfQrys, hasRows, selectRecords } from '../../database/access'
import { writeRowsAndDeleteFiles } from '../../webservice/replyFiles'
import type { WorkKind } from './workStudents'

export const FETCHED = 'online'
export const DOWNLOADED = 'offline'

/** The columns that all rows of one reply share. */
export interface CopyScope {
  scheduleid: string
  mode: typeof FETCHED | typeof DOWNLOADED
  viewtype: 'review'
}

/** The metadata table of every kind names the student in `ScheduledUserId`; its table of items in `student`. */
export const copyTables = {
  assignment: { metadata: 'AssignmentPreview_metadata', items: 'AssignmentPreview', student: 'ScheduledUserId' },
  labActivity: { metadata: 'Activities_metadata', items: 'TemplateBasedActivity', student: 'ScheduleUserID' },
} as const

const ofSchedule = (scheduleId: string) => sql`viewtype = 'review' and scheduleid = ${scheduleId}`

/** Whether this student's work is downloaded; without a student, anybody's in the schedule. */
export async function hasDownloadedCopy(kind: WorkKind, scheduleId: string, scheduleUserId?: string): Promise<boolean> {
  const ofStudent = scheduleUserId === undefined ? sql`true` : sql`ScheduledUserId = ${scheduleUserId}`
  return hasRows(sql`${name(copyTables[kind].metadata)} where ${ofSchedule(scheduleId)} and mode = ${DOWNLOADED} and ${ofStudent}`)
}

/** Selects the students whose work is downloaded. */
export const studentsWithCopy = (kind: WorkKind, scheduleId: string) =>
  sql`select ScheduledUserId from ${name(copyTables[kind].metadata)} where ${ofSchedule(scheduleId)} and mode = ${DOWNLOADED}`

/** Selects the schedules of which any student's work is downloaded. */
export const schedulesWithCopy = (kind: WorkKind) =>
  sql`select scheduleid from ${name(copyTables[kind].metadata)} where viewtype = 'review' and mode = ${DOWNLOADED}`

/** Returns the students whose marks wait for the work in a downloaded copy, which therefore stays. */
export async function studentsWithKeptCopy(kind: WorkKind, scheduleId: string): Promise<string[]> {
  const rows = await selectRecords<{ id: string }>(sql`
    select cast(ScheduledUserId as text) as id from ${name(copyTables[kind].metadata)}
    where ${ofSchedule(scheduleId)} and mode = ${DOWNLOADED} and ${studentWaits(name('ScheduledUserId'))}`)
  return rows.map(({ id }) => id)
}

/** Builds the deletions of the schedule's copies that meet a condition, which is given the table's column for the student. */
function deletions(kind: WorkKind, scheduleId: string, isDeleted: (student: Sql) => Sql): Sql[] {
  const { metadata, items, student } = copyTables[kind]
  const metadataRows = sql`${name(metadata)} where ${ofSchedule(scheduleId)} and ${isDeleted(name('ScheduledUserId'))}`
  const history = sql`delete from AssignmentHistory where SUID in (select cast(ScheduledUserId as text) from ${metadataRows})`
  return [
    ...(kind === 'assignment' ? [history] : []),
    sql`delete from ${metadataRows}`,
    sql`delete from ${name(items)} where ${ofSchedule(scheduleId)} and ${isDeleted(name(student))}`,
  ]
}

/** Builds the deletions of these students' copies, fetched or downloaded. Run them with `writeRowsAndDeleteFiles`. */
export const copyDeletions = (kind: WorkKind, scheduleId: string, scheduleUserIds: readonly string[]) =>
  deletions(kind, scheduleId, student => sql`${student} in (${scheduleUserIds})`)

export const deleteFetchedCopies = (kind: WorkKind, scheduleId: string) =>
  writeRowsAndDeleteFiles(deletions(kind, scheduleId, () => sql`mode = ${FETCHED}`))

/** Makes a fetched copy count as downloaded, so that the student can be opened again without a network. */
export const keepCopy = (...copy: CopyKey) => setMode(DOWNLOADED, ...copy)

/** Makes a downloaded copy count as fetched: its files open for the rest of this visit, and the next visit fetches the new work. */
export const releaseCopy = (...copy: CopyKey) => setMode(FETCHED, ...copy)

type CopyKey = [kind: WorkKind, scheduleId: string, scheduleUserId: string]

function setMode(mode: CopyScope['mode'], ...[kind, scheduleId, scheduleUserId]: CopyKey): Promise<void> {
  const { metadata, items, student } = copyTables[kind]
  const change = sql`set mode = ${mode} where ${ofSchedule(scheduleId)}`
  return ExecArrOfQrys([
    sql`update ${name(metadata)} ${change} and ScheduledUserId = ${scheduleUserId}`,
    sql`update ${name(items)} ${change} and ${name(student)} = ${scheduleUserId}`,
  ])
}

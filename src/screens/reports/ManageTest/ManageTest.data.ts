/*
 * Reads the schedules of one asset from the device's tables and shapes them for the schedule list.
 * `schedulesOfAsset` runs one query, and `scheduleOf` completes each row with its download state
 * and, for a test, with `TestDetails`. Missing columns become empty strings, so callers need no
 * null checks for them. The caller passes the current time, on which the condition for adding
 * users depends.
 */
import { isRemovable } from '../../../base/marks/waiting'
import type { Row } from '../../../base/schema/schema'
import { name, sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { selectRecords } from '../../../database/access'
import { checkForAddUserCondition } from '../../../flows/assigning/schedules'
import { catalogueKinds, type SectionSubject, type WorkType } from '../../../flows/catalogue/catalogueKinds'
import { inCurrentSections } from '../../../flows/classes/classes'
import { isWorkDownloaded } from '../../../flows/reports/downloadedWork'

/** Dates are in the stored form. */
export interface ManagedSchedule {
  type: WorkType
  id: string
  /** The schedule's own class section and subject, which need not be the stored ones. */
  subject: SectionSubject
  sectionName: string
  assignedOn: string
  start: string
  end: string
  studentCount: string
  submittedCount: string
  hasWaitingMarks: boolean
  isDownloaded: boolean
  /** Only for a test. */
  test?: TestDetails
}

export interface TestDetails {
  /** In its stored, escaped form. */
  name: string
  isEssayType: string
  addUserExpiry: string
  addUserCondition: ReturnType<typeof checkForAddUserCondition>
}

/**
 * One row type serves all tables: the columns of `Test` are partial because `select *` returns
 * them only from that table. SQLite yields 0 or 1 for the condition, and null as section name if
 * no class section matches.
 */
type ScheduleRow = Row<WorkType> & Partial<Row<'Test'>> & { sectionName: string | null; isRemovable: 0 | 1 }

/** Returns the teacher's schedules of the stored asset, from any chapter and in all current class sections, latest start first. */
export async function schedulesOfAsset(type: WorkType, now: number): Promise<ManagedSchedule[]> {
  // The subquery matches on the user as well, so that a section stored for another teacher cannot
  // lend its name.
  const rows = await selectRecords<ScheduleRow>(sql`
    select *, ${isRemovable(type)} as isRemovable,
      (select ClassSectionName from ClassSection where ClassSectionID = schedule.ClassSectionID and UserID = schedule.UserID) as sectionName
    from ${name(type)} schedule
    where AssetId = ${store.get('AssetId')} and ${inCurrentSections()}
    order by StartDate desc`)
  // The rows are completed concurrently, but `Promise.all` keeps the order of the query.
  return Promise.all(rows.map(row => scheduleOf(type, row, now)))
}

/**
 * A lesson is reported as not downloaded without a lookup, since the `&&` stops before
 * `isWorkDownloaded`.
 */
async function scheduleOf(type: WorkType, row: ScheduleRow, now: number): Promise<ManagedSchedule> {
  const id = row.ScheduleId ?? ''
  return {
    type,
    id,
    subject: { classSectionId: row.ClassSectionID ?? '', subjectId: row.subjectid ?? '' },
    sectionName: ASCIIToString(row.sectionName),
    assignedOn: row.AssignedOn ?? '',
    start: row.StartDate ?? '',
    end: row.EndDate ?? '',
    studentCount: row.TotNoStuds ?? '',
    submittedCount: row.SubmittedNoStuds ?? '',
    hasWaitingMarks: !row.isRemovable,
    isDownloaded: type !== 'Lesson' && (await isWorkDownloaded(catalogueKinds[type].reportKind, id)),
    test: type === 'Test' ? testDetailsOf(row, now) : undefined,
  }
}

/**
 * The condition is worked out from the same expiry text that is returned, with null already
 * replaced.
 */
function testDetailsOf({ TestName, isEssayType, AddUserExpiryTime, StartDate, EndDate }: ScheduleRow, now: number): TestDetails {
  const addUserExpiry = AddUserExpiryTime ?? ''
  return {
    name: TestName ?? '',
    isEssayType: isEssayType ?? '',
    addUserExpiry,
    addUserCondition: checkForAddUserCondition({ start: StartDate, end: EndDate, addUserExpiry }, now),
  }
}

import { dashboardLimitSize } from '../../base/codes/scheduleRules'
import { isRemovable } from '../../base/marks/waiting'
import type { Row } from '../../base/schema/schema'
import { name, type Sql, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ASCIIToString } from '../../base/text/text'
import { DATE_FRMT_SQLITE } from '../../base/time/dateFormats'
import { formatDate, listDate } from '../../base/time/dates'
import { daysToMillis } from '../../base/time/times'
import { selectRecords } from '../../database/access'
import { getCurrentServerTimeInMillis } from '../../frame/clock/serverClock'
import { isDownloaded } from '../reports/downloadedWork'
import type { Course } from '../reports/readReports'
import { type KindName, reportKinds } from '../reports/reportKinds'
import { subTypeKeyOf } from '../studentList/testAttempts'
import { IS_PENDING, type WorkType, workTypes } from './workTypes'

/** A class section and subject of the signed-in teacher. */
export type OwnCourse = Omit<Course, 'userId'>

export interface ListedSchedule extends OwnCourse {
  type: WorkType
  id: string
  name: string
  /** Display texts; "" for a missing date. */
  period: { start: string; end: string }
  total: number
  done: number
  /** Of assignments and lab activities: the students whose work is marked. */
  marked: number
  // Each of these is "" for the types that lack it.
  subType: string
  isEssayType: string
  evaluationType: string
}

type ScheduleRow = Pick<Row<'Test'>, 'StartDate' | 'EndDate' | 'TotNoStuds'> &
  Partial<Row<'Test'> & Row<'OfflineActivity'>> & {
    cardId: string
    cardName: string | null
    done: string | number | null
    counted: number | null
  }

/** Returns the schedules of a type, the latest start first. One query also counts the students of all of them. */
export async function listSchedules(type: WorkType, course: OwnCourse): Promise<ListedSchedule[]> {
  const { kind, nameColumn, isListed, isRecentOnly, isCounted = sql`false`, done } = workTypes[type]
  const { schedules, students, scheduleId } = reportKinds[kind]
  const counts = sql`select ${name(scheduleId.inStudents)} as countedId, count(*) as counted from ${name(students)}
    where ${isCounted} and UserID = ${store.get('UserID')} group by 1`
  const id = name(scheduleId.inSchedules)
  const rows = await selectRecords<ScheduleRow>(sql`
    select *, ${id} as cardId, ${name(nameColumn)} as cardName, ${done} as done
    from ${name(schedules)} left join (${counts}) on countedId = ${id}
    where ${belongsTo(course)} and ${isListed} and ${isRecentOnly ? await isCurrent(kind) : sql`true`}
    order by StartDate desc, ID`)
  return rows.map(row => ({
    ...course,
    type,
    id: row.cardId,
    name: ASCIIToString(row.cardName),
    period: { start: listDate(row.StartDate), end: listDate(row.EndDate) },
    total: Number(row.TotNoStuds) || 0,
    done: Number(row.done) || 0,
    marked: row.counted ?? 0,
    subType: subTypeKeyOf(row.assetSubTypeName ?? null),
    isEssayType: row.isEssayType ?? '',
    evaluationType: row.EvaluationType ?? '',
  }))
}

type ScheduleCounts = Record<Exclude<WorkType, 'PenAndPaper' | 'LearningResource'>, number>

/** Counts the current pending schedules. Tests on paper count as tests. */
export async function loadScheduleCounts(course: OwnCourse): Promise<ScheduleCounts> {
  const count = async (kind: KindName) => sql`(
    select count(*) from ${name(reportKinds[kind].schedules)} where ${belongsTo(course)} and ${IS_PENDING} and ${await isCurrent(kind)})`
  const [counts = { Test: 0, Assignment: 0, Labactivity: 0, OfflineActivity: 0 }] = await selectRecords<ScheduleCounts>(sql`
    select ${await count('test')} as Test, ${await count('assignment')} as Assignment,
      ${await count('labActivity')} as Labactivity, ${await count('observation')} as OfflineActivity`)
  return counts
}

/** True for the rows of a course in any table that names it. */
export const belongsTo = ({ classSectionId, subjectId }: OwnCourse) =>
  sql`UserID = ${store.get('UserID')} and ClassSectionID = ${classSectionId} and subjectid = ${subjectId}`

/** True for schedules that started in the last days, and for older ones with work on the device or marks that wait. */
const isCurrent = async (kind: KindName) =>
  sql`(${await startedRecently()} or ${isDownloaded(kind)} or not ${isRemovable(reportKinds[kind].schedules)})`

async function startedRecently(): Promise<Sql> {
  const now = await getCurrentServerTimeInMillis()
  const firstDay = formatDate(now - daysToMillis(dashboardLimitSize), DATE_FRMT_SQLITE)
  return sql`StartDate between ${`${firstDay} 00:00:01`} and ${`${formatDate(now, DATE_FRMT_SQLITE)} 23:59:59`}`
}

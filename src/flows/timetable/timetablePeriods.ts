import type { Row } from '../../base/schema/schema'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { DATE_FRMT_SQLITE, DATE_TIME_FRMT_SQLITE } from '../../base/time/dateFormats'
import { formatDate } from '../../base/time/dates'
import { fomartTimeShow } from '../../base/time/times'
import { selectRecords } from '../../database/access'
import type { PeriodMark } from '../../ui/lists/statusDot'

/** A lesson plan that is due in one class section at one time. Dates are "yyyy/MM/dd", times "HH:mm:ss". */
export interface Period {
  id: string
  lessonPlanId: string
  lessonPlanName: string
  chapterId: string
  chapterName: string
  planId: string
  classSectionId: string
  classSectionName: string
  subjectId: string
  subjectName: string
  startDate: string
  startTime: string
  endDate: string
  endTime: string
  isMarked: boolean
}

/** Returns the teacher's periods that start on the day of the instant, the earliest first. */
export async function periodsOfDay(instant: number): Promise<Period[]> {
  const rows = await selectRecords<Row<'TimeTableSchedules'>>(sql`
    select * from TimeTableSchedules
    where UserID = ${store.get('UserID')} and StartDate = ${formatDate(instant, DATE_FRMT_SQLITE)} order by StartTime, Id`)
  return rows.map(row => ({
    id: row.ScheduleDetailId ?? '',
    lessonPlanId: row.LessonPlanAssetId ?? '',
    lessonPlanName: row.LessonPlanName ?? '',
    chapterId: row.ChapterId ?? '',
    chapterName: row.ChapterName ?? '',
    planId: row.PlanClassId ?? '',
    classSectionId: row.ClassSecId ?? '',
    classSectionName: row.ClassSecName ?? '',
    subjectId: row.SubjectId ?? '',
    subjectName: row.SubjectName ?? '',
    startDate: row.StartDate ?? '',
    startTime: row.StartTime ?? '',
    endDate: row.EndDate ?? '',
    endTime: row.EndTime ?? '',
    isMarked: row.IsMarked === 'True',
  }))
}

/** The first and the last second both belong to the period. */
function phaseOf({ startDate, startTime, endDate, endTime }: Period, now: number) {
  const present = formatDate(now, DATE_TIME_FRMT_SQLITE)
  if (present < `${startDate} ${startTime}`) return 'upcoming'
  return present <= `${endDate} ${endTime}` ? 'running' : 'ended'
}

export const isRunning = (period: Period, now: number) => phaseOf(period, now) === 'running'

/** The dot of a period. A period that has not started never counts as marked. */
export function markOf(period: Period, now: number): PeriodMark {
  const phase = phaseOf(period, now)
  if (phase === 'upcoming') return phase
  if (period.isMarked) return 'marked'
  return phase === 'running' ? phase : 'unmarked'
}

/** "9:20AM - 10:00AM" */
export const timeSpanOf = ({ startTime, endTime }: Pick<Period, 'startTime' | 'endTime'>) =>
  `${fomartTimeShow(startTime)} - ${fomartTimeShow(endTime)}`

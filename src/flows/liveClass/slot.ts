/*
 * Finds the periods that share the slot of the selected one, which is itself among them, and
 * converts their rows for the pages. The keys UserID and scheduleDetailId must be set before the
 * call, since the query takes both from the store. The order by Id gives a period a steady
 * position in the list, which matters to callers that pass on its index.
 */
import type { Row } from '../../base/schema/schema'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ASCIIToString } from '../../base/text/text'
import { fomartTimeShow } from '../../base/time/times'
import { selectRecords } from '../../database/access'
import type { SlotPeriod } from './periodSelection'

/** Returns the teacher's periods that have the same date and times as the one in the key `scheduleDetailId`. */
export async function fecthtimeTableSchedules(): Promise<SlotPeriod[]> {
  // Used in the outer query and in the subquery, so another teacher's row can neither define the
  // slot nor appear in it.
  const ofTeacher = sql`UserID = ${store.get('UserID')}`
  // An unknown id makes the subquery empty, and the result is an empty list. SQL does not match
  // null with null here, so a period that lacks its date or a time does not even find itself.
  const rows = await selectRecords<Row<'TimeTableSchedules'>>(sql`
    select * from TimeTableSchedules
    where ${ofTeacher} and (StartDate, StartTime, EndTime) in
      (select StartDate, StartTime, EndTime from TimeTableSchedules where ${ofTeacher} and ScheduleDetailId = ${store.get('scheduleDetailId')})
    order by Id`)
  return rows.map(slotPeriod)
}

/**
 * Columns that are copied as they are become '' when null, so callers can store and compare them
 * as strings.
 */
const slotPeriod = (row: Row<'TimeTableSchedules'>): SlotPeriod => ({
  scheduleDetailId: row.ScheduleDetailId ?? '',
  lessonPlanAssetId: row.LessonPlanAssetId ?? '',
  classSectionName: row.ClassSecName ?? '',
  ClassSectionId: row.ClassSecId ?? '',
  classSubName: ASCIIToString(`${row.ClassSecName} |${row.SubjectName}`),
  startEndTime: `${fomartTimeShow(row.StartTime)} - ${fomartTimeShow(row.EndTime)}`,
  chapterId: row.ChapterId ?? '',
  chapterName: ASCIIToString(row.ChapterName),
  LessonPlanAssetName: ASCIIToString(row.LessonPlanName),
  startDate: row.StartDate ?? '',
  startTime: row.StartTime ?? '',
  endDate: row.EndDate ?? '',
  endTime: row.EndTime ?? '',
  subjectId: row.SubjectId ?? '',
  SubjectName: ASCIIToString(row.SubjectName),
  planClassId: row.PlanClassId ?? '',
  ScheduleUserID: row.ScheduleUserID ?? '',
  IsMarked: row.IsMarked ?? '',
})

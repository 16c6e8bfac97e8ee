/*
 * Reads the stored schedules of one kind of work in a subject and turns each row into text that a
 * list can show. The work type names both the table and its name column, so 'Test' reads
 * `TestName` from `Test`.
 */
import { name, sql } from '../../../base/sql/sql'
import { ASCIIToString } from '../../../base/text/text'
import { DATE_TIME_FRMT_SQLITE } from '../../../base/time/dateFormats'
import { customFormatDate } from '../../../base/time/dates'
import { selectRecords } from '../../../database/access'
import { inSubject, type SectionSubject, type WorkType } from '../../../flows/catalogue/catalogueKinds'
import { ALL_CHAPTERS } from '../../../ui/lists/chapterColumn'

export interface ReportedSchedule {
  id: string
  assetId: string
  topicId: string
  name: string
  /** "5 Mar 2024 | 2:05PM" */
  start: string
}

/** The schedules of one chapter or of all, the latest start first. */
export async function populateSchedules(subject: SectionSubject, type: WorkType, chapterId: string): Promise<ReportedSchedule[]> {
  // Sorting uses the stored date, not the shown one, so 14:05:30 comes before 14:05:00 although
  // both read "2:05PM". For all chapters the condition is plain `true`, which also lets through
  // schedules whose topic is no listed chapter.
  const rows = await selectRecords<ReportedSchedule>(sql`
    select cast(ScheduleId as text) as id, coalesce(cast(AssetId as text), '') as assetId, coalesce(cast(TopicId as text), '') as topicId,
      coalesce(${name(`${type}Name`)}, '') as name, coalesce(StartDate, '') as start
    from ${name(type)}
    where ${inSubject(subject)} and ${chapterId === ALL_CHAPTERS.id ? sql`true` : sql`TopicId = ${chapterId}`}
    order by StartDate desc`)
  return rows.map(row => ({ ...row, name: ASCIIToString(row.name), start: ChangeDateTimeFormat(row.start) }))
}

/**
 * "2024/11/20 00:07:00" becomes "20 Nov 2024 | 12:07AM". A blank date leaves nothing after
 * trimming and shows as "--".
 */
const ChangeDateTimeFormat = (stored: string) => customFormatDate(stored, DATE_TIME_FRMT_SQLITE, 'd NNN yyyy | h:mma').trim() || '--'

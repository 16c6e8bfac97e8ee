import { MARKS_NOT_UPDATED } from '../../../base/marks/editRemarks'
import type { ChosenLevels, GradedStudent } from '../../../base/marks/rubrics'
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { selectRecords } from '../../../database/access'
import { saveObservationMarks } from '../../../flows/marks/observationMarks'
import { fetchSchedules } from '../../../flows/reports/fetchSchedules'
import { toastedFailure } from '../../../plugin/toast'
import { type LevelMarks, totalOf } from './runningTotal'

export interface Evaluation {
  score: string
  remarks: string
  levels: ChosenLevels
}

export interface ObservedStudent extends GradedStudent {
  name: string
  maximum: string
  /** What the school has accepted. */
  saved: Evaluation
}

/** What the teacher has entered for one student; the levels are only those that she chose. */
export type Input = Partial<Evaluation>

/** Returns the saved evaluation with the input. Chosen levels make the score. */
export function evaluationWith(saved: Evaluation, input: Input, levelMarks: LevelMarks): Evaluation {
  if (!input.levels) return { ...saved, ...input }
  const levels = new Map([...saved.levels, ...input.levels])
  return { ...saved, ...input, levels, score: totalOf(levels, levelMarks) }
}

/** Reads the observation's students from the tables, without a request. */
export async function fetchStudentRecords(levelsOf: (studentId: string) => ChosenLevels): Promise<ObservedStudent[]> {
  const rows = await selectRecords<Row<'OfflineActivityReportUserDetails'>>(sql`
    select StudentID, UserFullName, MarksSecured, TotMarks, Remarks, ScheduleUserID from OfflineActivityReportUserDetails
    where OfflineActivityId = ${store.get('OfflineActivityId')} order by UserFullName collate nocase`)
  return rows.map(row => ({
    studentId: row.StudentID ?? '',
    scheduleUserId: row.ScheduleUserID ?? '',
    name: ASCIIToString(row.UserFullName),
    maximum: row.TotMarks ?? '',
    saved: { score: row.MarksSecured ?? '', remarks: ASCIIToString(row.Remarks), levels: levelsOf(row.StudentID ?? '') },
  }))
}

/** Sends a score and remarks, and stores them once accepted. Otherwise shows a toast and throws. The school keeps a score that is not sent. */
export async function sendAndSaveRubricsRemarksAndMarks(
  { scheduleUserId }: GradedStudent,
  { score, remarks }: Pick<Input, 'score'> & Pick<Evaluation, 'remarks'>,
): Promise<void> {
  const [outcome] = await saveObservationMarks([{ scheduleUserId, marks: score, remarks }])
  if (outcome !== 'accepted') throw toastedFailure(MARKS_NOT_UPDATED)
}

/** Returns the remarks that the school has by now: they have to be sent, also when only the score is new. */
export async function presentRemarks({ scheduleUserId }: GradedStudent): Promise<string> {
  const course = { classSectionId: store.get('ClassSectionId'), subjectId: store.get('subjectId') }
  if (!(await fetchSchedules(course, { extent: 'all', kind: 'assignment' }))) throw toastedFailure(MARKS_NOT_UPDATED)
  const [row] = await selectRecords<Row<'OfflineActivityReportUserDetails'>>(sql`
    select Remarks from OfflineActivityReportUserDetails where ScheduleUserID = ${scheduleUserId}`)
  return ASCIIToString(row?.Remarks ?? null)
}

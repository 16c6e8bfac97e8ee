import { MARKS_NOT_UPDATED } from '../../../base/marks/editRemarks'
import { reportRequest } from '../../../base/marks/reportRequests'
import type { ChosenLevels, GradedStudent } from '../../../base/marks/rubrics'
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { attributeOf, elementsOf } from '../../../base/wire/xml'
import { selectRecords } from '../../../database/access'
import { saveObservationMarks } from '../../../flows/marks/observationMarks'
import { toastedFailure } from '../../../plugin/toast'
import { presentContent } from '../../../webservice/presentContent'
import { type ZipStep, zippedReplyOptions } from '../../../webservice/zip'
import { asTotal, type LevelMarks, movedTotal } from './runningTotal'

export interface Evaluation {
  score: string
  remarks: string
  levels: ChosenLevels
}

export interface Marks extends Pick<Evaluation, 'score' | 'remarks'> {
  /** The levels that the score counts, if it is not the school's present one. */
  levels?: ChosenLevels
}

export interface ObservedStudent extends GradedStudent {
  name: string
  maximum: string
  /** What the school has accepted. */
  saved: Evaluation
}

/** What the teacher has entered for one student; the levels are only those that she chose. */
export interface Input extends Partial<Evaluation> {
  /**
   * What the school had before a save of these levels that failed. It may have the levels since then, but not yet the score that counts
   * them. `score` is missing if no new one was sent.
   */
  before?: { levels: ChosenLevels; score?: string }
}

/** Returns the saved evaluation with the input. Chosen levels move the score. */
export function evaluationWith(saved: Evaluation, { before, ...input }: Input, levelMarks: LevelMarks): Evaluation {
  if (!input.levels) return { ...saved, ...input }
  const score = movedTotal(saved.score, countedLevels(saved, before), input.levels, levelMarks)
  return { ...saved, ...input, levels: new Map([...saved.levels, ...input.levels]), score }
}

/** Returns the levels that the saved score counts: the earlier ones, as long as it has not changed with them. */
export const countedLevels = (saved: Evaluation, before: Input['before']) =>
  before && (before.score ?? saved.score) === saved.score ? before.levels : saved.levels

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

/** Returns the score and remarks that the school has by now, or those of the page: see `presentContent`. */
export async function presentMarks({ scheduleUserId, saved }: ObservedStudent, step?: ZipStep): Promise<Marks> {
  const course = { userId: store.get('UserID'), classSectionId: store.get('ClassSectionId'), subjectId: store.get('subjectId') }
  const report = await presentContent(reportRequest(course, { extent: 'all', kind: 'assignment' }), {}, { ...zippedReplyOptions, ...step })
  const student = report && elementsOf(report, 'UserDetails').find(element => attributeOf(element, 'ScheduleUserID') === scheduleUserId)
  return student ? { score: attributeOf(student, 'MarksSecured'), remarks: attributeOf(student, 'Remarks') } : saved
}

/** Sends a student's score and remarks, and stores them once accepted. Otherwise shows a toast and throws. */
export async function sendAndSaveRubricsRemarksAndMarks({ scheduleUserId }: GradedStudent, { score, remarks }: Evaluation): Promise<void> {
  const [outcome] = await saveObservationMarks([{ scheduleUserId, marks: score || asTotal(score), remarks }])
  if (outcome !== 'accepted') throw toastedFailure(MARKS_NOT_UPDATED)
}

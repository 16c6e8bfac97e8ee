import { MARKS_NOT_UPDATED } from '../../../base/marks/editRemarks'
import type { ChosenLevels, GradedStudent } from '../../../base/marks/rubrics'
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { selectRecords } from '../../../database/access'
import { saveObservationMarks } from '../../../flows/marks/observationMarks'
import { toastedFailure } from '../../../plugin/toast'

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

/** Sends score and remarks, and stores them once accepted. Otherwise shows a toast and throws. */
export async function sendAndSaveRubricsRemarksAndMarks({ scheduleUserId }: GradedStudent, { score, remarks }: Evaluation): Promise<void> {
  const [outcome] = await saveObservationMarks([{ scheduleUserId, marks: score, remarks }])
  if (outcome !== 'accepted') throw toastedFailure(MARKS_NOT_UPDATED)
}

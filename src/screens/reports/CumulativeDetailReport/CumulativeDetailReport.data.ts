import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { selectRecords } from '../../../database/access'

export interface StudentYear {
  studentId: string
  classId: string
  yearId: string
}

export interface SubjectMarks {
  name: string
  scored: number
}

/** The condition for the signed-in teacher's rows of that student and year, in all three tables of the summary. */
export const inStudentYear = ({ studentId, yearId }: StudentYear) =>
  sql`UserID = ${store.get('UserID')} and StudentId = ${studentId} and YearID = ${yearId}`

export const storedSubjectMarks = (student: StudentYear, assessmentId: string) =>
  selectRecords<SubjectMarks>(sql`
    select SubjectName as name, cast(MarksScored as real) as scored from AssessmentSubjectData
    where ${inStudentYear(student)} and AssessmentId = ${assessmentId} order by SubjectName`)

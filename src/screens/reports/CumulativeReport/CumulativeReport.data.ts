import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { selectRecords } from '../../../database/access'
import type { Named } from '../../../ui/forms/subjectSelectors'

/** One report covers a class section in a year. */
export interface ReportScope {
  yearId: string
  classSectionId: string
}

/** A student's total in an assessment. The figures are the server's texts. */
export interface StudentTotal {
  id: string
  name: string
  classId: string
  scored: string
  maximum: string
  rank: string
  /** "P", "F" or "NA", as a rule. */
  result: string
  /** The classification, such as "First Class". */
  grade: string
}

export const ofTeacher = () => sql`UserID = ${store.get('UserID')}`

export const inReport = ({ yearId, classSectionId }: ReportScope) =>
  sql`${ofTeacher()} and YearId = ${yearId} and ClassSectionID = ${classSectionId}`

export const storedYears = () =>
  selectRecords<Named & { isCurrent: 0 | 1 }>(sql`
    select YearId as id, YearText as name, IsCurrentYear = '1' as isCurrent from CumulativeYear where ${ofTeacher()} order by YearId`)

export async function storedSections(): Promise<Named[]> {
  const sections = await selectRecords<Named>(sql`
    select ClassSectionID as id, ClassSectionName as name from ClassSection where ${ofTeacher()} and isUserTaged = 1 order by rowid`)
  return sections.map(({ id, name }) => ({ id, name: ASCIIToString(name) }))
}

export const storedAssessments = (scope: ReportScope) =>
  selectRecords<Named>(sql`
    select AssessmentTypeId as id, AssessmentName as name from CumulativeAssessment where ${inReport(scope)} order by AssessmentTypeId`)

/** By name, not by rank. */
export const storedTotals = (scope: ReportScope, assessmentId: string) =>
  selectRecords<StudentTotal>(sql`
    select StudentId as id, StudentName as name, ClassId as classId, MarksScored as scored, MaxMarks as maximum, Rank as rank,
      ResultStat as result, Grade as grade
    from CumulativeStudent where ${inReport(scope)} and AssessmentId = ${assessmentId} order by StudentName collate nocase`)

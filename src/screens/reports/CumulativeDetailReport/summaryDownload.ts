// Fills the tables of a student's summary. One reply covers the student's whole year.
import type { ColumnName } from '../../../base/schema/schema'
import { rowsInsertion } from '../../../base/sql/insertion'
import { name, type Sql, sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { requestDocument } from '../../../base/wire/envelope'
import { attributeOf, elementsInAnyCase, xml } from '../../../base/wire/xml'
import { storeZippedReport } from '../../../flows/reports/storeZippedReport'
import { invokeAsyncWebService } from '../../../webservice/transport'
import { inStudentYear, type StudentYear } from './CumulativeDetailReport.data'

// The attributes that are stored in columns of the same name. "LowestPercenntile" is the platform's spelling.
const YEAR_COLUMNS = [
  'YearID',
  'YearName',
  'HighestAssessment',
  'LowestAssessment',
  'HighestGrade',
  'LowestGrade',
  'HighestMarks',
  'LowestMarks',
  'HighestPercentile',
  'LowestPercenntile',
  'OverallAverageGrade',
  'OverallAverageMarks',
  'OverallAveragePercentile',
  'Rank',
  'NeedImprovementsIn',
  'GoodAt',
] satisfies ColumnName<'AssessmentYear'>[]
/**
 * `satisfies` checks each name against the schema, so a column that does not exist there fails to
 * compile. The student and the year are not listed, because they come from the owner.
 */
const ASSESSMENT_COLUMNS = [
  'AssessmentID',
  'AssessmentName',
  'AssessmentGrade',
  'AssessmentMarks',
  'AssessmentPercentile',
  'AssessmentRank',
  'AssessmentProgressionMarks',
  'AssessmentProgressionPercentile',
  'NeedImprovementsIn',
  'GoodAt',
] satisfies ColumnName<'AssessmentData'>[]
/**
 * Marks and assessment id are missing here on purpose: the marks have another name in the reply,
 * and the id stands on the parent element. `assessmentStatements` adds both.
 */
const SUBJECT_COLUMNS = [
  'SubjectID',
  'SubjectName',
  'MaxMarks',
  'Percentile',
  'Grade',
  'Attendance',
  'Progression',
  'ProgressionType',
  'SubjectRank',
  'SummarySubjectPercentage',
] satisfies ColumnName<'AssessmentSubjectData'>[]

/**
 * These tables share the owner columns, so one condition can clear each of them.
 */
const TABLES = ['AssessmentYear', 'AssessmentData', 'AssessmentSubjectData'] as const

/**
 * The columns by which stored rows are found and deleted. A row without them would be neither
 * shown nor replaced.
 */
type Owner = Record<'UserID' | 'StudentId' | 'YearID', string>

/** Replaces the stored year of a student. A failure leaves it as it was, and gives false. */
export async function downloadAssessments(student: StudentYear): Promise<boolean> {
  const document = requestDocument(prepareSummaryReportRequestXml(student))
  const reply = await invokeAsyncWebService('GetStudentSummaryReport', [{ name: 'XmlInputText', value: document }])
  // The statements are built from the content once the reply has been unpacked, so an unreadable
  // zip deletes nothing.
  return storeZippedReport(reply, content => insertIntoYearAssesSub(content, student))
}

/**
 * `UserId` carries the student's id here, unlike the `UserID` column of the tables, which holds
 * the teacher's.
 */
const prepareSummaryReportRequestXml = ({ studentId, classId, yearId }: StudentYear) =>
  xml`<SummaryReport><StudentDetail UserId="${studentId}" ClassId="${classId}" YearId="${yearId}"/></SummaryReport>`

/**
 * The deletions must stand before the insertions, or they would remove the new rows. A reply
 * without a `Year` element leaves just the deletions.
 */
const insertIntoYearAssesSub = (content: Element, student: StudentYear): Sql[] => [
  ...TABLES.map(table => sql`delete from ${name(table)} where ${inStudentYear(student)}`),
  ...elementsInAnyCase(content, 'Year').flatMap(year => insertAssessmentYearRecords(year, student.studentId)),
]

function insertAssessmentYearRecords(year: Element, studentId: string): Sql[] {
  // The teacher is taken from the store and the year from the reply. The same owner is passed down
  // to the assessments and subjects, so all rows of one year agree.
  const owner = { UserID: store.get('UserID'), StudentId: studentId, YearID: attributeOf(year, 'YearID') }
  return [
    ...rowsInsertion('AssessmentYear', [{ ...columnsOf(year, YEAR_COLUMNS), ...owner }]),
    ...elementsInAnyCase(year, 'Assessment').flatMap(assessment => assessmentStatements(assessment, owner)),
  ]
}

/**
 * Flattens one assessment into its own row and a row for each subject. Subjects do not name their
 * assessment, so its id is copied from the parent, and `ObtainedMarks` is stored as `MarksScored`,
 * the column that the page reads.
 */
function assessmentStatements(assessment: Element, owner: Owner): Sql[] {
  const subjects = elementsInAnyCase(assessment, 'Subject').map(subject => ({
    ...columnsOf(subject, SUBJECT_COLUMNS),
    ...owner,
    AssessmentId: attributeOf(assessment, 'AssessmentID'),
    MarksScored: attributeOf(subject, 'ObtainedMarks'),
  }))
  return [
    ...rowsInsertion('AssessmentData', [{ ...columnsOf(assessment, ASSESSMENT_COLUMNS), ...owner }]),
    ...rowsInsertion('AssessmentSubjectData', subjects),
  ]
}

/**
 * Copies attributes under their own names: the column 'Grade' is filled from the attribute
 * 'Grade'. Callers spread other values after the result, so that those win over an attribute of
 * the same name.
 */
const columnsOf = (element: Element, columns: readonly string[]) =>
  Object.fromEntries(columns.map(column => [column, attributeOf(element, column)]))

// Fills the tables of the cumulative report. Each teacher of a device has their own rows.
import { rowsInsertion } from '../../../base/sql/insertion'
import { type Sql, sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { attributeOf, elementsInAnyCase, xml } from '../../../base/wire/xml'
import { hasRows } from '../../../database/access'
import { storeZippedReport } from '../../../flows/reports/storeZippedReport'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { invokeAsyncWebService } from '../../../webservice/transport'
import { inReport, ofTeacher, type ReportScope } from './CumulativeReport.data'

/** Fetches the academic years if none are stored, or if `mustFetch`. Returns false if that fails. */
export const checkAndInsertOrDisplayYears = async (mustFetch: boolean) =>
  (!mustFetch && (await hasRows(sql`CumulativeYear where ${ofTeacher()}`))) || downloadYearDetails()

/** Fetches the report of a year and class section if it is not stored, or if `mustFetch`. Returns false if that fails. */
export const checkAndInsertCumulativeData = async (scope: ReportScope, mustFetch: boolean) =>
  (!mustFetch && (await hasRows(sql`CumulativeAssessment where ${inReport(scope)}`))) || downloadCumulativeData(scope)

/**
 * `storeZippedReport` gets the reply together with the function that turns its content into
 * statements. Its result becomes the answer of the check above.
 */
const downloadYearDetails = async () => storeZippedReport(await invokeAsyncWebService('GetYears'), insertIntoYearIdNames)

/**
 * Replaces the teacher's whole list of years. "Y" becomes "1" and anything else "0", the form that
 * `storedYears` compares with. The class columns stay empty, since the years are not fetched for a
 * section.
 */
function insertIntoYearIdNames(content: Element): Sql[] {
  const years = elementsInAnyCase(content, 'Year').map(year => ({
    YearId: attributeOf(year, 'YearID'),
    UserID: store.get('UserID'),
    YearText: attributeOf(year, 'YearName'),
    IsCurrentYear: attributeOf(year, 'IsCurrentYear') === 'Y' ? '1' : '0',
    ClassSectionID: '',
    ClassName: '',
    SectionName: '',
  }))
  // The delete has to come before the inserts, or it would remove the new rows as well.
  return [sql`delete from CumulativeYear where ${ofTeacher()}`, ...rowsInsertion('CumulativeYear', years)]
}

/**
 * The scope is fixed when the request is made and reaches the statements through the closure, so
 * the rows are filed under the section that was asked for.
 */
async function downloadCumulativeData(scope: ReportScope): Promise<boolean> {
  const reply = await sendGeneralWebServiceRequest(prepareCumulativeReportRequestXml(scope))
  return storeZippedReport(reply, content => insertIntoReportTables(content, scope))
}

const prepareCumulativeReportRequestXml = ({ yearId, classSectionId }: ReportScope) =>
  xml`<CumulativeReports><CumulativeReport userid="${store.get('UserID')}" classSectionId="${classSectionId}" yearid="${yearId}"/></CumulativeReports>`

/**
 * Both deletes are limited to one teacher, year and section, so other stored reports stay. They
 * lead the list because the new rows match the same condition.
 */
function insertIntoReportTables(content: Element, scope: ReportScope): Sql[] {
  // Gives one array of statements for each assessment, over all years in the reply; `flat` below
  // joins them into a single list.
  const assessments = elementsInAnyCase(content, 'Year').flatMap(year => {
    // The year is taken from the reply's element, the section from the request. Every row of the
    // assessment and its students carries these three values.
    const owner = { UserID: store.get('UserID'), YearId: attributeOf(year, 'yearId'), ClassSectionID: scope.classSectionId }
    return elementsInAnyCase(year, 'Assessment').map(assessment => assessmentStatements(assessment, owner))
  })
  return [
    sql`delete from CumulativeAssessment where ${inReport(scope)}`,
    sql`delete from CumulativeStudent where ${inReport(scope)}`,
    ...assessments.flat(),
  ]
}

/**
 * An assessment gets its own row even if it has no students, so it is still offered and marks the
 * report as stored. A reply without assessments leaves no such row, and the next visit fetches
 * again.
 */
function assessmentStatements(assessment: Element, owner: Record<'UserID' | 'YearId' | 'ClassSectionID', string>): Sql[] {
  const [id, type] = [attributeOf(assessment, 'AssessmentId'), attributeOf(assessment, 'AssessmentType')]
  // Some columns differ in name from their attributes: MarksSecured goes to MarksScored,
  // TotalMarks to MaxMarks and Status to ResultStat. The figures are kept as texts.
  const students = elementsInAnyCase(assessment, 'Student').map(student => ({
    ...owner,
    AssessmentId: id,
    StudentId: attributeOf(student, 'StudentId'),
    StudentName: attributeOf(student, 'StudentName'),
    MarksScored: attributeOf(student, 'MarksSecured'),
    MaxMarks: attributeOf(student, 'TotalMarks'),
    Rank: attributeOf(student, 'Rank'),
    ResultStat: attributeOf(student, 'Status'),
    Grade: attributeOf(student, 'Grade'),
    ClassId: attributeOf(student, 'ClassId'),
  }))
  // The same ID is written as AssessmentTypeId here and as AssessmentId with the students, which
  // is what links the two tables when totals are read.
  return [
    ...rowsInsertion('CumulativeAssessment', [{ ...owner, AssessmentTypeId: id, AssessmentName: type, AssessmentType: type }]),
    ...rowsInsertion('CumulativeStudent', students),
  ]
}

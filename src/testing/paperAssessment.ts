import { xml } from '../base/wire/xml'
import { requestLists } from '../flows/assessments/requestLists'
import { setKeys } from './screen'

/** Stores the keys of "Unit Test 1" in a subject of the demo school's class VII. Only that of Science has started in VII-B. */
export async function chooseUnitTest(subject: 'Mathematics' | 'Science'): Promise<void> {
  const list = await requestLists('GetAcademicYears', xml`<GetAcademicYears><GetAcademicYears startDate="" endDate=""/></GetAcademicYears>`)
  const plan = subject === 'Mathematics' ? 1701 : 1702
  setKeys({
    UserID: 501,
    organizationId: 7,
    selectedClassId: 17,
    selectedAcademicYearId: Math.max(...list('Years').map(year => Number(year('id')))),
    selectedSubjectId: `${plan}100`,
    testId: `${plan}801`,
  })
}

/** The text of each student's row, with single blanks. */
export const studentRows = () =>
  [...document.querySelectorAll('.paper-students li')].map(row => row.textContent.replace(/\s+/g, ' ').trim())

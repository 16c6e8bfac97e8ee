/*
 * Drives the cumulative report page in a browser and checks what it shows, stores and asks for.
 * Setup gives user 501 three class sections and one test group adds stored report rows with the
 * network off, while the later tests let the page fetch its data. A test opens the page with
 * chosen store keys, acts through a selector, a button or the menu, and then compares table rows,
 * picked entries, headings or toasts.
 */
import { beforeEach, describe, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { selectRecords } from '../../../database/access'
import { fillTables, setSchoolFaults, toasts } from '../../../testing/device'
import { pick, pickedEntries } from '../../../testing/listPages'
import {
  deletedZips,
  expectOpened,
  headings,
  open,
  pageReady,
  requests,
  resetDevice,
  setKeys,
  tap,
  tapInMenu,
} from '../../../testing/screen'
import { elements } from '../../../testing/testPage'
import '../../../ui/theme/base.css'

const OFFLINE = 'No network connection please try again later'

const textsOf = (selector: string, parent: ParentNode = document) =>
  [...parent.querySelectorAll(selector)].map(element => element.textContent.trim())
/**
 * Takes the header cell along with the data cells, so a row reads name, marks, rank,
 * classification.
 */
const rows = () => [...document.querySelectorAll('tbody tr')].map(row => textsOf('th, td', row))
/**
 * A bar's text comes from its aria-label if it has one and from its content otherwise, giving
 * entries such as "Failed: 1".
 */
const bars = () => [...document.querySelectorAll('.column > :first-child')].map(bar => bar.ariaLabel ?? bar.textContent)

/**
 * The marks are the same for every student, so the order of the rows cannot come from them.
 */
const student = (StudentName: string, Rank: string, ResultStat: string, Grade: string) => ({
  StudentId: `id of ${StudentName}`,
  StudentName,
  Rank,
  ResultStat,
  Grade,
  MarksScored: '2.00',
  MaxMarks: '83.00',
  ClassId: '17',
})

/** A report of VII-A, whose second assessment has no students. */
function reportOf(UserID: string, YearId: string) {
  // 17901 is the ID that the setup gives to VII-A, the section at index 1.
  const owner = { UserID, YearId, ClassSectionID: '17901' }
  // Stored out of name order on purpose of the sorting check: a case-sensitive sort would put
  // "d'Souza" after "Zoya". Arjun's "W" and "Withheld" match no known result or grade.
  const students = [student('Zoya', '1', 'P', 'First Class'), student("d'Souza", '1', 'F', 'Fail'), student('Arjun', '3', 'W', 'Withheld')]
  // FA2 is stored first but sorts after FA1, and only FA1 gets students.
  return {
    CumulativeAssessment: ['FA2', 'FA1'].map(name => ({ ...owner, AssessmentTypeId: name, AssessmentName: name })),
    CumulativeStudent: students.map(each => ({ ...owner, AssessmentId: 'FA1', ...each })),
  }
}

beforeEach(async () => {
  await resetDevice()
  setKeys({ UserID: 501 })
  // `index && 1` leaves 0 for VI-A and gives 1 to the other two, so the selector starts at VII-A.
  await fillTables({
    // The teacher has lost the first section.
    ClassSection: ['VI-A', 'VII-A', 'VII-B'].map((ClassSectionName, index) => ({
      UserID: '501',
      ClassSectionID: `1790${index}`,
      ClassSectionName,
      isUserTaged: index && 1,
    })),
  })
})

describe('with a stored report and no network', () => {
  beforeEach(async () => {
    await setSchoolFaults([{ fault: 'offline' }])
    // The last digit serves as the flag: 2021 becomes the current year with "1", and 2020 gets "0"
    // although it sorts first.
    const CumulativeYear = ['2021', '2020'].map(YearId => ({ UserID: '501', YearId, YearText: YearId, IsCurrentYear: YearId.slice(-1) }))
    await fillTables({ CumulativeYear, ...reportOf('501', '2021') })
  })

  test('lists the students by name with the ranks as sent, and counts only known results and grades', async () => {
    // Neither stored choice exists in the tables, so the page takes the first section and the
    // first assessment. The year has no stored choice and falls to the current one.
    await open('CumulativeReport', { keys: { ClassSectionId: 5, AssessmentSelection: 'gone' } })
    expect(pickedEntries()).toEqual(['2021', 'VII-A', 'FA1'])
    expect(rows()).toEqual([
      ['Arjun', '2.00 / 83.00', '3', 'Withheld'],
      ["d'Souza", '2.00 / 83.00', '1', 'Fail'],
      ['Zoya', '2.00 / 83.00', '1', 'First Class'],
    ])
    // One pass among three students is 1 / 3 * 100, shown unrounded. Arjun's result is in no share
    // but stays in the divisor, so the shares add up to about 67.
    expect(textsOf('.overall-performance :is(p, li)')).toEqual([
      'Total Students: 3',
      'Pass 33.33333333333333',
      'Fail 33.33333333333333',
      'Not Attempted 0',
    ])
    // The columns add up to two of the three students, because "Withheld" has no column.
    expect(bars()).toEqual(['First Class: 1', 'Second Class: 0', 'Third Class: 0', 'Failed: 1', 'NA: 0'])
    expect(toasts()).toEqual([])
  })

  test('on a phone each percentage stays beside its whole label', async () => {
    await page.viewport(412, 915)
    await open('CumulativeReport')
    // An item higher than 30 pixels is taken to have wrapped onto a second line.
    expect(elements('.result-shares li').filter(({ clientHeight }) => clientHeight > 30)).toEqual([])
  })

  test("a name hands the row over to the student's summary", async () => {
    await open('CumulativeReport')
    await tap("d'Souza")
    await expectOpened('CumulativeDetailReport')
    // The total carries the leading space that `openStudent` puts before it.
    expect({ ...localStorage }).toMatchObject({
      YearSelection: '2021',
      ClassSelectionName: 'VII-A',
      AssessmentSelection: 'FA1',
      AssessmentSelectionName: 'FA1',
      studentId: "id of d'Souza",
      StudentName: "d'Souza",
      ClassId: '17',
      StdMarksScored: '2.00',
      StdTotalMarks: ' 83.00',
      StdClass: 'Fail',
      StdRank: '1',
    })
  })

  test('a stored year that is not offered gives the first, whose report is missing', async () => {
    // An unknown stored year leads to the first by ID, 2020, and not to the current year 2021.
    // 2020 has no stored report, so a fetch is tried and fails.
    await open('CumulativeReport', { keys: { YearSelection: 1999 } })
    expect([pickedEntries(), rows(), toasts()]).toEqual([['2020', 'VII-A'], [], [OFFLINE]])
    // The rows of 2021 are stored, so this choice needs no network.
    await pick('Year', '2021')
    expect(rows()).toHaveLength(3)
  })

  test('an assessment without students hides its selector, but is no dead end', async () => {
    await open('CumulativeReport', { keys: { AssessmentSelection: 'FA2' } })
    // FA2 exists and is picked, but its empty list takes the assessment selector away. The heading
    // then comes from the notice.
    expect([pickedEntries(), headings()]).toEqual([
      ['2021', 'VII-A'],
      ['Cumulative Report', 'No results to show'],
    ])
    // The button only brings the selector back; the report changes with the pick after it.
    await tap('Choose another assessment')
    await pick('Assessment', 'FA1')
    expect(rows()).toHaveLength(3)
  })

  test('a failed "Sync" keeps the report', async () => {
    await open('CumulativeReport')
    // "Sync" forces a request even though rows are stored. The deletes are built from the content
    // of a reply, so without one the old rows stay.
    await tapInMenu('Sync')
    await expect.poll(toasts).toContain(OFFLINE)
    await pageReady()
    expect(rows()).toHaveLength(3)
  })
})

// Without years nothing can be chosen, hence no selector. With a broken report the years and
// sections are there, which leaves two selectors but no assessment.
test.each([
  ['offline', 'GetYears', OFFLINE, 0],
  ['brokenZip', 'CumulativeReports.zip', expect.stringMatching(/^Error: /), 2],
] as const)('the fault %s of %s leaves a usable page without a report', async (fault, operation, toast, selectorCount) => {
  await setSchoolFaults([{ fault, operation }])
  await open('CumulativeReport')
  expect(toasts()).toEqual([toast])
  expect(pickedEntries()).toHaveLength(selectorCount)
  expect(headings()).toContain('This list could not be loaded')
})

test('fetches each report once, and after "Sync" at every choice', async () => {
  const fetchCount = () => requests('CumulativeReports').length
  await open('CumulativeReport')
  // The fetched report has at least one student in every classification.
  expect(bars().filter(bar => bar.endsWith(': 0'))).toEqual([])
  expect(rows().flatMap(([name, , rank]) => (rank === '1' ? [name] : []))).toEqual(['Ananya Iyer', 'प्रिया शर्मा'])
  await pick('Class', 'VII-B')
  expect(rows()).toHaveLength(60)
  // VII-A is stored by now, so the count stays at one request for each of the two sections.
  await pick('Class', 'VII-A')
  expect(fetchCount()).toBe(2)

  // The sync flag stays set on the page, so VII-B is requested again below although its rows are
  // stored.
  await tapInMenu('Sync')
  await expect.poll(fetchCount).toBe(3)
  await pageReady()
  await pick('Class', 'VII-B')
  expect(fetchCount()).toBe(4)
  expect(deletedZips()).toEqual([])
})

test("a fetch replaces the teacher's own rows, and neither heeds nor deletes those of a colleague", async () => {
  await open('CumulativeReport')
  // The year is read before the reset, so that the colleague's rows can be filed under the very
  // year that the page will fetch.
  const yearId = store.get('YearSelection')
  await resetDevice()
  await fillTables({
    ClassSection: [{ UserID: '501', ClassSectionID: '17901', ClassSectionName: 'VII-A', isUserTaged: 1 }],
    ...reportOf('502', yearId),
  })
  // Zoya's row is left for user 501 without an assessment row. The stored check looks at
  // assessments, so the page still fetches, and it has to delete this leftover.
  const [left] = reportOf('501', yearId).CumulativeStudent
  await open('CumulativeReport', {
    keys: { UserID: 501 },
    tables: { CumulativeYear: [{ UserID: '502', YearId: '1999' }], CumulativeStudent: [{ ...left }] },
  })
  expect(rows()).toHaveLength(8)
  // One query looks into all three tables. A surviving leftover would add 501 through Zoya's name,
  // and a deleted colleague's row would leave fewer than three owners.
  const owners = await selectRecords(sql`
    select UserID from CumulativeYear where YearId = '1999'
    union all select distinct UserID from CumulativeAssessment where AssessmentTypeId = 'FA1'
    union all select UserID from CumulativeStudent where StudentName = 'Zoya'`)
  expect(owners).toEqual(Array(3).fill({ UserID: '502' }))
})

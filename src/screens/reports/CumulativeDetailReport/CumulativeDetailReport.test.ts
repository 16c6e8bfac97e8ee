/*
 * Checks the summary of one student's assessment: the figures drawn from stored rows, the single
 * request that fills a whole year, and what remains when a fetch fails. Stored rows are given
 * where no request should go out, and left out or put under another teacher where one should.
 * Requests are watched at `fetch`, so that their number and body can be compared.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { sql } from '../../../base/sql/sql'
import { attributeOf, elementsOf } from '../../../base/wire/xml'
import { selectRecords } from '../../../database/access'
import { setSchoolFaults, toasts } from '../../../testing/device'
import { deletedZips, headings, open, pageReady, resetDevice, setKeys, tapInMenu } from '../../../testing/screen'
import { textsOf } from '../../../testing/testPage'
import { invokeAsyncWebService } from '../../../webservice/transport'
import { readZipOf } from '../../../webservice/zip'

/**
 * The spy has no reply of its own, so calls still reach the `fetch` beneath it.
 */
const fetchSpy = vi.spyOn(window, 'fetch')
const summaryRequests = () => fetchSpy.mock.calls.flatMap(([, init]) => (String(init?.body).includes('SummaryReport') ? [init] : []))

const shares = () => textsOf('.subject-shares strong')
const subjects = () => textsOf('.subject-shares h3')

/** The school's last academic year. Its assessments are numbered after it. */
let yearId: string

/**
 * Reads `yearId` when called, so it can be used inside a test but not while the file loads.
 * Another `UserID` makes the row a colleague's.
 */
const marks = (SubjectName: string, MarksScored: string, UserID = '501') => ({
  UserID,
  StudentId: '1790105',
  YearID: yearId,
  AssessmentId: `${yearId}1`,
  SubjectID: SubjectName,
  SubjectName,
  MarksScored,
})

beforeEach(async () => {
  await resetDevice()
  // The year is asked of the service, so the tests hold whatever id it gives.
  const years = elementsOf(await readZipOf(await invokeAsyncWebService('GetYears')), 'Year')
  // `join` turns the one year left by the filter into a string. A second past year would give two
  // ids with a comma between them.
  yearId = years
    .filter(year => attributeOf(year, 'IsCurrentYear') !== 'Y')
    .map(year => attributeOf(year, 'YearID'))
    .join()
  // The total begins with a space, as the page expects it: the score line adds none of its own
  // before the total.
  setKeys({
    UserID: 501,
    studentId: 1790105,
    ClassId: 17,
    YearSelection: yearId,
    AssessmentSelection: `${yearId}1`,
    StdTotalMarks: ' 83.00',
  })
})

test("shows the handed-over result, and each stored subject's share of the whole assessment", async () => {
  await open('CumulativeDetailReport', {
    tables: { AssessmentSubjectData: [marks('art', '41.5'), marks('Science', '20'), marks('Hindi', '0')] },
    keys: {
      StudentName: 'kabir khan',
      ClassSelectionName: 'VII-A',
      AssessmentSelectionName: 'FA1',
      StdMarksScored: '61.50',
      StdClass: 'First Class',
      StdRank: 2,
    },
  })
  expect(textsOf('.student-result :is(h2, p, dd), .subjects-heading p')).toEqual([
    'kabir khan',
    'VII-A',
    'FA1',
    '61.50 / 83.00',
    'First Class',
    '2',
    'Total Subjects: 3',
    'Marks scored, as a percentage of the whole assessment',
  ])
  // Capitals sort before small letters in the database, so 'art' comes after 'Science'.
  expect(subjects()).toEqual(['Hindi', 'Science', 'art'])
  // Of a total of 83, the marks 0, 20 and 41.5 make 0, 24.1 and 50 percent.
  expect(shares()).toEqual(['0', '24.1', '50'])
  expect(textsOf('[aria-label=Science] .chart-tooltip')).toEqual(['MarksScored: 20', 'MarksDeducted: 63'])
  expect(summaryRequests()).toEqual([])
})

// 2.01 of 200 is 1.005 percent, which has to round up to 1.01. A total that is zero, blank or no
// number allows no share, so the chart has no segments.
test.each([
  [' 200', '1.01', 2],
  [' 0.00', '--', 0],
  [' ', '--', 0],
  [' n/a', '--', 0],
])('2.01 of "%s" is shown as %s', async (StdTotalMarks, share, segmentCount) => {
  await open('CumulativeDetailReport', { tables: { AssessmentSubjectData: [marks('Art', '2.01')] }, keys: { StdTotalMarks } })
  expect(shares()).toEqual([share])
  expect(document.querySelectorAll('.chart-segment')).toHaveLength(segmentCount)
})

test("one request stores the whole year, beside a colleague's rows", async () => {
  // The only stored row is a colleague's, so for this teacher nothing is stored and the page has
  // to fetch.
  await open('CumulativeDetailReport', { tables: { AssessmentSubjectData: [marks('Art', '5', '502')] } })
  expect(subjects()).toContain('Mathematics')
  expect(shares()[subjects().indexOf('Science')]).toBe('0')
  // An array must also agree in length here, so a second request would fail the test.
  expect(summaryRequests()).toMatchObject([
    {
      headers: { 'Content-Type': 'text/xml; charset=utf-8', SOAPAction: expect.stringMatching(/\/GetStudentSummaryReport$/) },
      body: expect.stringContaining(
        `<tem:StudentSummaryReportRequest><tem:XmlInputText><![CDATA[<XmlData><SummaryReport><StudentDetail UserId="1790105" ClassId="17" YearId="${yearId}"/></SummaryReport></XmlData>]]>`,
      ),
    },
  ])
  expect(deletedZips()).toEqual([])
  // The colleague's row survives because the deletion before the insert is limited to the
  // signed-in teacher.
  expect(await selectRecords(sql`select UserID from AssessmentSubjectData where SubjectName = 'Art'`)).toEqual([{ UserID: '502' }])
  expect(await selectRecords(sql`select YearID, GoodAt > '' and LowestPercenntile > '' as isFilled from AssessmentYear`)).toEqual([
    { YearID: yearId, isFilled: 1 },
  ])
  // The reply held four assessments, although the page had asked for the sake of one.
  expect(await selectRecords(sql`select group_concat(AssessmentName order by AssessmentID) as names from AssessmentData`)).toEqual([
    { names: 'FA1,FA2,SA1,SA2' },
  ])

  // Another assessment of the same year is already stored, so the number of requests stays at one.
  await open('CumulativeDetailReport', { keys: { AssessmentSelection: `${yearId}4` } })
  expect(subjects()).toContain('Mathematics')
  expect(summaryRequests()).toHaveLength(1)
})

test('"Sync" replaces the stored subjects, but only once the reply was read', async () => {
  await open('CumulativeDetailReport', { tables: { AssessmentSubjectData: [marks('Art', '5')] } })
  // The fault hits the zip once: the first "Sync" fails on reading it and must leave 'Art' in
  // place, while the second goes through.
  await setSchoolFaults([{ fault: 'brokenZip', once: true, operation: 'SummaryReport.zip' }])
  await tapInMenu('Sync')
  await expect.poll(toasts).toEqual([expect.stringMatching(/^Error: /)])
  await pageReady()
  expect(subjects()).toEqual(['Art'])
  await tapInMenu('Sync')
  await expect.poll(subjects).toContain('Science')
  await pageReady()
  expect(subjects()).not.toContain('Art')
})

test('without a network and stored rows it says that they could not be loaded', async () => {
  await setSchoolFaults([{ fault: 'offline' }])
  await open('CumulativeDetailReport', { keys: { StudentName: 'kabir khan' } })
  expect(toasts()).toEqual(['No network connection please try again later'])
  // The name is known, but the result card is left out when the subjects could not be loaded.
  expect(headings()).toEqual(['Cumulative Report', 'This list could not be loaded'])
})

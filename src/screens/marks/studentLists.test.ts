/*
 * Opens the pages that list students, and the reports about them, in a browser and compares the
 * text on the screen with what the tables hold. The earlier tests put fixed rows into the tables
 * through `openTest`; several later ones fetch schedules from the test school, change something
 * there and watch the open page follow. `rows`, `states` and `summary` turn the document into
 * strings, so one comparison covers a whole list. Page handlers are called directly where a test
 * needs the end of an upload or a synchronisation.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import type { Wanted } from '../../base/marks/reportRequests'
import type { PageName } from '../../base/pages'
import type { Row } from '../../base/schema/schema'
import { sql } from '../../base/sql/sql'
import { updateRecordToTable } from '../../database/access'
import { fetchSchedules } from '../../flows/reports/fetchSchedules'
import { pageHandlers } from '../../frame/lifecycle/page'
import { changeAtSchool, fillTables, goOffline, toasts } from '../../testing/device'
import { holdNext } from '../../testing/marks'
import { alerts, button, expectOpened, headings, open, openedPages, resetDevice, setKeys, tap } from '../../testing/screen'
import { textsOf } from '../../testing/testPage'
import '../../ui/theme/base.css'

beforeEach(resetDevice)

/**
 * Serves as the end of the test and as the default time of submission, so an attempt is by default
 * handed in at the last moment that is not late. `AFTER_END` is one second later, and late.
 */
const END = '2024/05/06 13:20:00'
const AFTER_END = '2024/05/06 13:20:01'

type Attempt = Partial<Row<'TestReportUserDetails'>>

/**
 * By default a submitted and passed attempt with 7.5 of 10 marks. The student's id is made from
 * the name, so two attempts with one name belong to the same student. `more` comes last and
 * overrides any default.
 */
const attempt = (UserFullName: string, ScheduleUserID: string, more: Attempt = {}): Attempt => ({
  UserID: '501',
  TestId: '9',
  ScheduleID: '9',
  StudentID: `id of ${UserFullName}`,
  UserFullName,
  ScheduleUserID,
  status: 2,
  SubmittedDate: END,
  MarksSecured: '7.5',
  TotMarks: '10',
  ResultStat: 'P',
  ...more,
})
/**
 * The stored '0.00' must not show as a mark: the lists are expected to write '--' for an attempt
 * that was not submitted.
 */
const unfinished = { status: 1, SubmittedDate: ' ', MarksSecured: '0.00', ResultStat: 'NA' }

/**
 * Each row has its own trap: an encoded apostrophe, a late submission without marks, a name in
 * lower case and a name with markup. The last row belongs to another user, 502, so neither it nor
 * its 10 marks may appear for user 501.
 */
const students = [
  attempt('D&#39;Souza', '91', { Remarks: 'It&#39;s good', AssetId: '70', TopicId: '17' }),
  attempt('Bela', '92', { SubmittedDate: AFTER_END, MarksSecured: '', ResultStat: 'F' }),
  attempt('anil', '93', unfinished),
  attempt('<b>Eva</b>', '94', { ...unfinished, status: 0 }),
  attempt('Bela', '92', { UserID: '502', MarksSecured: '10' }),
]

/** The name and sub-type in the keys are those of an earlier test. */
const openTest = (name: PageName, attempts: Attempt[], test: Partial<Row<'Test'>> = {}, keys = {}) =>
  open(name, {
    tables: {
      Test: [{ UserID: '501', TestId: '9', TestName: 'Ravi&#39;s test', EndDate: END, isEssayType: 'True', ...test }],
      TestReportUserDetails: attempts,
    },
    keys: { UserID: 501, TestId: 9, TestName: 'Earlier', AssetSubTypeName: 'RevisionTest', testAction: 'report', ...keys },
  })

const textOf = (element: Element) => element.textContent.replace(/\s+/g, ' ').trim()
/**
 * Cells without text, such as one with only a picture, drop out. An index into a split row
 * therefore counts the filled cells, not the columns.
 */
const rows = () => [...document.querySelectorAll('tbody tr')].map(row => [...row.children].map(textOf).filter(Boolean).join(' | '))
/**
 * One string per table row, in the same order as `rows`, so the two can be paired by index.
 */
const states = () =>
  [...document.querySelectorAll('tbody tr')].map(row => [...row.querySelectorAll('[role=img]')].map(mark => mark.ariaLabel).join(', '))
const summary = () => [...document.querySelectorAll('.student-summary li')].map(textOf)

test('lists the students of a test once each, by name, with state and marks', async () => {
  await openTest('ManageTestScheduleUser', students)
  expect(headings()).toEqual(["Ravi's test"])
  // Five stored rows give four lines. The order ignores case, with 'anil' before 'Bela', and the
  // markup in a name is shown as plain characters.
  expect(rows()).toEqual([
    '<b>Eva</b> | -- | --/10 | Evaluate',
    'anil | -- | --/10 | Evaluate',
    'Bela | 6 May 2024, 01:20 PM | --/10 | Evaluate',
    "D'Souza | 6 May 2024, 01:20 PM | 7.50/10 | Evaluate",
  ])
  // Both dates read 01:20 PM, since the list shows no seconds. Only Bela, one second after the
  // end, is late.
  expect(states()).toEqual(['Not submitted', 'Not submitted', 'Submitted, Late submission', 'Submitted'])
  await expect.element(button('Evaluate: anil')).toBeDisabled()
  await tap('Legend')
  await expect.element(page.getByRole('dialog')).toHaveTextContent('Late submission')
})

test('opens the review with the keys of the attempt', async () => {
  // A test that is not of the essay type has 'Review' on its buttons instead of 'Evaluate'.
  await openTest('ManageTestScheduleUser', students, { isEssayType: 'False' })
  await tap("Review: D'Souza")
  await expectOpened('Review')
  // Name and remarks are handed on in their stored encoding, not as the page shows them. The
  // sub-type that the earlier test left in the keys must be gone.
  expect({ ...localStorage }).toMatchObject({
    ScheduleUserId: '91',
    ScheduleId: '9',
    AssetIdForRev: '70',
    TopicIdForRev: '17',
    RemarksForRev: 'It&#39;s good',
    StudFullNameForRev: 'D&#39;Souza',
    AssetSubTypeName: '',
  })
})

test('offline, only a downloaded attempt opens', async () => {
  const answer = { QuestionID: 1, ViewType: 'Review' }
  // Both attempts have a stored answer. They differ in `mode`, and only 'downloaded' lets an
  // attempt open without a network.
  await fillTables({
    AssessmentTrackSubmitted: [
      { ...answer, ScheduleUserID: 91, mode: 'downloaded' },
      { ...answer, ScheduleUserID: 92, mode: 'online' },
    ],
  })
  await openTest('ManageTestScheduleUser', students)
  goOffline()
  await tap('Evaluate: Bela')
  // Waiting for the toast first makes the next check meaningful: by then the tap has been dealt
  // with, and no page has opened.
  await expect.poll(toasts).toEqual(['No network connection please try again later'])
  expect(openedPages()).toEqual([])
  await tap("Evaluate: D'Souza")
  await expectOpened('Review')
})

test('a test on paper has no buttons', async () => {
  await openTest('ManageTestScheduleUser', students, { assetSubTypeName: 'Pen and Paper' })
  expect(document.querySelectorAll('tbody button')).toHaveLength(0)
  expect(localStorage.AssetSubTypeName).toBe('PenAndPaper')
})

/**
 * Asha's attempts are stored out of order, and two of them tie with '9' and '9.00'. Her latest,
 * number 11, is unfinished and must not count. Bela has a submitted attempt with 0 marks, which
 * must be preferred to the unfinished one.
 */
const practice = [
  attempt('Asha', '8', { submissionNumber: 2, MarksSecured: '9' }),
  attempt('Asha', '10', { submissionNumber: 10, MarksSecured: '9.00' }),
  attempt('Asha', '7', { submissionNumber: 1, MarksSecured: '6' }),
  attempt('Asha', '11', { ...unfinished, submissionNumber: 11 }),
  attempt('Bela', '20', unfinished),
  attempt('Bela', '21', { MarksSecured: '0', ResultStat: 'F' }),
]

test('a practice test shows the best submitted attempt of each student, and leads to the attempts', async () => {
  await openTest('ManageTestScheduleUser', practice, { assetSubTypeName: 'RevisionTest' })
  expect(rows()).toEqual(['Asha | 6 May 2024, 01:20 PM | 9.00/10', 'Bela | 6 May 2024, 01:20 PM | 0.00/10'])
  await tap('Attempts: Asha')
  await expectOpened('PractiseTestAttemptsDetailPage')
  // Of the two attempts with 9 marks the later one is taken: submission 10, whose `ScheduleUserID`
  // is also '10'.
  expect({ ...localStorage }).toMatchObject({ StudentIDForRev: 'id of Asha', ScheduleUserId: '10' })
})

test('a student whose next attempt is better stays in her place', async () => {
  await openTest('ManageTestScheduleUser', practice, { assetSubTypeName: 'RevisionTest' })
  // Attempt 7 rises from 6 to 10 marks, so another attempt now stands for Asha. The handler below
  // makes the page draw the change.
  await updateRecordToTable('TestReportUserDetails', sql`MarksSecured = '10'`, sql`ScheduleUserID = '7'`)
  await pageHandlers().reviewUploadEnded?.()
  expect(rows()).toEqual(['Asha | 6 May 2024, 01:20 PM | 10.00/10', 'Bela | 6 May 2024, 01:20 PM | 0.00/10'])
})

test('lists the submitted attempts in their order', async () => {
  await openTest('PractiseTestAttemptsDetailPage', practice, { assetSubTypeName: 'RevisionTest' }, { StudentIDForRev: 'id of Asha' })
  // Only the first two cells are compared, the number and the marks. Submission 10 after 2 proves
  // a numeric order, and the unfinished submission 11 is missing.
  expect(rows().map(row => row.split(' | ', 2).join(': '))).toEqual(['1: 6.00 / 10', '2: 9.00 / 10', '10: 9.00 / 10'])
  await tap('Evaluate: 2')
  await expectOpened('Review')
  expect(localStorage.ScheduleUserId).toBe('8')
})

// Percentages are of all students, not of those who submitted. In the first case five students
// have one pass, one fail and three without a result: 20, 20 and 60. In the fourth, Bela's marks
// still wait, so her pass counts as NA and the split is 50, 0, 50. In the last only remarks wait,
// so the pass counts.
test.each([
  [
    [...students, attempt('Dev', '95', { ResultStat: 'NA' })],
    '',
    ['Submissions 3', 'Yet to Submit 2', 'Total Students 5', 'Pass (in %) 20.00', 'Fail (in %) 20.00', 'NA (in %) 60.00'],
  ],
  [students, '', ['Submissions 2', 'Yet to Submit 2', 'Total Students 4', 'Pass (in %) 25.00', 'Fail (in %) 25.00', 'NA (in %) 50.00']],
  [
    practice,
    'RevisionTest',
    ['Submissions 2', 'Yet to Submit 0', 'Total Students 2', 'Pass (in %) 50.00', 'Fail (in %) 50.00', 'NA (in %) 0.00'],
  ],
  [
    [attempt('Asha', '91'), attempt('Bela', '92', { UploadedStatus: '0' })],
    '',
    ['Submissions 2', 'Yet to Submit 0', 'Total Students 2', 'Pass (in %) 50.00', 'Fail (in %) 0.00', 'NA (in %) 50.00'],
  ],
  [
    [attempt('Asha', '91', { UploadedStatus: '0', RemarksWaiting: 1 })],
    '',
    ['Submissions 1', 'Yet to Submit 0', 'Total Students 1', 'Pass (in %) 100.00', 'Fail (in %) 0.00', 'NA (in %) 0.00'],
  ],
])('report %# counts each student once, and no result while marks wait', async (attempts, assetSubTypeName, figures) => {
  await openTest('TestDetailReport', attempts, { assetSubTypeName })
  expect(summary()).toEqual(figures)
})

// The two pages place the notice differently: the list adds it to the marks, while the report
// shows it where the result would be.
test.each([
  ['ManageTestScheduleUser', '7.50/10 Not sent yet | Evaluate', '7.50/10 | Evaluate'],
  ['TestDetailReport', '7.50/10 | Not sent yet', '7.50/10 | PASS'],
] as const)('%s tells of waiting marks until they are uploaded', async (name, waiting, uploaded) => {
  await openTest(name, [attempt('Asha', '91', { UploadedStatus: '0' })])
  expect(rows()[0]).toContain(waiting)
  await expect.element(button(/1 evaluation not sent yet/)).toBeVisible()
  // `toJSON` gives a plain object, which can be compared by its values. The notice above the list
  // goes away after the upload, and the row must not move when it does.
  const placeOfStudent = () => document.querySelector('tbody tr')?.getBoundingClientRect().toJSON()
  const place = placeOfStudent()
  await updateRecordToTable('TestReportUserDetails', sql`UploadedStatus = '1'`, sql`true`)
  await pageHandlers().reviewUploadEnded?.()
  expect(rows()[0]).toContain(uploaded)
  expect([button(/not sent yet/).elements(), placeOfStudent()]).toEqual([[], place])
})

// The stored total is 7.5, while the answers add up to 2.5 + 2 = 4.5. The sum is shown unless the
// copy is marked as behind, in which case the stored total stays. Bela has nothing waiting and
// keeps 7.50 in both cases.
test.each([
  ['adds up the marks as they are now', undefined, '4.50/10 Not sent yet'],
  ["keeps the school's total while those of an old copy wait", { IsBehind: 1 }, '7.50/10 Not sent yet'],
])('a list of students %s', async (_, copy, marks) => {
  const answer = { ScheduleUserID: 91, ViewType: 'Review', mode: 'online' }
  await fillTables({
    AssessmentTrackSubmitted: [
      { ...answer, QuestionID: 1, Marks: '2.5' },
      { ...answer, QuestionID: 2, Marks: '2', IsEvaluated: 1 },
    ],
    ReviewCopyState: copy ? [{ ScheduleUserID: '91', ...copy }] : [],
  })
  await openTest('ManageTestScheduleUser', [attempt('Asha', '91', { UploadedStatus: '0' }), attempt('Bela', '92')])
  expect(rows().map(row => row.split(' | ')[2])).toEqual([marks, '7.50/10'])
})

// The last column is the page that 'Back' must open. The attempts page goes to its own fixed page,
// although `previousPageName` says 'notification'.
test.each([
  ['TestDetailReport', 'No test review details found', 'notification'],
  ['PractiseTestAttemptsDetailPage', 'No test review details found', 'ManageTestScheduleUser'],
  ['ManageLearningResourceScheduleUser', 'No learning resource review details found', 'notification'],
] as const)('%s without students says so, and leads back', async (name, text, back) => {
  await openTest(name, [], {}, { previousPageName: 'notification' })
  expect(headings()).toContain(text)
  expect(summary()).toEqual([])
  await tap('Back')
  await expectOpened(back)
})

test('of a resource whose time is over, only a reading after the end is late', async () => {
  // Not typed as a row: `status` is an INTEGER column that holds a text here.
  const reader = (UserFullName: string, status: string, SubmittedDate: string): object => ({
    UserID: '501',
    ScheduleID: '5',
    StudentID: UserFullName,
    UserFullName,
    SubmittedDate,
    status,
  })
  await open('ManageLearningResourceScheduleUser', {
    keys: { UserID: 501, LearningResourceId: 5 },
    tables: {
      LessonResourceAssigned: [{ UserID: '501', ScheduleDetailID: '5', StartDate: ' ', EndDate: END }],
      LessonResourceReportUserDetails: [
        reader('Bela', 'Read', AFTER_END),
        reader('asha', 'Read', END),
        reader('Chand', 'Unread', AFTER_END),
      ],
    },
  })
  expect(rows()[0]).toBe('asha | -- | 6 May 2024, 01:20 PM')
  // Chand's date is after the end too, but an unread resource is never marked late.
  expect(states()).toEqual(['Read', 'Read, Late submission', 'Unread'])
})

test.each([
  ['ManageTestScheduleUser', 'test', { TestId: 8102 }, 810208],
  ['TestDetailReport', 'test', { TestId: 8102 }, 810208],
  ['ManageLabActScheduleUser', 'labActivity', { LabActivityId: 8401 }, 840108],
] as const)('%s shows after a synchronisation who has handed in since', async (name, kind, keys, scheduleUserId) => {
  // The first fetch stores the students as they are before the hand-in, so that the tables are out
  // of date when the synchronisation handler runs.
  setKeys({ UserID: 501, testAction: 'evaluate', ...keys })
  await fetchSchedules({ classSectionId: '17901', subjectId: '1701100' }, { extent: 'all', kind })
  await open(name)
  const student = () => rows().find(row => row.startsWith('Vikram Shetty'))
  expect(student()).toContain('Shetty | -- |')
  await changeAtSchool('handIn', { scheduleUserId })
  await pageHandlers().syncCompleted?.()
  expect(student()).not.toContain('Shetty | -- |')
})

const MATHEMATICS = { classSectionId: '17901', subjectId: '1701100' }
/**
 * Joins the state marks with the text, because a hand-in may show in either. Without a row of that
 * name the result is undefined.
 */
const rowWithState = (name: string) => rows().flatMap((row, index) => (row.startsWith(name) ? `${states()[index]} ${row}` : []))[0]

test.each<[PageName, Wanted, object, number]>([
  ['ManageTestScheduleUser', { extent: 'all', kind: 'test' }, { TestId: 8102 }, 810208],
  ['TestDetailReport', { extent: 'all', kind: 'test' }, { TestId: 8102 }, 810208],
  ['ManageAssignScheduleUser', { extent: 'all', kind: 'assignment' }, { AssignmentId: 8202 }, 820208],
  ['AssignmentDetailReport', { extent: 'all', kind: 'assignment' }, { AssignmentId: 8202 }, 820208],
  ['ManageLabActScheduleUser', { extent: 'all', kind: 'labActivity' }, { LabActivityId: 8401 }, 840108],
  ['LabActivityDetailReport', { extent: 'all', kind: 'labActivity' }, { LabActivityId: 8401 }, 840108],
  ['LessonDetailReport', { extent: 'all', kind: 'lesson' }, { LessonId: 8602 }, 860208],
  ['ManageLearningResourceScheduleUser', { extent: 'pending', withResources: true }, { LearningResourceId: 8702 }, 870208],
  // A notification may lead to a resource whose period is over.
  ['ManageLearningResourceScheduleUser', { extent: 'one', kind: 'resource', scheduleId: '8701' }, { LearningResourceId: 8701 }, 870108],
])('%s shows the stored students at once, and then who has handed in since', async (name, wanted, keys, scheduleUserId) => {
  setKeys({ UserID: 501, testAction: 'report', ...keys })
  await fetchSchedules(MATHEMATICS, wanted)
  // The hand-in follows the fetch, so the tables still hold the old state when the page opens.
  await changeAtSchool('handIn', { scheduleUserId })
  // The first letter is left out so that the text matches `classSectionId` and `ClassSectionId`
  // alike. The hold must be in place before the page opens, or its request could slip through.
  const report = holdNext('request', 'lassSectionId="17901"')
  await open(name)
  // Read while the request is held, so this row can only come from the tables.
  const stored = rowWithState('Vikram Shetty')
  expect(stored).toBeDefined()
  report.release()
  // A row that is missing for a moment counts as unchanged, so the wait goes on until a different
  // row is there.
  await expect.poll(() => rowWithState('Vikram Shetty') ?? stored).not.toBe(stored)
})

test('a student who is added while the list shows comes last, so that no other row moves', async () => {
  // Place 2 stands for student id 1790102.
  const schedule = (...places: number[]) =>
    changeAtSchool('scheduleStudents', { scheduleId: 8102, studentIds: places.map(place => String(1790100 + place)) })
  setKeys({ UserID: 501, TestId: 8102 })
  await schedule(2, 5)
  await fetchSchedules(MATHEMATICS, { extent: 'all', kind: 'test' })
  // The tables know students 2 and 5 by now; student 1 is known only to the school until the page
  // has asked it.
  await schedule(1, 2, 5)
  await open('ManageTestScheduleUser')
  const names = () => textsOf('tbody .name')
  await expect.poll(names).toEqual(['kabir khan', "Rohan D'Souza", 'Ananya Iyer'])
  // Opening again sorts the list afresh by name, so the added student moves from the last place to
  // the first.
  await open('ManageTestScheduleUser')
  expect(names()).toEqual(['Ananya Iyer', 'kabir khan', "Rohan D'Souza"])
})

test('a failed synchronisation is toasted and leaves the list', async () => {
  await openTest('ManageTestScheduleUser', students)
  await pageHandlers().syncFailed?.()
  // The failure must come as a toast and not as an alert, which the teacher would have to close.
  expect([toasts(), alerts()]).toEqual([['Sync failed please try again later'], []])
  expect(rows()).toHaveLength(4)
})

/*
 * Checks which schedules of a course are listed and counted, what their cards say, and what a
 * download from the school adds or removes. Each test fills the device's tables, then goes through
 * the same functions as the pages: `listSchedules` reads the rows, `plotUnderEvaluateSchedule`
 * turns them into cards, and `downloadTestAssignLabReport` replaces them. The results depend on
 * the signed-in teacher and on the server clock, so both are set before each test.
 */
import { render } from 'lit-html'
import { beforeEach, expect, test } from 'vitest'
import { formatDate } from '../../base/time/dates'
import { SetServerTime } from '../../plugin/time'
import { fillTables, goOffline } from '../../testing/device'
import { expectOpened, resetDevice, setKeys, tap } from '../../testing/screen'
import { workCardList } from '../../ui/assignedWork/workCard'
import { downloadTestAssignLabReport } from './pendingSchedules'
import { plotUnderEvaluateSchedule } from './scheduleCards'
import { listSchedules, loadScheduleCounts } from './scheduleLists'
import type { WorkType } from './workTypes'

beforeEach(async () => {
  await resetDevice()
  setKeys({ UserID: 501 })
  // The ten-day limit counts from this clock, so the fixed dates below keep their meaning on
  // whatever day the tests run.
  await SetServerTime(Date.parse('2024-05-10T14:03:00+05:30'))
})

const course = { classSectionId: '17901', subjectId: '1701100' }
/**
 * A schedule of 8 students that matches the teacher and `course`. The tests override single
 * fields, so that each row differs just in what is being checked. The end date is a blank, not an
 * empty text.
 */
const pending = {
  UserID: '501',
  ClassSectionID: '17901',
  subjectid: '1701100',
  status: 'Pending',
  StartDate: '2024/05/06 00:05:00',
  EndDate: ' ',
  TotNoStuds: '8',
}
const submitted = { ...pending, SubmittedNoStuds: '1' }
/**
 * Fields of a row come last and win over the common ones, so a row can belong to another teacher
 * or another schedule.
 */
const students = <Row>(common: Row, rows: object[]) =>
  rows.map((row, index) => ({ UserID: '501', StudentID: `${index}`, ...common, ...row }))

/**
 * Keeps the order of the list, so the expectations on it check the sorting too.
 */
const ids = async (type: WorkType) => (await listSchedules(type, course)).map(({ id }) => id)

/**
 * The cards are placed in the document because `tap` has to find their buttons there afterwards.
 * Runs of white space from the templates become single blanks, so that the texts can be compared.
 */
async function cardText(type: WorkType, on: 'AssignedDataDetails' | 'Dashboard' = 'Dashboard') {
  const cards = (await listSchedules(type, course)).map(schedule => plotUnderEvaluateSchedule(schedule, on))
  const place = document.body.appendChild(document.createElement('div'))
  render(workCardList(cards), place)
  return place.textContent.replace(/\s+/g, ' ').trim()
}

test('counts and homework keep to the last ten days; the test list does not', async () => {
  // The outer two lie just beyond the limits: the first second of 30 April is too old, and 11 May
  // has not begun. Homework `1` and `2` remain.
  const starts = ['2024/04/30 00:00:00', '2024/04/30 00:00:01', '2024/05/10 23:59:59', '2024/05/11 00:00:00']
  await fillTables({
    Assignment: starts.map((StartDate, index) => ({ ...pending, AssignmentId: `${index}`, StartDate })),
    Test: [
      { ...pending, TestId: 'old', StartDate: '2024/04/01 10:00:00' },
      { ...pending, TestId: 'new', assetSubTypeName: null },
      { ...pending, TestId: 'paper', assetSubTypeName: 'Pen and Paper' },
      { ...pending, TestId: 'completed', status: 'Completed' },
      { ...pending, TestId: 'of a colleague', UserID: '502' },
      { ...pending, TestId: 'of another subject', subjectid: '1702100' },
    ],
  })
  // The two tests are `new` and `paper`: `old` is outside the ten days, and the last three differ
  // in status, teacher or subject. Pen-and-paper tests share this count, although they have their
  // own list.
  expect(await loadScheduleCounts(course)).toEqual({ Test: 2, Assignment: 2, Labactivity: 0, OfflineActivity: 0 })
  // The later start comes first, and a missing sub-type counts as an ordinary test.
  expect([await ids('Assignment'), await ids('Test'), await ids('PenAndPaper')]).toEqual([['2', '1'], ['new', 'old'], ['paper']])
})

const downloaded = (scheduleid: number) => ({ scheduleid, viewtype: 'review', mode: 'offline' })

test('older homework stays listed and counted while its work is on the device or its marks wait', async () => {
  const old = { ...pending, StartDate: '2024/04/01 10:00:00' }
  // Homework `1` is downloaded and `2` has marks not yet uploaded, while `3` was just viewed
  // online and drops out. Test `4` is found by way of its student: the stored answer names
  // `ScheduleUserID` 41, which the report row links to the test.
  await fillTables({
    Assignment: ['1', '2', '3'].map(AssignmentId => ({ ...old, AssignmentId })),
    AssignmentPreview_metadata: [downloaded(1), { ...downloaded(3), mode: 'online' }],
    AssignmentReportUserDetails: students({ AssignmentId: '2' }, [{ ScheduleUserID: 21, UploadedStatus: '0' }]),
    Test: [{ ...old, TestId: '4' }],
    TestReportUserDetails: students({ TestId: '4' }, [{ ScheduleUserID: '41' }]),
    AssessmentTrackSubmitted: [{ QuestionID: 1, ScheduleUserID: 41, ViewType: 'Review', mode: 'downloaded' }],
  })
  expect(await ids('Assignment')).toEqual(['1', '2'])
  expect(await loadScheduleCounts(course)).toMatchObject({ Test: 1, Assignment: 2 })
})

const observation = { OfflineActivity: [{ ...submitted, OfflineActivityId: '1' }] }
/**
 * Makes one observation of 8 students with a row for each given mark. An empty text stands for a
 * student without a mark.
 */
const observed = (...marks: string[]) => ({
  ...observation,
  OfflineActivityReportUserDetails: students(
    { OfflineActivityId: '1' },
    marks.map(MarksSecured => ({ MarksSecured })),
  ),
})

// One submission of 8 is 12.5%, shown as 13%, and a test without students shows 0% instead of
// dividing by zero. The homework counts one evaluated student, since the others have status 2 or
// belong to another teacher. The remaining figure comes from the total of the schedule, not from
// the stored rows: five marks with two evaluated leave 8 - 2 = 6.
test.each<[WorkType, Parameters<typeof fillTables>[0], string]>([
  ['Test', { Test: [{ ...submitted, TestId: '1', isEssayType: 'False' }] }, 'Submission 1 Yet to submit 7 13% Review'],
  ['Test', { Test: [{ ...pending, TestId: '1', isEssayType: 'True', TotNoStuds: '0' }] }, 'Yet to submit: 0% 0% Evaluate'],
  [
    'Assignment',
    {
      Assignment: [{ ...submitted, AssignmentId: '1', AssignmentName: 'Ravi&#39;s shop' }],
      AssignmentReportUserDetails: students({ AssignmentId: '1' }, [{ status: 1 }, { status: 2 }, { status: 1, UserID: '502' }]),
    },
    "Assignment Name Ravi's shop Total students: 8 Submissions 1 Yet to Submit 7 Homework Evaluated 1 13% Evaluate & Review",
  ],
  ['OfflineActivity', observed('1.00', '10', '0.50', '-1', ''), 'Evaluated 2 Yet to evaluate 6'],
  ['OfflineActivity', observed('0.00', ''), 'Evaluated 1 Yet to evaluate 7'],
  [
    'LearningResource',
    {
      LessonResourceAssigned: [{ ...pending, status: 'Completed', ScheduleDetailID: '1' }],
      LessonResourceReportUserDetails: students({ ScheduleID: '1' }, [
        { status: 'Read' },
        { status: 'read' },
        { status: 'Read', ScheduleID: '2' },
      ]),
    },
    'Read 1 Unread 7',
  ],
])('card %#, of the type %s, has its figures', async (type, tables, text) => {
  await fillTables(tables)
  expect(await cardText(type)).toContain(text)
})

test("the hub's card shows the dates that are not blank", async () => {
  await fillTables(observation)
  // "Total students" follows the start directly, which shows that the blank end date has no label
  // either.
  expect(await cardText('OfflineActivity', 'AssignedDataDetails')).toMatch(/^Start 6 May 2024, 12:05 AM Total students/)
})

test('a downloaded test opens without a network', async () => {
  await fillTables({
    Test: [{ ...pending, TestId: '1', TestName: 'Fractions', isEssayType: 'True' }],
    TestReportUserDetails: [{ TestId: '1', ScheduleUserID: '11' }],
    AssessmentTrackSubmitted: [{ QuestionID: 1, ScheduleUserID: 11, ViewType: 'Review', mode: 'downloaded' }],
  })
  // The tables are filled first, so that opening the test depends on the stored answers alone.
  goOffline()
  await cardText('Test')
  await tap('Evaluate: Fractions')
  await expectOpened('ManageTestScheduleUser')
})

test('"GO" keeps downloaded homework that is older than what the school then reports', async () => {
  // Uses the real time, because the homework of 6 May 2024 has to be older than ten days here. By
  // the clock of `beforeEach` it would be four days old.
  await SetServerTime(Date.now())
  const today = formatDate(Date.now(), 'yyyy/MM/dd HH:mm:ss')
  await fillTables({
    Assignment: [
      { ...pending, AssignmentId: '1' },
      { ...pending, AssignmentId: '2' },
      { ...pending, AssignmentId: '3', StartDate: today },
    ],
    AssignmentPreview_metadata: [downloaded(1), downloaded(3)],
  })
  expect(await downloadTestAssignLabReport(course)).toBe(true)
  const listed = await ids('Assignment')
  // Homework `3` is downloaded too, but starts today and is missing from the school's report, so
  // it goes. `2` is old and not downloaded. The filter ignores what the download itself adds.
  expect(['1', '2', '3'].filter(id => listed.includes(id))).toEqual(['1'])
})

test('"GO" on the classic dashboard brings the homework that waits, although a test of the course is stored', async () => {
  await fillTables({ Test: [{ ...pending, TestId: '8102', isEssayType: 'True' }] })
  await SetServerTime(Date.now())
  expect(await downloadTestAssignLabReport(course)).toBe(true)
  // This test stores no homework, so `8203` has to come from the download.
  expect(await ids('Assignment')).toContain('8203')
  // The chosen course is stored as well, and the spread turns the storage into a plain object that
  // can be matched.
  expect({ ...localStorage }).toMatchObject({ DashboardClassSectionId: '17901', DashboardsubjectId: '1701100' })
})

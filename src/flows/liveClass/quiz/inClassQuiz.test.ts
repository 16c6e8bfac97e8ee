/*
 * Plays the in-class quiz from the launch to its results, against a simulated classroom and a
 * school whose replies can be broken, held back or replaced. Most tests set who is online, take
 * the class, tap the launch button and then compare the school requests, the socket messages, the
 * toasts and the stored rows. The store and the database carry a quiz across pages, which is why
 * some tests close the class page and open it again. The last three skip the page and work on the
 * stored attendance and the queue of quiz events directly.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { startedClasses, storeStartedClasses } from '../../../base/liveClass/startedClasses'
import { type Sql, sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { selectRecords } from '../../../database/access'
import { leaveClassroom } from '../../../device/socket/classroom'
import { listenToClassroom } from '../../../testing/classroomListener'
import { fillTables, setSchoolFaults, toasts } from '../../../testing/device'
import { closeClassPage, connect, messages, openSlot, setOnline, tapInAnyStage } from '../../../testing/liveClass'
import { holdNext } from '../../../testing/marks'
import { button, expectOpened, open, pageReady, requests, resetDevice, tap } from '../../../testing/screen'
import { answerNextRequest } from '../../../testing/stubbedReplies'
import { storeQuizEvent } from './quizEvents'
import { readQuizProgress } from './quizProgress'
import { quizReports } from './quizReports'

beforeEach(async () => {
  await resetDevice()
  listenToClassroom()
})
afterEach(closeClassPage)

async function takeClass(endsInMinutes?: number): Promise<void> {
  await connect()
  await openSlot({ endsInMinutes })
}

const tapLaunch = () => tapInAnyStage(/^Launch Class Quiz/)

test('fetches a missing package at the launch, and a failed download of the results again at End Quiz', async () => {
  // The fault occurs once and is used up before the launch, which therefore finds no package and
  // has to fetch it again.
  await setSchoolFaults([{ fault: 'brokenZip', operation: 'PreviewTests.zip', once: true }])
  await setOnline('1790101', '1790102')
  await takeClass()
  // Each call replaces the earlier faults, so from here on only the fetching of results fails.
  await setSchoolFaults([{ fault: 'offline', operation: 'TestReviews' }])
  await tapLaunch()
  await expect.poll(() => requests('TestReviews')).toHaveLength(1)
  await pageReady()
  expect(toasts().filter(text => text === '2/2 Student(s) have submitted the test')).toHaveLength(1)
  // The message maps students to their schedules. It names nine of them although two are online.
  expect(Object.keys(messages('launchClassQuiz')[0].value)).toHaveLength(9)
  // Both students have handed in, but without their results there is nothing to report yet.
  await expect.element(button('View Report')).toBeDisabled()
  await expect.element(page.getByRole('tab', { name: 'Attendance' })).toBeEnabled()

  await setSchoolFaults([])
  await tap('End Quiz')
  await expect.element(button('View Report')).toBeEnabled()
  expect(await selectRecords(sql`select assetId from LessonResources where inclassQuizStatus = 'completed'`)).toEqual([{ assetId: '8751' }])

  const show = vi.fn()
  const reports = quizReports({ scheduleId: store.get('TestId'), name: '' }, { show, close: vi.fn() })
  await reports.syncToUpdateStudWiseRep()
  // The three requests are the failed one after the submissions, the one at End Quiz and the one
  // made by this explicit sync.
  expect([requests('TestReviews').length, show.mock.calls.length]).toEqual([3, 1])
})

test('the class can be left while the results of a quiz hang', async () => {
  await setOnline('1790101')
  await takeClass()
  const results = holdNext('reply', 'TestReviews')
  await tapLaunch()
  await results.isHeld
  await tap('Exit')
  // The first Exit is still waiting for the held results. The second ends that wait and joins the
  // same work instead of starting over, so "stopSchedule" goes out once.
  await tap('Exit')
  await expectOpened('Dashboard')
  expect(messages('stopSchedule')).toHaveLength(1)
  // The held reply is let go only now, so that its late arrival is also handled before the test
  // ends.
  results.release()
  await pageReady()
})

// `arrange` runs after the class has been opened, so the obstacle is met at the launch and not
// earlier.
test.each([
  ['No student connected for live Class', 30, () => setOnline()],
  ['Test cannot be launched now, remaining time of the class is less than 5 Minutes', 4, async () => {}],
])('schedules nothing: %s', async (toast, minutes, arrange) => {
  await takeClass(minutes)
  await arrange()
  await tapLaunch()
  await expect.poll(toasts).toContain(toast)
  await pageReady()
  // The launch has to give up before it asks the school for a schedule, or the students would be
  // left with a test that never starts.
  expect(requests('AssignId')).toEqual([])
})

const answerAssignWith = (result: string) => answerNextRequest('AssignId', `<Reply>${result}</Reply>`)

/**
 * The outer code reports that the request worked; `status` is the separate outcome of the
 * scheduling itself.
 */
const addUser = (status: string, content = '') =>
  `<StatusCode>S001</StatusCode><ResponseData><AddUser Status="${status}">${content}</AddUser></ResponseData>`
const STUDENT = '<UserDetails StudentID="1790101" ScheduleUserID="71"/>'

// In the last row the student stands directly in `AddUser`, without the `TestReport` that would
// carry the id of the schedule.
test.each([
  ['is a refusal', '<StatusCode>E001</StatusCode>', 'Test is not scheduled please try later'],
  ['has no students', addUser('S001'), 'Test is not scheduled please try later'],
  ['names an earlier schedule', addUser('S999'), 'Test is already scheduled'],
  ['has no schedule', addUser('S001', STUDENT), 'Not able to Schedule the inClass quiz'],
])('launches nothing if the reply %s', async (_, result, toast) => {
  await takeClass()
  answerAssignWith(result)
  await tapLaunch()
  await expect.poll(toasts).toContain(toast)
  await pageReady()
  expect([messages('launchClassQuiz'), store.get('runningQuizzes')]).toEqual([[], ''])
})

test('an inline reply launches the quiz, which has no chart if none of its students is online', async () => {
  // The reply below schedules the quiz for 1790101 alone, so the one student online is not among
  // its students.
  await setOnline('1790102')
  await takeClass()
  answerAssignWith(addUser('S001', `<TestReport TestId="7">${STUDENT}</TestReport>`))
  await tapLaunch()
  await expect.poll(toasts).toContain('No active students')
  await pageReady()
  expect(messages('launchClassQuiz')[0].value).toMatchObject({ 1790101: '71' })

  // The quiz is still running, so another tap must not schedule a second one.
  await tap('Back')
  await pageReady()
  await tapLaunch()
  await expect.element(button(/^Launch Class Quiz/)).not.toBeInTheDocument()
  await pageReady()
  expect([requests('AssignId').length, messages('launchClassQuiz').length]).toEqual([1, 1])
})

// Student 1790108 answers a question but does not hand in. Ending such a quiz leaves no results,
// so a later launch has to send a new quiz instead of showing the old one.
test('a quiz that nobody hands in can be launched anew', async () => {
  await setOnline('1790108')
  await takeClass()
  await tapLaunch()
  // The chart shows that the answer has arrived; going offline any sooner could lose it.
  await expect.element(page.getByRole('img', { name: 'Attempted, Q1: 1', exact: true })).toBeInTheDocument()
  await setOnline()
  await expect.poll(() => selectRecords(sql`select 1 from StudentAttendance where active = '1'`)).toEqual([])
  expect(requests('TestReports')).toEqual([])
  await tap('End Quiz')
  await expect.poll(toasts).toContain('No submitted schedules to download')
  await pageReady()
  await setOnline('1790101')
  await tap('Back')
  await pageReady()
  await tapLaunch()
  await expect.element(button('View Report')).toBeEnabled()
  await pageReady()
  // Compare the quiz that is still running in the test above, where a second tap sends nothing.
  expect(messages('launchClassQuiz')).toHaveLength(2)
})

test('while a student who began is offline the quiz can still be ended, and the report then has their answers', async () => {
  const [quick, slow] = ['1790101', '1790106']
  const attendance = (wanted: Sql) => selectRecords<{ id: string }>(sql`select ScheduleUserId as id from StudentAttendance where ${wanted}`)
  await setOnline(quick, slow)
  await takeClass()
  await tapLaunch()
  await expect.element(page.getByRole('img', { name: 'Attempted, Q1: 2', exact: true })).toBeInTheDocument()
  // The slow student has begun but not handed in, and now drops out of the count of those online.
  await setOnline(quick)
  await expect.poll(() => attendance(sql`active = '1'`)).toHaveLength(1)
  // The first submission may have counted both. A device repeats it when it reconnects.
  const [submission] = await attendance(sql`Submitted = '1'`)
  // Repeating the submission makes the progress be counted again, now with one student online,
  // which gives the "1/1" expected below.
  storeQuizEvent({ action: 'classQuizSubmitted', value: [submission?.id, '', '1'] })
  await expect.element(button('View Report')).toBeEnabled()
  expect(toasts()).toContain('1/1 Student(s) have submitted the test')

  await setOnline(quick, slow)
  await expect.poll(() => attendance(sql`active = '1'`)).toHaveLength(2)
  await pageReady()
  await tap('End Quiz')
  await expect.element(button('End Quiz')).toBeDisabled()
  await pageReady()
  expect(messages('exitClassQuiz')).toHaveLength(1)
  // The slow student never handed in, yet ending the quiz while they are online again brings in
  // their answers too.
  expect(await selectRecords(sql`select distinct ScheduleUserID from AssessmentTrackSubmitted`)).toHaveLength(2)
})

test('results that cannot be fetched at Exit are within reach after the bell', async () => {
  await setOnline('1790101')
  await takeClass()
  // Exit also tries to fetch the results. It fails here, but must still lead back to the
  // dashboard.
  await setSchoolFaults([{ fault: 'offline', operation: 'TestReviews' }])
  await tapLaunch()
  await expect.element(button('End Quiz')).toBeVisible()
  await pageReady()
  await tap('Exit')
  await expectOpened('Dashboard')
  closeClassPage()
  await setSchoolFaults([])
  await open('TeachingConectResoursceSharing', { keys: { ResSharMode: 'Preview' }, settings: { isLiveClassRequired: true } })
  await tapInAnyStage(/^Report Class Quiz/)
  await expect.element(button('Test Summary Report')).toBeVisible()
  // The report is fetched for the schedule that already exists; a second "AssignId" would mean
  // that the quiz had been scheduled anew.
  expect(requests('AssignId')).toHaveLength(1)
})

test('a quiz that could not be ended is offered again once its class is taken anew', async () => {
  await setOnline('1790106')
  await takeClass()
  await tapLaunch()
  await expect.element(page.getByRole('img', { name: 'Attempted, Q1: 1', exact: true })).toBeInTheDocument()
  // Without the classroom connection, the messages that end the quiz and the class cannot be
  // delivered at Exit.
  leaveClassroom()
  await tap('Exit')
  await expectOpened('Dashboard')
  closeClassPage()
  // So late, another device may have gone on with the class.
  storeStartedClasses(startedClasses().map(started => ({ ...started, endedAt: 0 })))
  await takeClass()
  await tapLaunch()
  await expect.element(button('End Quiz')).toBeVisible()
  // The end that was owed must not be sent on its own once the connection is back, or it would
  // stop a quiz that is being shown again.
  expect(messages('exitClassQuiz')).toEqual([])
  await tap('End Quiz')
  await expect.element(button('View Report')).toBeEnabled()
  expect([messages('exitClassQuiz').length, requests('AssignId').length]).toEqual([1, 1])
})

// Student 1 has submitted but is offline, while student 2 is online and still writing. Setting all
// submissions against those online would give 1 of 1, and the quiz would seem finished.
test('a student who hands in and then goes offline does not count for one who is still writing', async () => {
  const student = (id: string, active: string, Submitted: string) => ({
    StudId: id,
    ScheduleUserId: id,
    ScheduleId: '7',
    Presence: '1',
    active,
    Submitted,
  })
  await fillTables({ StudentAttendance: [student('1', '0', '1'), student('2', '1', '0')] })
  expect(await readQuizProgress('7')).toMatchObject({ online: 1, submitted: 0, writing: 1 })
})

// Each value holds the student's schedule, the question and whether it is attempted. Student 7
// takes part in both quizzes: schedule 71 ends with 0 and 72 with 1, while 99 has no attendance
// row and leaves no trace.
test("stores a burst in the order of arrival, each answer under its student's quiz", async () => {
  await fillTables({ StudentAttendance: ['1', '2'].map(id => ({ StudId: '7', ScheduleId: id, ScheduleUserId: `7${id}` })) })
  for (const value of ['71 5 1', '72 5 0', '99 5 1', '71 5 0', '72 5 1', '72 5 0', '72 5 1'])
    storeQuizEvent({ action: 'questionResponseSubmitted', value: value.split(' ') })
  await expect
    .poll(() => selectRecords(sql`select ScheduleID, attemptedStatus from inClassAssessmentTrack order by 1`))
    .toEqual([
      { ScheduleID: 1, attemptedStatus: 0 },
      { ScheduleID: 2, attemptedStatus: 1 },
    ])
})

test('answers that wait at a page change are stored before the next query', async () => {
  await fillTables({ StudentAttendance: [{ StudId: '7', ScheduleId: '1', ScheduleUserId: '71' }] })
  // On the real window, the event would also close this test's bridge to the device.
  const standIn = new EventTarget()
  vi.spyOn(window, 'addEventListener').mockImplementationOnce(standIn.addEventListener.bind(standIn))
  for (const question of ['5', '6']) storeQuizEvent({ action: 'questionResponseSubmitted', value: ['71', question, '1'] })
  standIn.dispatchEvent(new Event('pagehide'))
  // There is no polling here: the first query after the event must already see both answers.
  expect(await selectRecords(sql`select 1 from inClassAssessmentTrack`)).toHaveLength(2)
})

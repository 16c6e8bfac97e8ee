/*
 * Runs the teacher's marking, rejection and grading pages in a browser against a simulated school.
 * A test opens a page through the helpers, acts as the teacher would, and then compares three
 * places: the screen and its toasts, the tables on the device, and what the school holds. Faults
 * and held requests or replies decide what the device learns and when, so the order of steps
 * within a test is mostly the case under test. The tests start from a fresh device with a fetched
 * report, and many of them follow one student, Zoya.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { marksWithdrawn, rejectionRequest } from '../../base/marks/rejection'
import { levelNotSent } from '../../base/marks/rubrics'
import { waitingKinds } from '../../base/marks/waiting'
import { type Sql, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ExecArrOfQrys, selectRecords, updateRecordToTable } from '../../database/access'
import { levelInsertions } from '../../flows/evaluation/storedRubrics'
import { assignmentDownloadClick, labActivityDownloadClick } from '../../flows/evaluation/workDownload'
import { fetchSchedules } from '../../flows/reports/fetchSchedules'
import { pageHandlers } from '../../frame/lifecycle/page'
import { listReplyFolders } from '../../plugin/files'
import { uploadStudents } from '../../plugin/reviewUploader'
import { changeAtSchool, fillTables, goOffline, heldAtSchool, setSchoolFaults, toasts } from '../../testing/device'
import { holdNext, marksAtSchool, sentMarks, serveDeviceFiles } from '../../testing/marks'
import { finishPendingCalls } from '../../testing/pendingCalls'
import {
  alerts,
  answerLeaveQuestion,
  button,
  chooseTab,
  doubleTap,
  expectOpened,
  field,
  open,
  openedPages,
  pageReady,
  requests,
  resetDevice,
  setKeys,
  spies,
  tap,
  tapInMenu,
} from '../../testing/screen'
import { answerNextRequest } from '../../testing/stubbedReplies'
import { signInTeacher } from '../../testing/teacher'
import { element, elements } from '../../testing/testPage'
import '../../ui/theme/base.css'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { sendWSForUpdateRubrics } from './Rubrics/Rubrics.data'

const course = { classSectionId: '17901', subjectId: '1701100' }
const fetchReport = () => fetchSchedules(course, { extent: 'all', kind: 'assignment' })

// The order matters: the report is fetched for the signed-in teacher, and it fills the student
// rows that the pages and many tests rely on.
beforeEach(async () => {
  await resetDevice()
  await signInTeacher()
  setKeys({ UserID: 501, ClassSectionId: course.classSectionId, subjectId: course.subjectId, AssignmentId: 8202 })
  await fetchReport()
})

/**
 * This is the ScheduleUserId of Zoya's work, not her StudentID; the grading page needs both, so
 * its tests set 1790107 as well.
 */
const ZOYA = '820207'
const openStudent = (ScheduleUserId = ZOYA) => open('AssignmentEvaluation', { keys: { ScheduleUserId } })
const marks = () => field('Enter Marks :')
/**
 * The search starts from the rubric's group, because level names repeat: both "Method" and
 * "Understanding" have a "Good".
 */
const level = (rubric: string, name: string) => page.getByRole('radiogroup', { name: rubric }).getByRole('radio', { name })
/**
 * Searches the toasts shown so far, not just the latest. A text that has already appeared in the
 * same test therefore passes at once and proves nothing new.
 */
const toastSays = (text: string) => expect.poll(() => toasts().join()).toContain(text)
const storedLevels = () => selectRecords(sql`select SelectedGradeId, UploadedStatus from UserGrade where scheduleuserid = ${ZOYA}`)

test('the list shows every state, and the report counts a rejection in no share', async () => {
  await open('ManageAssignScheduleUser')
  // Reads the states from the labels of the icons, so a row with two icons gives two names joined
  // by "+", such as a late submission.
  const states = [...document.querySelectorAll('tbody tr')].map(row =>
    [...row.querySelectorAll('[role=img]')].map(({ ariaLabel }) => ariaLabel).join('+'),
  )
  expect(states).toEqual([
    'Submitted & Marked',
    'Submitted & Not Marked+Late submission',
    'Rejected',
    'Submitted & Not Marked',
    'Submitted & Marked',
    'Not submitted',
    'Resubmission+Late submission',
    'Submitted & Not Marked',
  ])
  await open('AssignmentDetailReport')
  // The shares add up to 87.50. The other 12.50 is one student of the eight in the list, the
  // rejected one.
  await expect.element(page.getByRole('region', { name: 'Summary' })).toHaveTextContent(/25\.00.*0\.00.*62\.50/)
})

test('a remark that waits leaves the result as it is', async () => {
  const summary = page.getByRole('region', { name: 'Summary' })
  // Makes the passed rows wait for upload while their marks do not, which is how a remark alone
  // waits. The shares must then equal those of the test above.
  await updateRecordToTable('AssignmentReportUserDetails', sql`UploadedStatus = '0', MarksWaiting = 0`, sql`ResultStat = 'P'`)
  goOffline()
  await open('AssignmentDetailReport')
  await expect.element(summary).toHaveTextContent(/25\.00.*0\.00.*62\.50/)
  expect(elements('tbody td').map(({ textContent }) => textContent.trim())).toContain('PASS Not sent yet')
})

test('on a phone neither names nor dates wrap', async () => {
  await page.viewport(412, 915)
  await open('ManageAssignScheduleUser')
  // The limit of 30 pixels leaves room for a single line, so the tallest cell shows whether
  // anything has wrapped.
  const heights = elements('tbody :is(.name, .date)').map(({ clientHeight }) => clientHeight)
  expect(Math.max(...heights)).toBeLessThan(30)
})

test('on a small phone the figures below the names have no heading beside them', async () => {
  await page.viewport(360, 640)
  await fetchSchedules(course, { extent: 'all', kind: 'labActivity' })
  await open('ManageLabActScheduleUser', { keys: { LabActivityId: 8401 } })
  const heading = element('thead .figure')
  const { x, y } = heading.getBoundingClientRect()
  // Asks what is really painted at a point just inside the heading's box. The heading may keep its
  // place in the layout, but it must not be the element on top there.
  expect(document.elementFromPoint(x + 10, y + 10)).not.toBe(heading)
})

test('an arrow asks before it drops marks, and the exit leaves no fetched work behind', async () => {
  await openStudent()
  await marks().fill('7')
  await tap('Next student')
  await answerLeaveQuestion('Stay')
  await expect.element(marks()).toHaveValue('7')
  await tap('Next student')
  await answerLeaveQuestion('Save')
  await expect.poll(() => store.get('ScheduleUserId')).toBe('820203')
  await pageReady()
  await expect.element(marks()).toHaveValue('')
  // The school may hold the number with or without decimals, so both spellings of 7 pass.
  expect(await marksAtSchool(ZOYA)).toEqual([expect.stringMatching(/^7(\.00)?$/), ''])
  await tap('Exit')
  await expectOpened('ManageAssignScheduleUser')
  // Polled because the folders can still be there for a moment after the list has opened.
  await expect.poll(listReplyFolders).toEqual([])
})

test('a double tap or a key that is held down moves on by one student', async () => {
  const shown = () => element('.student-bar small').textContent
  await openStudent('820202')
  expect(shown()).toBe('5 / 7')
  // Starting from 5 of 7, two quick taps must give 4 of 7; a second move would show 3 of 7.
  await doubleTap('#prevUserButton')
  expect(shown()).toBe('4 / 7')
  element('#prevUserButton').focus()
  // Holds Enter down for three key presses before letting go, and again only one step may follow,
  // from 4 to 3.
  await userEvent.keyboard('{Enter>3/}')
  await pageReady()
  expect(shown()).toBe('3 / 7')
})

test("the next student's work is fetched once, ahead of the tap, and again only if the student has handed in again", async () => {
  const timesFetched = (student: string) => requests('TeacherReviewAssignments').filter(request => request.includes(student)).length
  const next = '820203'
  // The hold is set before the page opens, because opening Zoya's work already starts the fetch
  // for the next student. It is released only after the tap, so the move has to wait for that
  // running request; a second request would make the count 2.
  const download = holdNext('request', next)
  await openStudent()
  await download.isHeld
  await tap('Next student')
  download.release()
  await pageReady()
  await expect.element(marks()).toBeVisible()
  expect(timesFetched(next)).toBe(1)

  await tap('Previous student')
  await pageReady()
  // Back at Zoya, the page fetches the next student ahead once more, which makes 2. This must be
  // finished before the new hand-in, or the third fetch would not show that the prepared work was
  // dropped as outdated.
  await expect.poll(() => timesFetched(next)).toBe(2)
  await changeAtSchool('handIn', { scheduleUserId: next })
  await fetchReport()
  // No upload runs here, so the handler of the open page is called by hand, after the new report
  // is in the tables.
  await pageHandlers().reviewUploadEnded?.()
  await tap('Next student')
  await pageReady()
  expect(timesFetched(next)).toBe(3)
})

test('refused marks keep the page open, and a rejection withdraws them and the downloaded work', async () => {
  await assignmentDownloadClick('8202')
  await setSchoolFaults([{ fault: 'marksRefused', scheduleUserId: ZOYA }])
  await openStudent()
  await marks().fill('7')
  await tap('Exit')
  await answerLeaveQuestion('Save')
  await toastSays('Zoya Ansari')
  await pageReady()
  // The answer "Save" would normally lead out of the page, but a refusal must stop the exit.
  expect(openedPages()).toEqual([])

  // Only what is typed over them can be discarded: the refused marks are stored and go on waiting.
  await marks().fill('3')
  await tap('Exit')
  await expect.element(button('Discard')).toBeVisible()
  await answerLeaveQuestion('Stay')
  // Equals the stored marks, so nothing typed is left to lose. The question then offers "Go on"
  // where it offered "Discard" for the 3.
  await marks().fill('7.00')
  await tap('Reject')
  await answerLeaveQuestion('Go on')
  await tap('Next')
  // A past end date must be turned down without closing the form, so that the date can be
  // corrected and sent.
  await field('End Date').fill('2020-01-01')
  await tap('Reject And Reassign')
  await toastSays('cannot be less than current date/time')
  await field('End Date').fill('2099-09-07')
  await tap('Reject And Reassign')
  await toastSays('rejected and reassigned successfully')
  await expect.element(button('Save')).toBeDisabled()
  await expect.element(page.getByText('Sep 7 2099 | 11:59PM')).toBeVisible()

  // Counted after the rejection, so that the earlier, refused attempt does not disturb the result.
  // An upload now must find nothing to send.
  const sentBefore = sentMarks().length
  await uploadStudents([ZOYA])
  expect(sentMarks()).toHaveLength(sentBefore)
  await openStudent()
  // One request was the download and one is this visit. Without the second, the page would still
  // be showing the copy of the rejected work.
  expect(requests('TeacherReviewAssignments')).toHaveLength(2)
})

// Both ways of getting the marks to the school start from the same refused save; the second runs
// the uploader and then tells the open page that it has ended.
test.each([
  ['the teacher saves them again', () => tap('Save').then(() => toastSays('updated successfully'))],
  ['the device has sent them', () => uploadStudents([ZOYA]).then(() => pageHandlers().reviewUploadEnded?.())],
])('work can be rejected until the school has its marks, also at a later visit: %s', async (_, send) => {
  await setSchoolFaults([{ fault: 'marksRefused', scheduleUserId: ZOYA }])
  await openStudent()
  await marks().fill('7')
  await tap('Save')
  await toastSays('Zoya Ansari')
  // Opening the page again stands for the later visit: the refused marks must come back from the
  // device, and rejecting must still be possible.
  await openStudent()
  await expect.element(marks()).toHaveValue('7.00')
  await expect.element(button('Reject')).toBeVisible()

  await setSchoolFaults([])
  await send()
  await expect.element(button('Reject')).not.toBeInTheDocument()
  await expect.element(marks()).toHaveValue('7.00')
})

/** Leaves marks and a level for Zoya on the device, and begins to send her work back. */
async function markOfflineAndReject(): Promise<void> {
  // The level is written straight to the table with status '0', so it waits for upload just as one
  // saved on the grading page would.
  await ExecArrOfQrys(levelInsertions('8202', ZOYA, new Map([['742', '7422']]), '0'))
  await openStudent()
  // The connection fails only after the page has opened, so the work is loaded and just the save
  // has to wait. It is restored before "Reject", which needs the school.
  await setSchoolFaults([{ fault: 'offline' }])
  await marks().fill('7')
  await tap('Save')
  await toastSays('to be sent later')
  await pageReady()
  await setSchoolFaults([])
  await tap('Reject')
}

/**
 * Gives Zoya's marks and her level on rubric 742 as the school holds them; undefined stands for
 * something that never arrived.
 */
async function evaluationAtSchool() {
  const held = await heldAtSchool()
  return [held[`${ZOYA}.marks`], held[`${ZOYA}.grades.742`]]
}

test('while the teacher rejects work, its marks stay on the device, and go out if she cancels', async () => {
  await markOfflineAndReject()
  await tap('Next')
  // The network works here, so "waiting" comes from the open rejection alone. Sending now would
  // put marks on work that is about to go back.
  expect(await uploadStudents([ZOYA])).toEqual({ [ZOYA]: 'waiting' })
  expect(await evaluationAtSchool()).toEqual([undefined, undefined])
  await tap('Cancel')
  // No upload is started by the test after "Cancel", so the marks and the level must go out as a
  // result of cancelling.
  await expect.poll(evaluationAtSchool).toEqual([7, '7422'])
})

test('an upload under way ends before the rejection, which is then too late', async () => {
  // Catches the request that carries the marks. While it is held, the save reports that the marks
  // will be sent later, although they are already on their way.
  const upload = holdNext('request', "Marks='7.00'")
  await openStudent()
  await marks().fill('7')
  await tap('Save')
  await upload.isHeld
  await toastSays('to be sent later')
  await pageReady()
  await tap('Reject')
  // The rejection has to wait for the running upload. Only when the page is busy waiting is the
  // upload released, and the school then has marks, which rules a rejection out.
  await expect.poll(() => document.documentElement.dataset.state).toBe('busy')
  upload.release()
  await toastSays('can no longer be sent back')
  await expect.element(button('Reject')).not.toBeInTheDocument()
})

/**
 * Goes through one complete rejection and a new hand-in. The end date is left as the form proposes
 * it, so a second rejection names the same end and cannot be told from the first by its date.
 */
async function sendBackAndReceiveAgain(): Promise<void> {
  await openStudent()
  await tap('Reject')
  await tap('Next')
  await tap('Reject And Reassign')
  await toastSays('rejected and reassigned successfully')
  await pageReady()
  await changeAtSchool('handIn', { scheduleUserId: ZOYA })
  await fetchReport()
}

test.each([
  ['the report tells of it at once', false, false],
  ['no report comes before the student hands in again', true, false],
  ['nor does one after an earlier rejection until the same end', true, true],
])('a rejection whose answer is lost withdraws the marks: %s', async (_, isReportLate, isSecond) => {
  if (isSecond) await sendBackAndReceiveAgain()
  await markOfflineAndReject()
  await tap('Next')
  const lateReport = isReportLate ? [{ fault: 'offline', operation: 'AssignmentReports' }] : []
  // With 'answerLost' the school carries out the rejection but the device does not hear of it. The
  // late report, where there is one, also takes away the other way of finding out.
  await setSchoolFaults([{ fault: 'answerLost', operation: 'Rejections' }, { fault: 'offline', operation: 'EditReMarkss' }, ...lateReport])
  await tap('Reject And Reassign')
  await toastSays(isReportLate ? 'No network connection' : 'rejected and reassigned successfully')
  await pageReady()
  // Marks typed now still belong to the work that was sent back, because the student hands in only
  // after the save. They must be withdrawn too, not credited to the new work.
  if (isReportLate) {
    await marks().fill('8')
    await tap('Save')
    await changeAtSchool('handIn', { scheduleUserId: ZOYA })
  }
  await setSchoolFaults([])
  await uploadStudents([ZOYA])
  expect(await evaluationAtSchool()).toEqual([undefined, undefined])
  if (isReportLate) await toastSays('Zoya Ansari: The work was sent back')
  await expect.element(page.getByText('Rejected')).toBeVisible()
})

/** Sends Zoya's work back, while neither the answer nor a new report arrives. */
async function rejectWithoutAnswer(): Promise<void> {
  const noReport = { fault: 'offline', operation: 'AssignmentReports' }
  await setSchoolFaults([{ fault: 'answerLost', operation: 'Rejections' }, noReport])
  await openStudent()
  await tap('Reject')
  await tap('Next')
  await tap('Reject And Reassign')
  await toastSays('No network connection')
  await pageReady()
}

test('while the outcome of a rejection is unknown, no levels are offered, and an older report does not hide it', async () => {
  // Holding the reply, not the request, means that the school has already answered with the state
  // before the rejection. When released, this report is older than what the device has just tried
  // to do.
  const olderReport = holdNext('reply', 'AssignmentReports')
  const fetching = fetchReport()
  await olderReport.isHeld
  await rejectWithoutAnswer()
  olderReport.release()
  // The late report still counts as a successful fetch; it just must not settle the open question
  // of the rejection.
  expect(await fetching).toBe(true)
  await openStudent()
  await expect.element(button('Reject')).toBeVisible()
  expect(button('Grades').query()).toBeNull()
})

test('marks for the next hand-in stay, although the answer to the rejection was lost', async () => {
  await rejectWithoutAnswer()
  await tap('Exit')
  await expectOpened('ManageAssignScheduleUser')
  // Dated a minute back, the hand-in comes before the marks that follow, so those marks are for
  // the new work and must reach the school. In the test of lost answers above, the hand-in comes
  // after the marks and they are dropped.
  await changeAtSchool('handIn', { scheduleUserId: ZOYA, minutesAgo: 1 })
  await openStudent()
  await marks().fill('8')
  await tap('Save')
  await toastSays('to be sent later')
  await setSchoolFaults([])
  await uploadStudents([ZOYA])
  // The 8 arrives, and no level does, since none was given for the new work.
  expect(await evaluationAtSchool()).toEqual([8, undefined])
})

test('a downloaded schedule is marked and graded offline, and older replies change nothing', async () => {
  await assignmentDownloadClick('8202')
  // From here on the work and its files can come only from the downloaded copy.
  await setSchoolFaults([{ fault: 'offline' }])
  await openStudent()
  await expect.element(button('Photo.png')).toBeVisible()
  await marks().fill('12.5')
  await tap('Save')
  await toastSays('to be sent later')
  await pageReady()
  await open('Rubrics')
  await level('Method', 'Fair').click()
  await tap('Save')
  await expect.poll(() => spies.back.mock.calls).toHaveLength(1)

  await setSchoolFaults([])
  // Both replies are fetched while the marks and the level still wait, so they carry older values.
  // If either overwrote the device, the upload below would have nothing to send or would send the
  // wrong marks.
  await fetchReport()
  await assignmentDownloadClick('8202')
  expect(await uploadStudents([ZOYA])).toEqual({ [ZOYA]: 'accepted' })
  expect(Number((await marksAtSchool(ZOYA))?.[0])).toBe(12.5)
  await assignmentDownloadClick('8202')
  // The level tapped offline, 7423 or "Fair", must also survive a download made after the upload.
  expect(await storedLevels()).toEqual([{ SelectedGradeId: '7423', UploadedStatus: '' }])
})

test.each([
  ['assignment', 'AssignmentEvaluation', '8202', ZOYA, 'TeacherReviewAssignments'],
  ['labActivity', 'ReviewLabActivity', '8401', '840107', 'TeacherReviewLabActivitys'],
] as const)('a downloaded copy for %s that is older than the hand-in is replaced, unless marks wait for it', async (...kindAndCase) => {
  // The same steps run for both kinds of work, which differ in page, report table and request
  // name.
  const [kind, markingPage, scheduleId, student, operation] = kindAndCase
  serveDeviceFiles()
  setKeys({ LabActivityId: scheduleId, ScheduleUserId: student })
  await fetchSchedules(course, { extent: 'all', kind })
  const download = kind === 'assignment' ? assignmentDownloadClick : labActivityDownloadClick
  await download(scheduleId)
  const changeReport = (columns: Sql) => updateRecordToTable(waitingKinds[kind].students, columns, sql`ScheduleUserID = ${student}`)
  // The two values are compared as a pair, so that a new request and the notice are judged at the
  // same moment.
  const requestCountAndNotice = () => [requests(operation).length, page.getByText('This copy is out of date').query() !== null]
  async function openAndExpect(...countAndNotice: [number, boolean]): Promise<void> {
    await open(markingPage)
    await expect.element(marks()).toBeVisible()
    await expect.poll(requestCountAndNotice).toEqual(countAndNotice)
  }
  // The one request is the download itself; opening the page uses the copy and asks for nothing.
  await openAndExpect(1, false)

  // Pretends that marks wait for the old copy. The second download then counts as request 2 but
  // must leave the copy in place, with a notice that it is out of date.
  await changeReport(sql`UploadedStatus = '0'`)
  await changeAtSchool('handIn', { scheduleUserId: student })
  await download(scheduleId)
  await openAndExpect(2, true)
  // Nothing waits any more, so the copy may be replaced, but without a network it cannot be: still
  // 2 requests and the notice.
  await changeReport(sql`UploadedStatus = '1'`)
  const connection = goOffline()
  await openAndExpect(2, true)
  // Back online, opening the page makes request 3 and the notice goes. The last step, offline
  // again, shows that the new work was stored and not merely displayed.
  connection.mockReturnValue(true)
  await openAndExpect(3, false)
  connection.mockReturnValue(false)
  await openAndExpect(3, false)
})

test('newer work replaces a downloaded copy also if the report tells of it only after the move to that student', async () => {
  await assignmentDownloadClick('8202')
  await changeAtSchool('handIn', { scheduleUserId: ZOYA })
  const report = holdNext('reply', 'AssignmentReports')
  await openStudent('820202')
  await tap('Next student')
  await pageReady()
  // Only the download has been requested so far: the device does not yet know of the new hand-in
  // and shows the copy. The released report has to cause the second request while the page stays
  // open.
  expect(requests('TeacherReviewAssignments')).toHaveLength(1)
  report.release()
  await expect.poll(() => requests('TeacherReviewAssignments')).toHaveLength(2)
})

test('marks that the school has changed appear beside what the teacher is typing', async () => {
  // Two changes are needed: the 16 is in the report that the device already has, while the 3 is
  // known only to the report that is held back.
  await changeAtSchool('marks', { scheduleUserId: ZOYA, marks: 16 })
  await fetchReport()
  await changeAtSchool('marks', { scheduleUserId: ZOYA, marks: 3, remarks: 'Late' })
  const report = holdNext('reply', 'AssignmentReports')
  await openStudent()
  await expect.element(marks()).toHaveValue('16.00')
  await chooseTab('Remarks')
  await field('Student remarks').fill('Good')
  report.release()
  // The untouched marks field takes the school's new value, but the remark being typed stays
  // "Good", although the school now has "Late".
  await expect.element(marks()).toHaveValue('3.00')
  await expect.element(field('Student remarks')).toHaveValue('Good')
})

/** Lets a colleague send Zoya's work back. */
const rejectElsewhere = () =>
  sendGeneralWebServiceRequest(rejectionRequest({ scheduleUserId: ZOYA, newEnd: Date.now() + 86_400_000, remarks: 'Once more' }))

const typeMarks = () => marks().fill('7')

// The cases differ in what would be lost: typed marks call for a message, while a field that was
// only tapped has nothing to withdraw, so no toast is expected.
test.each([
  ['has typed marks', typeMarks, () => tap('Exit'), [marksWithdrawn('Zoya Ansari')]],
  [
    'is asked whether to save marks',
    () => typeMarks().then(() => tap('Exit')),
    () => answerLeaveQuestion('Save'),
    [marksWithdrawn('Zoya Ansari')],
  ],
  ['has tapped the marks field', () => marks().click(), () => tap('Exit'), []],
])('work that a colleague rejects when the teacher %s takes no marks', async (_, begin, leave, messages) => {
  // Here the request is held, so the school answers it only after the release and the report
  // already contains the colleague's rejection.
  const report = holdNext('request', 'AssignmentReports')
  await openStudent()
  await begin()
  await rejectElsewhere()
  report.release()
  await expect.element(page.getByText('Rejected')).toBeVisible()
  await leave()
  await expectOpened('ManageAssignScheduleUser')
  expect(toasts()).toEqual(messages)
})

test('work that a colleague rejects while the teacher writes remarks comes back into view', async () => {
  const report = holdNext('request', 'AssignmentReports')
  await openStudent()
  await chooseTab('Remarks')
  await rejectElsewhere()
  report.release()
  // The answer is shown without any tap on a tab, so the page itself must have left the remarks.
  await expect.element(field('Answer')).toBeVisible()
  await expect.element(button('Save')).toBeDisabled()
})

test.each(['', 'Good'])('marks with remarks "%s" for work that was handed in again are sent, and the teacher is told', async remarks => {
  await assignmentDownloadClick('8202')
  await setSchoolFaults([{ fault: 'offline' }])
  await openStudent()
  await marks().fill('7')
  if (remarks) {
    await chooseTab('Remarks')
    await field('Student remarks').fill(remarks)
  }
  await tap('Save')
  await toastSays('to be sent later')
  await setSchoolFaults([])
  // The new hand-in comes after the marks were saved offline. The school still accepts them, so
  // the teacher has to learn that they were given for earlier work.
  await changeAtSchool('handIn', { scheduleUserId: ZOYA })
  expect(await uploadStudents([ZOYA])).toEqual({ [ZOYA]: 'accepted' })
  expect((await marksAtSchool(ZOYA))?.[0]).toBe('7.00')
  await toastSays('Zoya Ansari has handed in again')
  // Without a network the newer work cannot replace the downloaded copy, so the page must say that
  // the copy is old.
  goOffline()
  await openStudent()
  await expect.element(page.getByText('This copy is out of date')).toBeVisible()
})

test('marks for the newest work raise no alarm while the report that tells of it is late', async () => {
  const submitted = async () =>
    (await selectRecords(sql`select SubmittedDate from AssignmentReportUserDetails where ScheduleUserID = ${ZOYA}`))[0]?.SubmittedDate
  const before = await submitted()
  // The hand-in happens before the page opens, so the teacher already sees the newest work. Only
  // the report on the device is behind.
  await changeAtSchool('handIn', { scheduleUserId: ZOYA, minutesAgo: 5 })
  const report = holdNext('reply', 'AssignmentReports')
  await openStudent()
  await marks().fill('7')
  await tap('Save')
  await toastSays('updated successfully')
  await pageReady()
  await marks().fill('8')
  report.release()
  // Waits until the late report has changed the stored date, so that the second save runs with the
  // new date in the table.
  await expect.poll(submitted).not.toBe(before)
  await tap('Save')
  await expect.poll(() => toasts().length).toBe(2)
  await pageReady()
  expect(toasts().join()).not.toContain('handed in again')
  expect(page.getByText('This copy is out of date').query()).toBeNull()
})

test('a level on a rubric that the school has withdrawn is not saved, and the page no longer offers it', async () => {
  await open('Rubrics', { keys: { ScType: 'Assignment', ScheduleUserId: ZOYA, StudentID: 1790107 } })
  await level('Method', 'Good').click()
  // The page has already loaded the rubric, so the level can be tapped but is gone when the save
  // asks for the present rubrics.
  await changeAtSchool('withdrawnRubric', { scheduleId: '8202', rubricId: '742' })
  await tap('Save')
  await toastSays('Assignment was not graded')
  await expect.element(page.getByRole('radiogroup', { name: 'Method' })).not.toBeInTheDocument()
  await expect.element(page.getByRole('radiogroup', { name: 'Understanding' })).toBeVisible()
  // No question comes up, because the withdrawn level was dropped from the tapped ones and a
  // refusal is remembered only for downloaded rubrics.
  await tap('Exit')
  await expect.poll(() => spies.back.mock.calls).toHaveLength(1)
})

test('a level on a rubric that the school has withdrawn holds back no other', async () => {
  await open('Rubrics', { keys: { ScType: 'Assignment', ScheduleUserId: ZOYA, StudentID: 1790107, StudentName: 'Zoya Ansari' } })
  await level('Understanding', 'Good').click()
  await level('Method', 'Good').click()
  await changeAtSchool('withdrawnRubric', { scheduleId: '8202', rubricId: '742' })
  await tap('Save')
  // The whole list is compared, so the notice about the withdrawn level must come before the
  // success of the other one.
  await expect.poll(toasts).toEqual([levelNotSent('Zoya Ansari'), 'Assignment graded successfully'])
  expect(await heldAtSchool()).toMatchObject({ [`${ZOYA}.grades.741`]: '7412' })
})

test.each([
  ['was chosen on the page', []],
  ['waits since an earlier save', [{ RubricId: '742', SelectedGradeId: '7422', UploadedStatus: '0' }]],
])('a level that the school has withdrawn since the download is not called graded if it %s', async (_, waiting) => {
  await assignmentDownloadClick('8202')
  // In the first case the list is empty and nothing is stored. In the second, the level waits
  // before the page opens, and the save is made without a tap.
  await fillTables({ UserGrade: waiting.map(level => ({ ...level, scheduleid: '8202', scheduleuserid: ZOYA })) })
  await open('Rubrics', { keys: { ScType: 'Assignment', ScheduleUserId: ZOYA, StudentID: 1790107 } })
  // Lets the refresh in the background end first. Otherwise it could notice the withdrawal before
  // the save does, and the test would take another path.
  await finishPendingCalls()
  if (!waiting.length) await level('Method', 'Good').click()
  await changeAtSchool('withdrawnRubric', { scheduleId: '8202', rubricId: '742' })
  await tap('Save')
  // The page is left although nothing was graded: a withdrawn level ends the save without an
  // error, and the uploader's message is the only toast.
  await expect.poll(() => spies.back.mock.calls).toHaveLength(1)
  expect(toasts()).toEqual([levelNotSent('Zoya Ansari')])
})

test('downloaded rubrics say nothing if the school refuses the present ones', async () => {
  await assignmentDownloadClick('8202')
  answerNextRequest('<Grades>', '<Reply><StatusCode>E001</StatusCode></Reply>')
  await open('Rubrics', { keys: { ScType: 'Assignment', ScheduleUserId: ZOYA, StudentID: 1790107 } })
  await finishPendingCalls()
  // Without this check, the absence of toasts would also pass if the school had never been asked.
  expect(requests('<Grades>')).toHaveLength(1)
  expect(toasts()).toEqual([])
})

test.each([
  ['downloaded', [{ SelectedGradeId: '7422', UploadedStatus: '0' }]],
  ['online', []],
])('refused levels stay on the page with %s rubrics', async (mode, stored) => {
  if (mode === 'downloaded') await assignmentDownloadClick('8202')
  await setSchoolFaults([{ fault: 'marksRefused', scheduleUserId: ZOYA }])
  await open('Rubrics', { keys: { ScType: 'Assignment', ScheduleUserId: ZOYA, StudentID: 1790107 } })
  await level('Method', 'Good').click()
  await tap('Save')
  await toastSays('Assignment was not graded')
  await expect.element(level('Method', 'Good')).toBeChecked()
  expect(spies.back).not.toHaveBeenCalled()
  await tap('Exit')
  // With downloaded rubrics the refused level is already stored, so leaving loses nothing and the
  // button reads "Go on". Online, the level exists only on the page and can be discarded.
  await expect.element(button(mode === 'downloaded' ? 'Go on' : 'Discard')).toBeVisible()
  await answerLeaveQuestion('Stay')
  await level('Method', 'Fair').click()
  await tap('Exit')
  await answerLeaveQuestion('Discard')
  // A new download must not remove the waiting level 7422. The 7423 tapped afterwards was
  // discarded, so it must not appear in either case.
  if (mode === 'downloaded') await assignmentDownloadClick('8202')
  expect(await storedLevels()).toEqual(stored)
  expect(requests('EditReMarkss')).toEqual([])
})

test('a downloaded schedule shows the levels that the school has by now', async () => {
  await assignmentDownloadClick('8202')
  // Changed after the download, so the new level can only come from the refresh that starts when
  // the page opens.
  await changeAtSchool('level', { scheduleUserId: ZOYA, rubricId: '742', levelId: '7421' })
  await open('Rubrics', { keys: { ScType: 'Assignment', ScheduleUserId: ZOYA, StudentID: 1790107 } })
  await expect.element(level('Method', 'Excellent')).toBeChecked()
})

test('"Sync" takes the levels of the school, except where levels wait', async () => {
  async function openRubrics(): Promise<void> {
    // Counted before opening, so that the page's own background request is over with before "Sync"
    // is counted; the two could otherwise be confused.
    const count = requests('<Grades>').length
    await open('Rubrics', { keys: { ScType: 'Assignment', ScheduleUserId: ZOYA, StudentID: 1790107 } })
    await expect.poll(() => requests('<Grades>')).toHaveLength(count + 1)
  }
  async function sync(): Promise<void> {
    const count = requests('<Grades>').length
    await tapInMenu('Sync')
    await expect.poll(() => requests('<Grades>')).toHaveLength(count + 1)
    await pageReady()
  }
  await assignmentDownloadClick('8202')
  await openRubrics()
  // As from another device.
  await sendWSForUpdateRubrics(new Map([['742', '7421']]))
  // The level went to the school without being stored on the device, so the page cannot know of it
  // until the sync.
  await expect.element(level('Method', 'Excellent')).not.toBeChecked()
  await sync()
  await expect.element(level('Method', 'Excellent')).toBeChecked()

  // Only the sending of levels fails, so "Fair" stays waiting while the rubrics can still be
  // fetched. The school keeps 7421, and the sync must not put that over the waiting 7423.
  await setSchoolFaults([{ fault: 'offline', operation: 'Gradings' }])
  await level('Method', 'Fair').click()
  await tap('Save')
  await expect.poll(() => spies.back.mock.calls).toHaveLength(1)
  await openRubrics()
  await sync()
  await expect.element(level('Method', 'Fair')).toBeChecked()
  expect(await storedLevels()).toEqual([{ SelectedGradeId: '7423', UploadedStatus: '0' }])
})

test('an empty package shows nothing of the student before', async () => {
  setKeys({ AssignmentId: 8203 })
  await openStudent('820307')
  await expect.element(field('Answer')).toBeVisible()
  // The first student's answer is visible before the move. It has to vanish for a student whose
  // package is empty, or it would be taken for that student's work.
  await tap('Next student')
  await expect.element(page.getByText('There is no work to show')).toBeVisible()
  await expect.element(field('Answer')).not.toBeInTheDocument()
})

test('if nobody has handed in, there is nothing to download or to mark', async () => {
  // No schedule in the report has this id, so both the download and the page find no student and
  // must say so.
  setKeys({ AssignmentId: 1 })
  await assignmentDownloadClick('1')
  await toastSays('No submitted schedules to download')
  await openStudent()
  expect(alerts()).toEqual(['There is no submission to review.'])
})

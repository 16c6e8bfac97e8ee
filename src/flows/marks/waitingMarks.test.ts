/*
 * Tests the dashboard's button for waiting evaluations and the pop-up behind it, in a real browser
 * page. Each test fills the device's tables, opens the dashboard, ticks schedules and chooses to
 * upload or discard them. It then checks the messages, what the button still counts and the stored
 * rows. Some tests change the sign-in, the network or the waiting marks between opening the page
 * and choosing, since the pop-up must act on the state at that moment.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { sql } from '../../base/sql/sql'
import { ExecArrOfQrys, selectRecords } from '../../database/access'
import { services } from '../../device/services'
import { uploadStudents } from '../../plugin/reviewUploader'
import { setUserLoginDetails } from '../../plugin/storedValues'
import { goOffline, setSchoolFaults, toasts } from '../../testing/device'
import { holdNext, marksAtSchool, workToMark } from '../../testing/marks'
import { prepareReview, resultOnDevice } from '../../testing/reviews'
import { alerts, button, field, open, pageReady, resetDevice, spies, tap } from '../../testing/screen'
import { signInTeacher } from '../../testing/teacher'
import { textsOf } from '../../testing/testPage'
import { TestDownloadClicked } from '../testReview/reviewDownload'
import { isAttemptDownloaded } from '../testReview/reviewRows'
import { ReviewUploadPopup } from './reviewUploadPopup'

const persisted = vi.spyOn(navigator.storage, 'persisted')
/**
 * The spy calls through to the real uploader unless a test gives it a result.
 */
const startUploader = vi.spyOn(services.StartReviewUploader, 'StartReviewUploader')

beforeEach(async () => {
  await resetDevice()
  // Storage counts as persistent by default, so the button warns of cleared data only where a test
  // says otherwise.
  persisted.mockResolvedValue(true)
  await signInTeacher()
})

const waits = { MarksSecured: '8.00', UploadedStatus: '0' }
const [rohan, arjun, zoya] = workToMark.AssignmentReportUserDetails

/**
 * Two assignment rows and one lab activity row wait. Zoya's row does not, which lets a test add a
 * level for her alone.
 */
const threeWaiting = {
  ...workToMark,
  AssignmentReportUserDetails: [{ ...rohan, ...waits }, { ...arjun, ...waits }, { ...zoya }],
  LabActivityReportUserDetails: workToMark.LabActivityReportUserDetails.map(row => ({ ...row, ...waits })),
}

/**
 * Called without tables, it builds on what a test has already put on the device.
 */
const openDashboard = (tables = {}) => open('DashboardNew', { tables, keys: { UserID: 501, storedValues: 1, isSurveyDisplayed: true } })
const labels = () => textsOf('dialog label')

test('shows neither button nor pop-up while nothing waits', async () => {
  await openDashboard(workToMark)
  // Called directly, because there is no button to tap. It must return before it shows anything.
  await ReviewUploadPopup()
  expect(document.querySelector('.waiting-marks, dialog.popup')).toBeNull()
})

test('lists each schedule with its waiting students, and hands over the ticked ones', async () => {
  startUploader.mockResolvedValue({})
  // Six evaluations: three students of the assignment, one lab activity and two tests. Arjun has
  // both marks and a level waiting but counts once, and Zoya counts for her level alone.
  await openDashboard({
    ...threeWaiting,
    UserGrade: ['820204', '820207'].map(scheduleuserid => ({ scheduleuserid, UploadedStatus: '0' })),
    Test: ['1', '2'].map(TestId => ({ TestId, TestName: `Unit ${TestId}`, SubmittedNoStuds: '20' })),
    TestReportUserDetails: ['1', '2'].map(TestId => ({ TestId, ScheduleUserID: `${TestId}01`, ...waits })),
  })
  await tap(/^6 evaluations not sent yet/)
  await tap('Upload')
  // Uploading without a tick brings an alert, and the pop-up then opens again with nothing ticked.
  await expect.poll(alerts).toEqual(['Please select atleast one of the assignment review to upload.'])
  await expect
    .poll(labels)
    .toEqual([
      "Assignment: Grandmother's recipe Evaluated 3/6",
      'Lab Activity: Folding fractions Evaluated 1/6',
      'Test: Unit 1 Evaluated 1/20',
      'Test: Unit 2 Evaluated 1/20',
    ])
  // The second box is ticked and unticked again, which drops the lab activity. The tests are
  // ticked in the order 2, 1, yet are handed over as '1,2', in the order of the list.
  for (const index of [3, 1, 0, 2, 1]) await page.getByRole('checkbox').nth(index).click()
  await tap('Upload')
  await expect.poll(() => startUploader.mock.calls).toEqual([[['8202', '', '1,2']]])
})

test('shows the upload, and then what is left', async () => {
  await openDashboard(threeWaiting)
  // Holds the upload so that the button's state in between can be seen.
  const request = holdNext('request', 'EditReMarkss')
  await tap(/^3 evaluations/)
  await field("Assignment: Grandmother's recipe Evaluated 2/6").click()
  await tap('Upload')
  await expect.element(button(/Uploading/)).toBeVisible()
  request.release()
  // The assignment's two evaluations are gone, and the lab activity that was not ticked is left.
  await expect.element(button('1 evaluation not sent yet Kept safe on this device')).toBeVisible()
})

test('says why nothing was uploaded, and warns of storage that the browser may clear', async () => {
  persisted.mockResolvedValue(false)
  await openDashboard(threeWaiting)
  await setSchoolFaults([{ fault: 'offline', operation: 'EditReMarkss' }])
  await tap(/this browser may clear saved data/)
  await expect.element(page.getByText('Adding the app to your home screen')).toBeVisible()
  await page.getByRole('checkbox').first().click()
  await tap('Upload')
  await expect.poll(toasts).toEqual(['No network connection please try again later'])
  // A lost upload must not lower the count, and the warning about storage stays on the button.
  await expect.element(button(/^3 evaluations not sent yet Upload soon/)).toBeVisible()
})

/**
 * Belongs to teacher 502 while 501 is signed in. It is still listed and can be ticked, but she can
 * neither upload nor discard it.
 */
const byColleague = {
  Assignment: [{ ...workToMark.Assignment[0], UserID: '502' }],
  AssignmentReportUserDetails: [{ ...arjun, ...waits, UserID: '502' }],
}

// Each case must end with exactly one message. The fault strikes once, so only Rohan is named,
// although Arjun waits in the same schedule.
test.each([
  ['everything is sent', threeWaiting, () => {}, 'The evaluations were uploaded.'],
  [
    'the server fails for one student',
    threeWaiting,
    () => setSchoolFaults([{ fault: 'serverError', status: 403, operation: 'EditReMarkss', once: true }]),
    "Rohan D'Souza: Server error, please try again later.",
  ],
  [
    'they are those of a colleague',
    byColleague,
    () => {},
    'None of your own evaluations wait there. Only the teacher who made one can upload it.',
  ],
  [
    'the device has lost the sign-in',
    threeWaiting,
    () => setUserLoginDetails('501', false),
    'You are signed out. Sign in again to upload your evaluations.',
  ],
])('"Upload" ends with a message when %s', async (_, tables, prepare, message) => {
  await openDashboard(tables)
  // Runs after the page has opened, so the sign-in is lost while the dashboard already shows what
  // waits.
  await prepare()
  await tap(/not sent yet/)
  await page.getByRole('checkbox').first().click()
  await tap('Upload')
  await expect.poll(toasts).toEqual([message])
})

test.each(['Upload', 'Discard'])('"%s" says so when the device has uploaded the evaluations by itself meanwhile', async choice => {
  await openDashboard(threeWaiting)
  await tap(/not sent yet/)
  await page.getByRole('checkbox').first().click()
  // Sends both waiting students of the ticked schedule while the pop-up is open. The tick is now
  // out of date, so the pop-up has to read again what waits before it acts.
  await uploadStudents(['820202', '820204'])
  await tap(choice)
  await expect.poll(toasts).toEqual(['The evaluations were uploaded.'])
  expect(alerts()).toEqual([])
})

describe('"Discard"', () => {
  const storedMarks = () =>
    selectRecords(sql`select MarksSecured, UploadedStatus from AssignmentReportUserDetails where ScheduleUserID = 820204`)

  // Returns after the tap, not after the discard, so callers poll for the result or await the
  // pop-up themselves. The first box is the assignment.
  async function discardFirst(): Promise<void> {
    await tap(/not sent yet/)
    await page.getByRole('checkbox').first().click()
    await tap('Discard')
  }

  test("drops the ticked schedule's marks and levels, and brings back the school's values", async () => {
    await openDashboard({ ...threeWaiting, UserGrade: [{ scheduleuserid: '820207', UploadedStatus: '0' }] })
    await discardFirst()
    await expect.element(button(/^1 evaluation not sent yet/)).toBeVisible()
    // The question names Zoya too, of whom only a level waits.
    expect(spies.confirm.mock.lastCall?.[0][0]).toContain("for Rohan D'Souza, Arjun Rao, Zoya Ansari?")
    // The waiting 8.00 gives way to the school's own marks, and the flag is cleared instead of
    // being set to accepted.
    expect(await storedMarks()).toEqual([{ MarksSecured: (await marksAtSchool('820204'))?.[0], UploadedStatus: null }])
  })

  test('keeps marks that the teacher had not changed, also without a network', async () => {
    // MarksWaiting is 0, so only the remarks wait and 8.00 is already the school's value. It can
    // stay without asking the school.
    await openDashboard({ ...workToMark, AssignmentReportUserDetails: [{ ...arjun, ...waits, Remarks: 'Good', MarksWaiting: 0 }] })
    goOffline()
    await discardFirst()
    await expect.poll(storedMarks).toEqual([{ MarksSecured: '8.00', UploadedStatus: null }])
  })

  test('keeps everything when the teacher declines', async () => {
    await openDashboard(threeWaiting)
    // An answer of 1 declines the question.
    spies.confirm.mockResolvedValue(1)
    // Called directly so that the test can await its end. Rows read any earlier would be unchanged
    // in any case and prove nothing.
    const closed = ReviewUploadPopup()
    await page.getByRole('checkbox').first().click()
    await tap('Discard')
    await closed
    expect(await storedMarks()).toEqual([waits])
  })

  test("leaves a colleague's marks alone", async () => {
    await openDashboard(byColleague)
    await discardFirst()
    // The refusal comes as an alert, and the colleague's marks go on waiting.
    await expect.poll(alerts).toEqual([expect.stringContaining('Only the teacher who made one')])
    expect(await storedMarks()).toEqual([waits])
  })

  test("without a network leaves nothing of a test's marks and remarks that could pass for saved", async () => {
    await prepareReview()
    await TestDownloadClicked('8108')
    // Makes one downloaded attempt look evaluated, with remarks that wait.
    await ExecArrOfQrys([
      sql`update AssessmentTrackSubmitted set IsEvaluated = 1 where ScheduleUserID = 810807`,
      sql`update TestReportUserDetails set UploadedStatus = '0', RemarksWaiting = 1, Remarks = 'Good' where ScheduleUserID = 810807`,
    ])
    await openDashboard()
    goOffline()
    await discardFirst()
    await expect.poll(toasts).toContain('The unsent evaluations were discarded.')
    await pageReady()
    // The school's remarks cannot be fetched offline, so the field is emptied rather than left
    // with 'Good', which would look saved once the flag is gone.
    expect(await resultOnDevice('810807')).toMatchObject({ Remarks: '', RemarksWaiting: 0, UploadedStatus: null })
    // The discarded attempt no longer counts as downloaded, as its local evaluation cannot be
    // relied on. The other student's attempt stays.
    expect([await isAttemptDownloaded('810807'), await isAttemptDownloaded('810803')]).toEqual([false, true])
  })
})

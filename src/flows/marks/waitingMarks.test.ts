import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { services } from '../../device/services'
import { setSchoolFaults, toasts } from '../../testing/device'
import { holdNext, workToMark } from '../../testing/marks'
import { alerts, button, field, open, resetDevice, tap } from '../../testing/screen'
import { signInTeacher } from '../../testing/teacher'
import { ReviewUploadPopup } from './reviewUploadPopup'

const persisted = vi.spyOn(navigator.storage, 'persisted')
const startUploader = vi.spyOn(services.StartReviewUploader, 'StartReviewUploader')

beforeEach(async () => {
  await resetDevice()
  persisted.mockResolvedValue(true)
  await signInTeacher()
})

const waits = { MarksSecured: '8.00', UploadedStatus: '0' }
const [rohan, arjun, zoya] = workToMark.AssignmentReportUserDetails

const threeWaiting = {
  ...workToMark,
  AssignmentReportUserDetails: [{ ...rohan, ...waits }, { ...arjun, ...waits }, { ...zoya }],
  LabActivityReportUserDetails: workToMark.LabActivityReportUserDetails.map(row => ({ ...row, ...waits })),
}

const openDashboard = (tables = {}) => open('DashboardNew', { tables, keys: { UserID: 501, storedValues: 1, isSurveyDisplayed: true } })
const labels = () => [...document.querySelectorAll('dialog label')].map(label => label.textContent.trim())

test('shows neither button nor pop-up while nothing waits', async () => {
  await openDashboard(workToMark)
  await ReviewUploadPopup()
  expect(document.querySelector('.waiting-marks, dialog.popup')).toBeNull()
})

test('lists each schedule with its waiting students, and hands over the ticked ones', async () => {
  startUploader.mockResolvedValue({})
  await openDashboard({
    ...threeWaiting,
    UserGrade: ['820204', '820207'].map(scheduleuserid => ({ scheduleuserid, UploadedStatus: '0' })),
    Test: ['1', '2'].map(TestId => ({ TestId, TestName: `Unit ${TestId}`, SubmittedNoStuds: '20' })),
    TestReportUserDetails: ['1', '2'].map(TestId => ({ TestId, ScheduleUserID: `${TestId}01`, ...waits })),
  })
  await tap(/^6 evaluations not sent yet/)
  await tap('Upload')
  await expect.poll(alerts).toEqual(['Please select atleast one of the assignment review to upload.'])
  await expect
    .poll(labels)
    .toEqual([
      "Assignment: Grandmother's recipe Evaluated 3/6",
      'Lab Activity: Folding fractions Evaluated 1/6',
      'Test: Unit 1 Evaluated 1/20',
      'Test: Unit 2 Evaluated 1/20',
    ])
  for (const index of [3, 1, 0, 2, 1]) await page.getByRole('checkbox').nth(index).click()
  await tap('Upload')
  await expect.poll(() => startUploader.mock.calls).toEqual([[['8202', '', '1,2']]])
})

test('shows the upload, and then what is left', async () => {
  await openDashboard(threeWaiting)
  const request = holdNext('request', 'EditReMarkss')
  await tap(/^3 evaluations/)
  await field("Assignment: Grandmother's recipe Evaluated 2/6").click()
  await tap('Upload')
  await expect.element(button(/Uploading/)).toBeVisible()
  request.release()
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
  await expect.element(button(/^3 evaluations not sent yet Upload soon/)).toBeVisible()
})

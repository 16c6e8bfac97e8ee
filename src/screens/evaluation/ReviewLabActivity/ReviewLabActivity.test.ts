/*
 * Tests the review of lab activities in a browser against a simulated school and device. Each test
 * starts from a reset device with a signed-in teacher and fetched schedules, then opens the page
 * for a student by id. The tests follow a fetched copy through its life: when it is dropped, when
 * it is kept, and what happens offline. They also cover entering marks, a narrow screen and
 * opening files on iOS.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { store } from '../../../base/store/store'
import { services } from '../../../device/services'
import { labActivityDownloadClick } from '../../../flows/evaluation/workDownload'
import { fetchSchedules } from '../../../flows/reports/fetchSchedules'
import { listReplyFolders } from '../../../plugin/files'
import { setSchoolFaults, toasts } from '../../../testing/device'
import { marksAtSchool, serveDeviceFiles } from '../../../testing/marks'
import {
  alerts,
  answerLeaveQuestion,
  chooseTab,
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
} from '../../../testing/screen'
import { signInTeacher } from '../../../testing/teacher'
import { elements } from '../../../testing/testPage'

/**
 * Calls reach the real method until a test gives the spy a result.
 */
const iosViewer = vi.spyOn(services.ResourceLauncher, 'launchResource')

// The order matters: the reset comes first so that it does not undo the setup, and the schedules
// are fetched once the teacher and keys are in place.
beforeEach(async () => {
  await resetDevice()
  serveDeviceFiles()
  await signInTeacher()
  setKeys({ UserID: 501, ClassSectionId: 17901, subjectId: 1701100, LabActivityId: 8401 })
  await fetchSchedules({ classSectionId: '17901', subjectId: '1701100' }, { extent: 'all', kind: 'labActivity' })
})

const ZOYA = '840107'
const openZoya = () => open('ReviewLabActivity', { keys: { ScheduleUserId: ZOYA } })
const marks = () => field('Enter Marks :')
/**
 * The requests for student work sent so far. Their number shows whether a page used its stored
 * copy or asked again.
 */
const fetches = () => requests('TeacherReviewLabActivitys')
const toastSays = (text: string) => expect.poll(() => toasts().join()).toContain(text)

test("shows each student's own answers, read-only, and does not keep the fetched copies", async () => {
  await openZoya()
  await expect.element(page.getByText(/^\d\d\/\d\d\/\d{4} \d\d:\d\d:\d\d [AP]M$/)).toBeVisible()
  await chooseTab('Observations')
  // Comparing with a set of just `true` also fails if no input is found, because the set would
  // then be empty.
  expect(new Set(elements('.pack-grid input').map(box => box.hasAttribute('readonly')))).toEqual(new Set([true]))
  await chooseTab('Conclusion')
  const answer = () => (field('Answer').element() as HTMLTextAreaElement).value
  const first = answer()
  const folders = await listReplyFolders()
  // Guards the last check of this test, which would pass without proving anything if there had
  // been no folders to begin with.
  expect(folders).not.toEqual([])

  await tap('Previous student')
  await expect.poll(() => store.get('ScheduleUserId')).not.toBe(ZOYA)
  await pageReady()
  // The next student starts at the first tab, although "Conclusion" was open for the one before.
  await expect.element(page.getByRole('tab', { name: 'Introduction' })).toHaveAttribute('aria-selected', 'true')
  await chooseTab('Conclusion')
  expect(answer()).not.toBe(first)
  // Looks only for the folders noted earlier, so those fetched for the new student do not count.
  // It polls because the removal may finish after the page is ready.
  await expect.poll(async () => (await listReplyFolders()).filter(name => folders.includes(name))).toEqual([])
})

test('a phone shows all facts about the activity', async () => {
  await page.viewport(412, 915)
  await openZoya()
  const facts = elements('.pack-facts dd')
  expect(facts).toHaveLength(6)
  // Collects facts whose right edge lies beyond the 412 pixel wide screen; none may.
  expect(facts.filter(fact => fact.getBoundingClientRect().right > 412)).toEqual([])
})

test('a copy outlives a declined exit, and is kept once its marks have to wait', async () => {
  await openZoya()
  // Answers the next confirmation only, so the exit is declined once and the later one is not
  // affected.
  spies.confirm.mockResolvedValueOnce(1)
  await tap('Exit')
  await expect.poll(() => spies.confirm.mock.calls).toHaveLength(1)
  await pageReady()
  expect(openedPages()).toEqual([])

  // Goes offline after the work was fetched, so the marks cannot be sent and the reopened page has
  // to rely on the stored copy.
  await setSchoolFaults([{ fault: 'offline' }])
  await marks().fill('12')
  await tap('Exit')
  await answerLeaveQuestion('Save')
  await expectOpened('ManageLabActScheduleUser')
  await openZoya()
  await expect.element(page.getByRole('tab', { name: 'Conclusion' })).toBeInTheDocument()
  await expect.element(marks()).toHaveValue('12.00')
  // One request for this student in all: the first opening made it, and reopening added none.
  expect([fetches().filter(request => request.includes(ZOYA)).length, alerts()]).toEqual([1, []])
})

test('a tap empties the marks, which return unless new ones are typed', async () => {
  await open('ReviewLabActivity', { keys: { ScheduleUserId: '840101' } })
  // Remembered as shown, with two decimals, to compare after the field was emptied and left.
  const stored = (marks().element() as HTMLInputElement).value
  expect(stored).toMatch(/^\d+\.\d\d$/)
  await marks().click()
  await expect.element(marks()).toHaveValue('')
  // Choosing another tab takes the focus away from the field without anything having been typed.
  await chooseTab('Remarks')
  await expect.element(marks()).toHaveValue(stored)

  await marks().fill('7.5')
  await field('Student remarks').fill('Fold it again.')
  await tap('Save')
  await toastSays('updated successfully')
  // The typed 7.5 arrives at the school as 7.50.
  expect(await marksAtSchool('840101', 'LabActivityReport')).toEqual(['7.50', 'Fold it again.'])
})

test('work that could not be fetched cannot be marked, and can be asked for again', async () => {
  await setSchoolFaults([{ fault: 'offline' }])
  await openZoya()
  await expect.element(page.getByText('This work could not be loaded')).toBeVisible()
  // The marks field must be absent, not merely empty, so that unseen work cannot be marked.
  await expect.element(marks()).not.toBeInTheDocument()
  await setSchoolFaults([])
  await tap('Try again')
  await expect.element(page.getByRole('tab', { name: 'Introduction' })).toBeVisible()
})

test('one request downloads everybody who handed in, and a failed one keeps that download', async () => {
  await labActivityDownloadClick('8401')
  // A list with the single number 6 means one request naming six students. Two requests would give
  // two numbers.
  expect(fetches().map(request => request.match(/ScheduleUserId=/g)?.length)).toEqual([6])
  // Still in force when the page opens below, so the tab can appear only if the copies of the
  // first download survived the failed one.
  await setSchoolFaults([{ fault: 'offline' }])
  await expect(labActivityDownloadClick('8401')).rejects.toThrow()
  await openZoya()
  await expect.element(page.getByRole('tab', { name: 'Introduction' })).toBeVisible()
})

test("on iOS the work is fetched, and a student's file opens", async () => {
  // Replaces the native viewer with an empty result, so the test can inspect what it was asked to
  // open.
  iosViewer.mockResolvedValue({ userID: '', suID: '', assetID: '', TrackingHistory: [] })
  await open('ReviewLabActivity', { keys: { ScheduleUserId: ZOYA }, settings: { platform: 'ios' } })
  await chooseTab('Conclusion')
  await tap('View My lab record.pdf')
  // Accepts the spaces in the file name either plain or encoded as %20. The student's id in the
  // path shows that the file comes from that student's folder.
  await expect.poll(() => iosViewer.mock.lastCall?.[0][0]).toMatch(/\/840107\/Resources\/My( |%20)lab( |%20)record\.pdf$/)
})

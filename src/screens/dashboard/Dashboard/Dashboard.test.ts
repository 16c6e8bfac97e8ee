/*
 * Checks the two halves of the dashboard: the periods of today's timetable and the pending work of
 * a chosen course. The tests of periods stop the clock, open the page on a stored month and read
 * the state of each period. The tests of work pick a class and a subject and tap GO, against a
 * stubbed school whose replies can be held back or made to fail. Clock and faults have to be set
 * before the step that they should affect.
 */
import { beforeEach, expect, test } from 'vitest'
import { type StoredKey, store } from '../../../base/store/store'
import { pageHandlers } from '../../../frame/lifecycle/page'
import { encryptSenData } from '../../../plugin/encryption'
import { changeAtSchool, goOffline, setSchoolFaults, toasts } from '../../../testing/device'
import { pick, pickedEntries, picker } from '../../../testing/listPages'
import {
  button,
  expectOpened,
  open,
  openedPages,
  pageReady,
  requests,
  resetDevice,
  setKeys,
  setSettings,
  tap,
} from '../../../testing/screen'
import { holdRequest } from '../../../testing/stubbedReplies'
import { signInTeacher } from '../../../testing/teacher'
import { elements, textsOf } from '../../../testing/testPage'
import { periodRow, periodStates, selectedPeriods, stopClockAt, storedMarch } from '../../../testing/timetable'
import '../../../ui/theme/base.css'

beforeEach(async () => {
  await resetDevice()
  setSettings({ isZORVThemeRequired: false })
})

/**
 * On 5 March the page should list periods 1, 2 and 3 by their start, though 3 is stored first. Row
 * 4 belongs to another user, and row 5 to the next day.
 */
const day = storedMarch(
  periodRow('3', '10:00:00', '10:40:00', { IsMarked: 'True', ClassSecName: 'VII-B' }),
  periodRow('1', '00:00:00', '09:00:00'),
  periodRow('2', '09:20:00', '10:00:00'),
  periodRow('4', '09:20:00', '10:00:00', { UserID: '502' }),
  periodRow('5', '09:00:00', '09:40:00', { StartDate: '2027/03/06', EndDate: '2027/03/06' }),
)

/**
 * The clock is stopped before the page opens, so that the states belong to exactly this second.
 */
async function openAt(time: string) {
  stopClockAt(`2027/03/05 ${time}`)
  await open('Dashboard', day)
}

const ENDED = 'Not completed, Preview'

// Period 2 ends and period 3 starts at 10:00:00. At that second both count as running and the
// earlier one is selected; one second later 2 has ended and 3 is selected. Period 3 is marked, but
// reads 'Completed' only once it has started. With no period running, the first is selected. From
// 23:58:00 the list is that of the next day, so only period 5 remains.
test.each([
  ['09:59:59', [ENDED, 'Ongoing, Take Class', 'Yet to start, Preview'], 'schedule2'],
  ['10:00:00', [ENDED, 'Ongoing, Take Class', 'Completed, Take Class'], 'schedule2'],
  ['10:00:01', [ENDED, ENDED, 'Completed, Take Class'], 'schedule3'],
  ['23:57:59', [ENDED, ENDED, 'Completed, Preview'], 'schedule1'],
  ['23:58:00', ['Yet to start, Preview'], 'schedule5'],
])('lists the stored periods at %s', async (time, states, selected) => {
  await openAt(time)
  // The empty list of requests shows that the periods came from the stored month.
  expect([periodStates(), selectedPeriods(), requests('GetTimeTables')]).toEqual([states, [selected], []])
})

test('opens the running period with its keys, and selects it again on return', async () => {
  await openAt('10:00:00')
  // A leftover value, which the tap has to replace with 'Dashboard'.
  setKeys({ BackPage: 'Login' })
  await tap(/^Take Class: VII-B/)
  await expectOpened('TeachingConectResoursceSharing')
  // The asset name contains an apostrophe and a tag, which must reach the store unchanged.
  const expected = {
    ResSharMode: 'Launch',
    BackPage: 'Dashboard',
    classSubName: 'VII-B |Science',
    startEndTime: '10:00AM - 10:40AM',
    startingDate: '5-Mar-2027',
    LessonPlanAssetName: "A leaf's <b>kitchen",
    subjectId: '1702100',
    planclasid: '1702',
    scheduleDetailId: '3',
    lessonPlanAssetId: '170201501',
  } satisfies Partial<Record<StoredKey, string>>
  expect({ ...localStorage }).toMatchObject(expected)
  // At 10:00:00 a first visit would select period 2, so the selection of 3 has to come from the
  // visit before.
  await open('Dashboard')
  expect(selectedPeriods()).toEqual(['schedule3'])
})

test('the time of the tap decides the mode, and only teaching needs the classroom', async () => {
  setSettings({ isLiveClassRequired: true })
  // Period 2 is running at this time, so the tap means teaching, which is refused without the
  // classroom.
  await openAt('09:30:00')
  await tap(/^Take Class/)
  await expect.poll(toasts).toContain('Not connected to server please to try to Launch the Class after some time')
  expect(openedPages()).toEqual([])
  // The page is not opened again, and its button still reads "Take Class". Period 2 has ended by
  // now, so the tap opens a preview, which does not need the classroom.
  stopClockAt('2027/03/05 10:00:01')
  await tap(/^Take Class/)
  await expectOpened('TeachingConectResoursceSharing')
  expect(store.get('ResSharMode')).toBe('Preview')
})

test('offline it shows the stored day, but opens no period', async () => {
  // The connection goes before the page opens, so the periods can only come from the device.
  goOffline()
  await openAt('09:30:00')
  await expect.poll(toasts).toContain('No network connection please try again later')
  await expect.element(button('GO')).toBeDisabled()
  await tap(/^Take Class/)
  await expect.poll(toasts).toContain('Network is not available, please try to Launch/Preview the Class after some time')
  expect(openedPages()).toEqual([])
})

test.each(['Dashboard', 'DashboardNew'] as const)('%s downloads a new month', async name => {
  stopClockAt('2027/04/01 10:00:00')
  await open(name, day)
  // The stored value joins the user id and the month. The stored rows cover only March, so April
  // has to be downloaded.
  await expect.poll(() => store.get('timetableMonth')).toBe('501 2027/04')
})

test('a month that a bad connection holds up leaves the page usable, and its periods follow without moving the pickers', async () => {
  // Lengthens the school's texts, so that the check for entries wider than their box has something
  // to catch.
  await changeAtSchool('textEnding', { ending: ', told once more for those who were away' })
  // The reply waits until `release` is called. Until then the page must show its progress bar and
  // still let a class be picked.
  const release = holdRequest('GetTimeTables')
  await open('Dashboard', { keys: { UserID: 501 } })
  expect(elements('.today progress')).toHaveLength(1)
  await pick('Class', 'VII-A')
  const position = () => picker('Class').element().getBoundingClientRect().top
  const before = position()
  release()
  await expect.poll(() => elements('.period-entry').length).toBeGreaterThan(0)
  // The pickers must not jump when the periods arrive, or a tap could land on the wrong control.
  expect(position()).toBe(before)
  const spilling = elements('.period-entry').filter(({ scrollWidth, clientWidth }) => scrollWidth > clientWidth)
  expect(spilling).toEqual([])
})

test('a page that was open overnight lists the periods of the new day when the app returns', async () => {
  await openAt('10:00:00')
  stopClockAt('2027/03/06 08:00:00')
  // Calls the page's handler directly, as when the app returns from the background. The clock now
  // reads 6 March, 08:00, so period 5 at 09:00 has yet to start.
  await pageHandlers().fetchServerTimeWhenDeviceInBackground?.()
  expect([periodStates(), selectedPeriods()]).toEqual([['Yet to start, Preview'], ['schedule5']])
})

test('the work of a class that the teacher has lost gives way to that of the selected period', async () => {
  // The remembered section 17909 is not among the teacher's classes, so the heading has to name
  // the class of a period instead.
  await open('Dashboard', { keys: { UserID: 501, DashboardClassSectionId: 17909, DashboardsubjectId: 1709100 } })
  await expect.poll(() => textsOf('.assigned-work > h2')).toEqual([expect.stringMatching(/^VII-/)])
})

test('the work is that of the tapped period until "GO" chooses another, and is counted once it was asked for', async () => {
  // Period 1 is running, so its class, VII-A, is the first whose work is shown.
  stopClockAt('2027/03/05 09:30:00')
  const otherSection = { ClassSecId: '17902', ClassSecName: 'VII-B' }
  await open('Dashboard', storedMarch(periodRow('1', '09:20:00', '10:00:00'), periodRow('2', '10:00:00', '10:40:00', otherSection)))
  const work = () => textsOf('.assigned-work > h2, .assigned-work [role=tab] strong, #noScheduleData :is(h2, p)')
  // Work that was never asked for gets this invitation and no counts, so that it is not mistaken
  // for no work.
  const unasked = ['See what waits for you', 'Choose a class and a subject, then tap GO.']
  expect(work()).toEqual(['VII-A | Science', ...unasked])
  await tap('VII-B | Science')
  await expect.poll(work).toEqual(['VII-B | Science', ...unasked])
  await pick('Class', 'VII-A')
  await pick('Subject', 'English')
  await tap('GO')
  // After GO the zeros are real counts, and the notice says that nothing is pending.
  const chosen = ['VII-A | English', '0', '0', '0', 'No pending work to show']
  await expect.poll(work).toEqual(chosen)
  await tap('VII-A | Science')
  // Waits for the page to settle, so that a late change of the work would be noticed.
  await pageReady()
  expect(work()).toEqual(chosen)
  // The other dashboard's class goes into the same keys.
  setKeys({ ClassSectionIdDropDown: 17902, subjectIdDropDown: '' })
  await open('Dashboard')
  expect([work(), pickedEntries()]).toEqual([chosen, ['VII-A', 'English']])
})

test('a month that cannot be loaded is no free day', async () => {
  stopClockAt('2027/04/01 10:00:00')
  // `once` limits the fault to the first request, so "Try again" gets a proper reply.
  await setSchoolFaults([{ fault: 'serverError', operation: 'GetTimeTables', once: true }])
  await open('Dashboard', day)
  await expect.poll(() => textsOf('.today h2')).toEqual(["Today's Schedule(s)", 'This list could not be loaded'])
  await tap('Try again')
  await expect.poll(() => store.get('timetableMonth')).toBe('501 2027/04')
  await expect.poll(() => textsOf('.today h2')).not.toContain('This list could not be loaded')
})

test('work that cannot be loaded is not taken for none', async () => {
  await open('Dashboard', { keys: { UserID: 501 } })
  await pick('Class', 'VII-A')
  await pick('Subject', 'Mathematics')
  // Set only after both picks, so that the failure falls on the request that GO makes.
  await setSchoolFaults([{ fault: 'serverError' }])
  await tap('GO')
  await expect.element(button('Try again')).toBeVisible()
})

// Lab activities add a fourth tab to the other three.
test.each([
  [true, 4],
  [false, 3],
])('a first visit fetches the classes, and GO their work; lab activities %s', async (isLabactivityRequired, tabCount) => {
  await open('Dashboard', { keys: { UserID: 501 }, settings: { isLabactivityRequired } })
  expect(textsOf('#classTeacher')).toEqual(['Class Teacher | VII-A'])
  await pick('Class', 'VII-A')
  // Without a subject GO only asks for one.
  await tap('GO')
  await expect.poll(toasts).toContain('Please Select Subject')
  await pick('Subject', 'Mathematics')
  await tap('GO')
  await expect.poll(() => elements('.work-card').length).toBeGreaterThan(0)
  expect(elements('[role=tab]')).toHaveLength(tabCount)

  // Cards that stay on the screen still open with their own subject's plan.
  await pick('Subject', 'Science')
  elements('.work-card button')[0]?.click()
  await expectOpened('ManageTestScheduleUser')
  expect([store.get('planclasid'), store.get('SubjectName')]).toEqual(['1701', 'Mathematics'])
})

test('Sync keeps the chosen class, and downloads the month even without a subject', async () => {
  await signInTeacher()
  const [Password = ''] = await encryptSenData(['teacher'])
  await open('Dashboard', { keys: { UserID: 501, loginName: 'teacher', Password } })
  // Only the class is picked; the subject picker keeps its label 'Subject', which the last check
  // expects again after the sync.
  await pick('Class', 'VII-B')
  await tap('Menu')
  await tap('Sync')
  // Shows that the sync has begun. Without this wait, `pageReady` could be satisfied by the page
  // as it was before.
  await expect.poll(() => store.get('dashboardSyncClicked')).toBe('1')
  await pageReady()
  // Each kind of request is counted twice: once for the first visit and once for the sync.
  expect([requests('<Subjects>').length, requests('GetTimeTables').length, pickedEntries()]).toEqual([2, 2, ['VII-B', 'Subject']])
})

test('Sync says so if the school does not answer', async () => {
  await signInTeacher()
  const [Password = ''] = await encryptSenData(['teacher'])
  await open('Dashboard', { keys: { UserID: 501, loginName: 'teacher', Password } })
  // The first download must be over before the school goes silent. Otherwise its own failure could
  // add a message, and the check expects exactly one.
  await expect.poll(() => store.get('timetableMonth')).not.toBe('')
  await setSchoolFaults([{ fault: 'offline' }])
  await tap('Menu')
  await tap('Sync')
  await expect.poll(toasts).toEqual(['No network connection please try again later'])
})

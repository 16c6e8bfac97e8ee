/*
 * Runs the home page in a real browser against a simulated device and school. The setup before
 * each test gives a teacher three classes, a fresh synchronisation and a survey that counts as
 * already offered, so that a test meets the demand to synchronise or the survey only if it asks
 * for them. Most tests then open the page, act as the teacher or call the window functions that
 * report the end of a download, and look at the page, the store and the calls to the device
 * services. Much of this happens asynchronously, so such results are polled.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { store } from '../../../base/store/store'
import { formatDate } from '../../../base/time/dates'
import { services } from '../../../device/services'
import { storeValue } from '../../../device/storage/storedValues'
import { plotUnderEvaluateSchedule } from '../../../flows/assignedWork/scheduleCards'
import { listSchedules } from '../../../flows/assignedWork/scheduleLists'
import { callSubjectAPI } from '../../../flows/classes/subjects'
import { openFromDashboard } from '../../../flows/timetable/openPeriod'
import { periodsOfDay } from '../../../flows/timetable/timetablePeriods'
import { goTo } from '../../../frame/navigation/destinations'
import { fillTables, goOffline, setSchoolFaults, toasts } from '../../../testing/device'
import { holdNext } from '../../../testing/marks'
import { open, pageReady, resetDevice } from '../../../testing/screen'
import { signInTeacher } from '../../../testing/teacher'
import { waitUntil } from '../../../testing/waits'
import { isSurveyOpen, offerSurveyOnce } from './survey'

const UserID = '501'
const DAY = 86_400_000

beforeEach(async () => {
  await resetDevice()
  // The download itself does nothing here. Tests that need its outcome fill the tables and call
  // the window function that reports it.
  vi.spyOn(services.Downloader, 'Sync').mockResolvedValue()
  store.set('UserID', UserID)
  store.set('organizationId', '7')
  store.set('isSurveyDisplayed', true)
  store.set('ClassSectionId', 'VII-A')
  // IX-B deliberately has no subjects, since Kannada belongs to IX-A. VII-A has a subject, and
  // Level 1-A is pre-primary and shows themes.
  await fillTables({
    ClassSection: [sectionRow('7', 'VII-A'), sectionRow('9', 'IX-B'), sectionRow('1', 'Level 1-A')],
    Subject: [
      { ...subjectRow('7', 'VII-A', 'Science'), subjectBGColor: '#00796b', ChapterCount: '3' },
      subjectRow('9', 'IX-A', 'Kannada'),
      { ...subjectRow('1', 'Level 1-A', 'English', '11'), classType: 'Pre-KG' },
    ],
    Theme: [{ UserID, PlanClassId: 11, ThemeName: 'Animals', QuestionCount: '10' }],
    LicenseTracking: ['Science', 'Kannada', '11'].map(SubjectID => ({ UserID, SubjectID, Downloaded: 1, isUserTaged: 1 })),
  })
  // Without a recent time of synchronisation the page would demand one before showing any tiles.
  await lastSynchronised(0)
})

/**
 * The class name is the part before the hyphen: "VII-A" gives "VII", and "Level 1-A" gives "Level
 * 1".
 */
const sectionRow = (ClassId: string, name: string) => ({
  UserID,
  ClassId,
  ClassSectionID: name,
  ClassSectionName: name,
  ClassName: name.split('-')[0],
  isUserTaged: 1,
})

/**
 * The plan id defaults to the subject's name, which is also how the licences above refer to it.
 * English gets 11 instead, to match the PlanClassId of its theme.
 */
const subjectRow = (ClassId: string, ClassSectionID: string, subjectname: string, planclasid = subjectname) => ({
  UserID,
  ClassId,
  ClassSectionID,
  subjectname,
  planclasid,
  subjectid: `id of ${subjectname}`,
  isUserTaged: 1,
})

const visit = () => open('DashboardNew')

/**
 * Takes the age of the last synchronisation in milliseconds: 0 means just now, and 16 * DAY is old
 * enough to be overdue.
 */
const lastSynchronised = (ago: number) => fillTables({ UserActivity: [{ UserID: Number(UserID), LastSyncTime: String(Date.now() - ago) }] })

const choose = (name: string) => page.getByLabelText('Class').selectOptions(`Class ${name}`)
const button = (name: string | RegExp) => page.getByRole('button', { name })

/**
 * Looks at the latest call only, so a test can open several pages one after the other.
 */
const opened = (name: string) => expect.poll(() => services.App.open).toHaveBeenLastCalledWith([name])

test('every class shows its subjects or themes, and is stored for the following pages', async () => {
  await visit()
  await button('Science 3 chapters').click()
  await opened('LessonandLearning')
  // The names mislead: subjectId holds the plan id, and the subject's own id is in classSubjectId.
  expect(localStorage).toMatchObject({ ClassId: '7', ClassName: 'VII', subjectId: 'Science', classSubjectId: 'id of Science' })

  await choose('Level 1-A')
  await button('Animals 10 questions').click()
  // The subjectId of the Science tile has to be emptied, because a theme does not belong to a
  // single subject.
  expect(localStorage).toMatchObject({ ClassId: '1', classType: 'Pre-KG', ThemeName: 'Animals', subjectId: '' })

  await choose('IX-B')
  await expect.element(page.getByText('You are not tagged to any subjects !')).toBeVisible()
  expect(document.querySelector('.tile')).toBeNull()
})

const otherCourse = { classSectionId: 'IX-B', subjectId: '9' }
test.each([
  ['Class Reports', () => goTo('classReports')],
  ['work to mark', async () => (await listSchedules('Test', otherCourse)).map(test => plotUnderEvaluateSchedule(test, 'Dashboard').open())],
  ['a period', async () => (await periodsOfDay(Date.now())).map(openFromDashboard)],
])('%s of another class leaves the chosen one on the home page', async (_, openOther) => {
  await fillTables({
    Test: [{ UserID, TestId: '1', ClassSectionID: 'IX-B', subjectid: '9', status: 'Pending' }],
    TimeTableSchedules: [{ UserID, ClassSecId: 'IX-B', SubjectId: '9', StartDate: formatDate(Date.now(), 'yyyy/MM/dd') }],
  })
  await visit()
  await openOther()
  // Makes sure that the other class has really been stored. Without this step the last expectation
  // would also hold if nothing had happened.
  await expect.poll(() => store.get('ClassSectionId')).not.toBe('VII-A')
  await visit()
  expect(store.get('ClassSectionId')).toBe('VII-A')
})

test('a long word in a name does not scroll the page sideways', async () => {
  await page.viewport(320, 640)
  store.set('UserFullName', 'Venkatanarasimharajuvaripeta')
  await visit()
  expect(document.documentElement.scrollWidth).toBe(320)
})

test('while another class opens, nothing of the class before can be tapped', async () => {
  await visit()
  await choose('IX-B')
  // The change to IX-B has to be finished first, otherwise the page could still be inert from it
  // and the check below would prove nothing.
  await waitUntil(() => document.documentElement.dataset.state === 'ready')
  const selector = page.getByLabelText('Class').element() as HTMLSelectElement
  selector.selectedIndex = 0
  // The event is sent directly, with no await before the expectation, so that the page is examined
  // at the very start of the change. A simulated choice would give it time to finish.
  selector.dispatchEvent(new Event('change'))
  expect(document.querySelector('main')?.inert).toBe(true)
})

test('the tiles are drawn without waiting for the school', async () => {
  // A promise that never settles stands for a school that never answers, so any wait for it would
  // keep the tiles away.
  vi.spyOn(window, 'fetch').mockReturnValue(new Promise(() => {}))
  await visit()
  await expect.element(button('Science')).toBeEnabled()
})

test('a visit counts in the usage records from the start, although the school takes its time', async () => {
  store.set('isApplicationUsageTrackingRequired', 1)
  // Holds back the reply with the server time until it is released, which shows that the tracking
  // starts before that reply.
  const time = holdNext('reply', 'GET_SERVER_TIME')
  await visit()
  await expect.poll(() => store.get('trackingStatus')).toBe('1')
  time.release()
})

test.each([
  ['all is well', []],
  ['the school cannot be reached', [{ fault: 'offline' }]],
  ['the server is out of order', [{ fault: 'serverError' }]],
  ['no reply can be read', [{ fault: 'noXml' }]],
  ['a zip arrives damaged', [{ fault: 'brokenZip' }]],
])('a synchronisation that is overdue is demanded when %s', async (_, faults) => {
  await setSchoolFaults(faults)
  await lastSynchronised(16 * DAY)
  await visit()
  await expect.poll(() => services.Dialogs.alert).toHaveBeenCalledWith(['App is not synced recently. Click ok to sync.', 'Alert', 'OK'])
  await expect.poll(() => services.Downloader.Sync).toHaveBeenCalledWith([['All']])
})

test('an overdue synchronisation is demanded before any tile or answer, and only a success brings the tiles', async () => {
  vi.spyOn(window, 'fetch').mockReturnValue(new Promise(() => {}))
  await lastSynchronised(16 * DAY)
  await visit()
  expect(services.Downloader.Sync).toHaveBeenCalledExactlyOnceWith([['All']])
  expect(document.querySelector('.tile')).toBeNull()

  // The page itself puts these functions on window for the downloader to call. If one were absent,
  // the optional call would do nothing and the expectations after it would fail.
  window.errorLogPopUp?.('No network', 'network')
  await button('Cancel').click()
  await expect.poll(() => document.querySelector('.sync-cover')).toBeNull()
  await pageReady()
  // Cancelling removes the cover but not the demand: even the class selector stays away, and
  // "Sync" is the way on.
  expect(document.querySelector('.tile, select')).toBeNull()
  await button('Sync').click()
  // The first call came from the visit, the second from the button.
  await expect.poll(() => services.Downloader.Sync).toHaveBeenCalledTimes(2)
  window.syncCompleted?.()
  await expect.element(button('Science')).toBeVisible()
})

test('a teacher who was deactivated during a silent synchronisation gets no tiles, but the sign-in', async () => {
  await signInTeacher()
  await setSchoolFaults([{ fault: 'accountDeactivated' }])
  // Leaves the event as a silent synchronisation would have stored it, for the visit to find.
  storeValue('accountEvent', 'syncLoginAuthFailed')
  await visit()
  await opened('Login')
  expect(document.querySelector('.tile')).toBeNull()
})

test('offline, an overdue synchronisation stops the teacher from going on', async () => {
  goOffline()
  await lastSynchronised(16 * DAY)
  await visit()
  await expect.poll(() => services.App.exit).toHaveBeenCalledOnce()
  expect(services.Dialogs.alert).toHaveBeenCalledWith(['App is not synced recently. Please Connect to network. ', 'Alert', 'OK'])
})

test('the dashboard shows what a synchronisation has brought', async () => {
  await visit()
  // Only the subject has to be added, since the setup already holds a licence for Kannada.
  await fillTables({ Subject: [subjectRow('7', 'VII-A', 'Kannada')] })
  window.syncCompleted?.()
  await expect.element(button('Kannada')).toBeVisible()
})

test('a teacher is asked once to take part in a survey, and can come back to it', async () => {
  store.set('isSurveyDisplayed', false)
  await visit()
  await button('May be later').click()
  await visit()
  await button('Survey').click()
  const network = goOffline()
  await button('Yeah, Sure').click()
  await expect.poll(toasts).toEqual(['No network connection please try again later'])
  // The question is still open after the failed attempt, so the same button can be tapped again
  // once the network is back.
  network.mockReturnValue(true)
  await button('Yeah, Sure').click()
  await opened('intermediate_page')
  expect(localStorage).toMatchObject({ FromPage: 'survey', surveyScheduleUserId: '8501', currentPage: 'DashboardNew' })
})

test('the survey is not offered over a menu or a synchronisation, but later', async () => {
  store.set('isSurveyDisplayed', false)
  document.body.innerHTML = '<dialog open>A synchronisation</dialog>'
  await offerSurveyOnce()
  expect(document.querySelector('.popup')).toBeNull()
  // The mark must stay unset, since a set one would keep the survey from being offered later.
  expect(store.get('isSurveyDisplayed')).toBe('false')
})

test.each([
  ['an open one', '501', true],
  ['a closed one', '502', false],
  ['none', '503', false],
])('of the surveys, only an open one counts: %s', async (_, teacher, isOpen) => {
  store.set('UserID', teacher)
  const reply = await callSubjectAPI()
  // A missing reply fails all three cases, also those that expect false, because toBe does not
  // take undefined for false.
  expect(reply && isSurveyOpen(reply)).toBe(isOpen)
})

test('a subject that is new at the school is fetched once its class is on the device, and then shown', async () => {
  // The licence names a subject that has no row in the Subject table, which is what makes the page
  // ask for the missing subjects.
  await fillTables({ LicenseTracking: [{ UserID, ClassId: '17', SubjectID: '1701', Downloaded: 1, isUserTaged: 1 }] })
  await visit()
  await waitUntil(() => vi.mocked(services.Downloader.Sync).mock.calls.length)
  expect(services.Downloader.Sync).toHaveBeenCalledExactlyOnceWith([['SUBJECT_DETAILS', 'MISSING_SUBJECTS'], 0])

  // Plays the part of the download: both the subject and its licence have to be there before the
  // page is told, or the tile would not appear.
  await fillTables({
    Subject: [subjectRow('7', 'VII-A', 'Art')],
    LicenseTracking: [{ UserID, SubjectID: 'Art', Downloaded: 1, isUserTaged: 1 }],
  })
  window.subjectsChanged?.(['Art (Class VII)'])
  await expect.element(button('Art')).toBeVisible()
  expect(toasts()).toEqual(['New on this device: Art (Class VII)'])
})

test('while changed subjects are read, no subject can be tapped, since its keys would be overwritten', async () => {
  await visit()
  window.subjectsChanged?.([])
  // Read right after the call, without an await, since the page is inert only while it reads.
  expect(document.querySelector('main')?.inert).toBe(true)
  // Lets the reading finish, so that it does not run on into the next test.
  await pageReady()
})

test('without a network the classes are there, and what needs the school says so', async () => {
  goOffline()
  await visit()
  await button('Manage Assignment').click()
  await expect.poll(toasts).toEqual(['No network connection please try again later'])
  expect(services.App.open).not.toHaveBeenCalled()
  // The refused tap must leave no trace of a chosen activity for other pages to find.
  expect(store.get('ActivityClicked')).toBe('')
})

test('without a network "Manage Assignment" opens once a test is downloaded', async () => {
  goOffline()
  await fillTables({ AssessmentTrackSubmitted: [{ QuestionID: 1, ScheduleUserID: 27, ViewType: 'Review', mode: 'downloaded' }] })
  await visit()
  await button('Manage Assignment').click()
  await opened('AssignedDataDetails')
})

test.each([
  ['Profile', 'Dashboard'],
  ['Login', 'Login'],
])('a visit after a Sync of the classic dashboard demands no other, and turns the way back %s into %s', async (BackPage, expected) => {
  // The synchronisation is overdue on purpose: only the key left by the classic dashboard can
  // explain that the tiles appear without a demand.
  await lastSynchronised(16 * DAY)
  await open('DashboardNew', { keys: { dashboardSyncClicked: 1, BackPage } })
  await expect.element(button('Science')).toBeVisible()
  // The key is used up by the visit, so it excuses one visit and not the following ones.
  expect([store.has('dashboardSyncClicked'), store.get('BackPage')]).toEqual([false, expected])
})

/*
 * Tests the class download page and the functions that supply its data. The first part fills
 * tables and checks the classes, their download states and the estimated times directly. The
 * second part opens the page, taps its buttons and plays the device's progress and error events
 * through handlers on `window`. The calls of the mocked downloader and the key
 * `isClassDownloading` show whether a download is regarded as running.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { lendChosenCourse, restoreChosenCourse } from '../../../base/store/chosenCourse'
import { store } from '../../../base/store/store'
import { services } from '../../../device/services'
import { fillTables, goOffline, toasts } from '../../../testing/device'
import { expectOpened, open, resetDevice } from '../../../testing/screen'
import { waitFor } from '../../../testing/waits'
import { classesOf, classOnDevice, estimatedMinutes } from './DownloadSubjectData.data'

const sync = vi.spyOn(services.Downloader, 'Sync')
const startDownload = vi.spyOn(services.Downloader, 'getDownloadedSubjectStatus')
const cancelDownload = vi.spyOn(services.Downloader, 'stopServerSyncService')
const reportError = vi.spyOn(services.Downloader, 'getErrorLogInfo')

const UserID = '501'

beforeEach(async () => {
  await resetDevice()
  store.set('isClassDownloading', false)
  store.set('UserID', UserID)
  // Each downloader call resolves at once without result, so a download makes progress only
  // through the events that a test sends.
  for (const call of [sync, startDownload, cancelDownload, reportError]) call.mockResolvedValue()
})

/** The `Downloaded` flags of a subject's content, lesson plans and tests. An omitted flag has no row. */
type Notes = readonly [content: number, lessonPlans?: number, tests?: number]

/**
 * Derives the names from one text: "VII-A" gives the class "VII" and the section id "id of VII-A".
 */
const section = (ClassId: string, ClassSectionName: string) => {
  const [ClassName] = ClassSectionName.split('-')
  return { UserID, ClassId, ClassName, ClassSectionName, ClassSectionID: `id of ${ClassSectionName}` }
}

const seven = section('17', 'VII-A')

/**
 * By default the subject belongs to class VII-A, is assigned to the teacher and has no content
 * yet.
 */
async function addSubject(planclasid: string, subjectname: string, { notes = [0] as Notes, of = seven, isUserTaged = 1 } = {}) {
  const { ClassId, ClassSectionID } = of
  // An undefined flag gives no row at all, which the query's left joins must count as 0, just like
  // a stored 0.
  const note = (Downloaded?: number) => (Downloaded === undefined ? [] : [{ ClassId, PlanClassId: planclasid, Downloaded }])
  // `planclasid` also serves as the subject's id and, as a number, as its place in the order.
  await fillTables({
    ClassSection: [of],
    Subject: [{ UserID: of.UserID, ClassId, ClassSectionID, planclasid, subjectid: planclasid, subjectname, orderId: Number(planclasid) }],
    LicenseTracking: [{ UserID: of.UserID, ClassId, SubjectID: planclasid, Downloaded: notes[0], isUserTaged }],
    PrepackgedLessonPlanDownload: note(notes[1]),
    PrepackgedTestDownload: note(notes[2]),
  })
}

// A subject's flags are added up: 0 is "nothing", 3 is "all" and anything between is "part", so
// [1, 1, 0] with its sum of 2 is "part". A class takes the state that its subjects share. With [1,
// 1, 1] and [0] the states are "all" and "nothing", which differ and so make "part".
test.each<[onDevice: string, subjects: Notes[]]>([
  ['all', [[1, 1, 1]]],
  [
    'all',
    [
      [1, 1, 1],
      [1, 1, 1],
    ],
  ],
  ['nothing', [[0, 0, 0]]],
  ['nothing', [[0], [0, 0]]],
  ['part', [[1]]],
  ['part', [[1, 1, 0]]],
  ['part', [[0, 1, 0]]],
  ['part', [[1, 1, 1], [0]]],
  [
    'part',
    [
      [1, 1, 1],
      [1, 0, 1],
    ],
  ],
])('%s of a class is on the device with %j', async (onDevice, subjects) => {
  // The index becomes the id, which keeps subjects of the same name apart.
  for (const [index, notes] of subjects.entries()) await addSubject(String(index), 'Science', { notes })
  expect((await classesOf(UserID)).map(classOnDevice)).toEqual([onDevice])
})

test('lists the classes that the teacher has now, each once, with the subjects of all its sections', async () => {
  // Class 9 must come before 10, which holds for numbers but not for texts.
  const [nine, tenA, tenB] = [section('9', 'IX-A'), section('10', 'X-A'), section('10', 'X-B')]
  await addSubject('2', 'Hindi', { of: tenB })
  // Exists only in section X-B. Rows are sorted by section name before `orderId`, so it comes
  // after Hindi, which X-A has too, although its own number is lower.
  await addSubject('1', 'Children&#39;s Literature', { of: tenB })
  await addSubject('2', 'Hindi', { of: tenA })
  await addSubject('3', 'Kannada', { of: nine })
  await addSubject('4', 'Given up', { of: nine, isUserTaged: 0 })
  // "X-0" sorts before "X-A", so it would become the section of class 10 if rows of other users
  // were let in.
  await addSubject('5', 'Of a colleague', { of: { ...section('10', 'X-0'), UserID: '502' } })
  expect(await classesOf(UserID)).toMatchObject([
    { id: '9', name: 'IX', sectionName: 'IX-A', subjects: [{ name: 'Kannada' }] },
    { id: '10', name: 'X', sectionId: 'id of X-A', sectionName: 'X-A', subjects: [{ name: 'Hindi' }, { name: "Children's Literature" }] },
  ])
})

// One subject gives 25 seconds plus 1500 / 25 = 60, so 85 seconds, or 1 full minute. Ten give 250
// + 6 = 256 seconds, or 4. The addition shrinks as the count grows: for twelve it is only 5
// seconds.
test.each([
  [1, 1],
  [4, 1],
  [5, 2],
  [9, 3],
  [10, 4],
  [12, 5],
])('a class of %i subjects takes %i minutes and up to one more', (count, from) => {
  expect(estimatedMinutes(count)).toEqual([from, from + 1])
})

const visit = () => open('DownloadSubjectData')

const tap = (name: string) => page.getByRole('button', { name }).click()
const sees = (text: string) => expect.element(page.getByText(text)).toBeVisible()
/**
 * The accessible name of a ring joins the subject and its rounded percentage, as in "Science:
 * 100%".
 */
const ring = (name: string) => page.getByRole('img', { name })

test('sets up a class and opens the dashboard with it', async () => {
  await addSubject('1', 'Science', { notes: [1, 1, 1] })
  await addSubject('2', 'हिन्दी')
  await visit()
  // One of the two subjects is complete, so the class is in part on the device and the button
  // offers to resume.
  await tap('Resume Download')
  await sees('Setting-up Class VII')
  expect(startDownload).toHaveBeenCalledExactlyOnceWith(['17'])
  expect(store.get('isClassDownloading')).toBe('true')

  window.updateSubjectPercentage?.('1', 100)
  // Rounds to 100% in the label, yet must not get the icon of a finished subject, because it is
  // not quite there.
  window.updateSubjectPercentage?.('2', 99.6)
  window.updateOverallPercentageChart?.(61.5)
  // The text is shown as it comes, while the number decides about the warning: 0.99 brings it up
  // and 1 takes it away again.
  window.networkDownLinkSpeed?.('0.9 Kb/s', 0.99)
  await expect.element(ring('Science: 100%')).toContainHTML('icon')
  await expect.element(ring('हिन्दी: 100%')).not.toContainHTML('icon')
  await sees('62%')
  await sees('0.9 Kb/s')
  await sees('Slow internet connection')
  window.networkDownLinkSpeed?.('1.0 Kb/s', 1)
  await expect.element(page.getByText('Slow internet connection')).not.toBeInTheDocument()

  // Reaching 100 ends the download without a tap: the key is cleared, the class becomes the chosen
  // one and the dashboard opens.
  window.updateOverallPercentageChart?.(100)
  await sees('Class VII is Configured')
  expect(store.get('isClassDownloading')).toBe('false')
  await expectOpened('DashboardNew')
  expect([store.get('ClassName'), store.get('ClassSectionId'), store.get('ClassSectionName')]).toEqual(['VII', 'id of VII-A', 'VII-A'])
})

test('Cancel stops the download and shows what is there by now', async () => {
  await addSubject('1', 'Science')
  await addSubject('2', 'Hindi')
  await visit()
  await tap('Click To Download')
  // Stands for content that arrives while the download runs. The page must read the tables again
  // after Cancel to count it.
  await addSubject('1', 'Science', { notes: [1, 1, 1] })
  await tap('Cancel')
  await sees('1 of 2 subjects ready')
  expect(cancelDownload).toHaveBeenCalledOnce()
  expect(store.get('isClassDownloading')).toBe('false')
  // A late event of the cancelled download must not finish the set-up, so the button to resume is
  // still expected.
  window.updateOverallPercentageChart?.(100)
  await sees('Resume Download')
})

test('opens a class of which only a part has come', async () => {
  await addSubject('1', 'Science', { notes: [1, 1, 1] })
  await addSubject('2', 'Hindi')
  await visit()
  await sees('Resume Download')
  await tap('Launch')
  await expectOpened('DashboardNew')
})

test('a class that is opened replaces the choice that the dashboard would restore after other work', async () => {
  await addSubject('1', 'Science', { notes: [1, 1, 1] })
  store.set('ClassSectionId', 'id of IX-A')
  // Puts the choice of IX-A aside, to be restored later. Launching VII must replace that choice as
  // well, or the restoring below would bring IX-A back.
  lendChosenCourse()
  await visit()
  await tap('Launch')
  await expectOpened('DashboardNew')
  restoreChosenCourse()
  expect(store.get('ClassSectionId')).toBe('id of VII-A')
})

test('starts nothing without a network', async () => {
  await addSubject('1', 'Science')
  await visit()
  goOffline()
  await tap('Click To Download')
  await waitFor(() => expect(toasts()).toEqual(['No network connection please try again later']))
  expect(startDownload).not.toHaveBeenCalled()
  // The refused start must leave the key as it was; the store returns the boolean set before the
  // test as text.
  expect(store.get('isClassDownloading')).toBe('false')
})

// The keys tell what was going on before, the flags what has really come. A running download with
// [1, 1] lacks the tests and is started again, while [1, 1, 1] is complete and can be launched. A
// cancelled one waits for a tap.
test.each([
  ['another page asked for the class', { ClassIdToDownload: '17' }, [0], 'Setting-up Class VII'],
  ['the page was left in the middle', { isClassDownloading: 'true', classId: '17' }, [1, 1], 'Setting-up Class VII'],
  ['the download ended while another page showed', { isClassDownloading: 'true', classId: '17' }, [1, 1, 1], 'Launch'],
  ['a download was cancelled before', { isClassDownloading: 'false', classId: '17' }, [1], 'Resume Download'],
] as const)('shows the actual download state when %s', async (_, keys, notes, text) => {
  await addSubject('1', 'Science', { notes })
  for (const [key, value] of Object.entries(keys)) localStorage.setItem(key, value)
  await visit()
  await sees(text)
  // The request of another page is used up by the visit, so a later visit does not start the
  // download again.
  expect(store.get('ClassIdToDownload')).toBe('')
  expect(startDownload).toHaveBeenCalledTimes(text.startsWith('Setting-up') ? 1 : 0)
})

// The log decides the first button: "network" offers a retry, other texts offer to report the
// error. Only Retry starts a second download and leaves the key at "true".
test.each([
  ['network', 'Retry', 2, 'Setting-up Class VII', 'true'],
  ['network', 'Cancel', 1, 'Click To Download', 'false'],
  ['what the device was doing', 'Report Error', 1, 'Click To Download', 'false'],
  ['what the device was doing', 'Cancel', 1, 'Click To Download', 'false'],
])('after an error during a download (%s), the teacher may choose %s', async (log, button, starts, text, isDownloading) => {
  await addSubject('1', 'Science')
  await visit()
  await tap('Click To Download')
  await sees('Setting-up Class VII')
  // Reported as complete but not stored in the tables. After the error the page must go by the
  // tables and offer the full download again.
  window.updateSubjectPercentage?.('1', 100)
  window.errorLogPopUp?.('The connection was lost.', log)
  // Looked up inside the dialog, because the page behind it has a Cancel button of its own during
  // a download.
  await page.getByRole('dialog').getByRole('button', { name: button }).click()
  await sees(text)
  expect(startDownload).toHaveBeenCalledTimes(starts)
  expect(store.get('isClassDownloading')).toBe(isDownloading)
})

test('Retry after a failed synchronisation synchronises again', async () => {
  await visit()
  await tap('Sync')
  await waitFor(() => expect(sync).toHaveBeenCalledOnce())
  // The device reports the failure first and its reason after it. Retry must then repeat the
  // synchronisation, not start the download of a class.
  window.syncFailed?.()
  window.errorLogPopUp?.('The connection was lost.', 'network')
  await tap('Retry')
  await waitFor(() => expect(sync).toHaveBeenCalledTimes(2))
  expect(startDownload).not.toHaveBeenCalled()
})

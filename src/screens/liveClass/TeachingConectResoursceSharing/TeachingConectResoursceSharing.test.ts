import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { DIGITAL_TEST_ASSET } from '../../../base/codes/contentKinds'
import { TEST_COMPLETED } from '../../../base/codes/submissionStates'
import { RESOURCES_FOLDER, SHARED_FOLDER } from '../../../base/files/paths'
import { isTrustedFile } from '../../../base/files/trust'
import { changeStartedClass, startedClass } from '../../../base/liveClass/startedClasses'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { selectRecords } from '../../../database/access'
import { periodFolder } from '../../../device/files/storagePaths'
import { createStoredFolder, isStored } from '../../../device/files/storedFiles'
import { services } from '../../../device/services'
import { markResourceComplete } from '../../../flows/liveClass/classCompletion'
import { withStoredTests } from '../../../flows/liveClass/quiz/quizPackages'
import { listenToClassroom } from '../../../testing/classroomListener'
import { deferred } from '../../../testing/deferred'
import { changeAtSchool, fillTables, goOffline, setSchoolFaults, toasts } from '../../../testing/device'
import { closeClassPage, connect, messages, openSlot, setOnline, tapInAnyStage } from '../../../testing/liveClass'
import { holdNext } from '../../../testing/marks'
import { finishPendingCalls } from '../../../testing/pendingCalls'
import {
  alerts,
  button,
  deletedZips,
  expectOpened,
  openedPages,
  pageReady,
  requests,
  resetDevice,
  setKeys,
  tap,
} from '../../../testing/screen'
import { attendancePanel, showTeacherResources } from './attendancePanel'
import { completeClass } from './lessonCompletion'
import { KEPT_PERIODS } from './oldPeriods'
import { buildShareResourcesWS } from './periodDownload'
import { launchPreviewGroupforIos } from './previewGroup'

const runApp = vi.spyOn(services.callvenderapp, 'run')
const tab = (name: string) => page.getByRole('tab', { name, exact: true })
const channels = (action: string) => messages(action).map(({ businessIdentifier }) => businessIdentifier)

// These tests run whole classes, with their downloads.
vi.setConfig({ testTimeout: 90_000 })

beforeEach(async () => {
  await resetDevice()
  listenToClassroom()
})
afterEach(closeClassPage)

test("starts each of the teacher's periods in its own section, and Exit stops both", async () => {
  await connect()
  await openSlot({ endsInMinutes: 65 })
  expect(toasts()).toContain('Class launched to all students')
  await expect.element(page.getByRole('timer')).toHaveTextContent(/^1 h \d min left$/)
  await tap('Next period')
  await pageReady()
  await expect.element(button('Next period')).toBeDisabled()
  expect(messages('startSchedule').map(({ classSecId }) => classSecId)).toEqual(['17901', '17902'])
  await tap('Exit')
  await expectOpened('Dashboard')
  expect(channels('stopSchedule')).toEqual(['VII-B', 'VII-A'])
})

test('Exit also ends what another device of the teacher has begun in the period', async () => {
  await connect()
  await openSlot()
  await tap('Exit')
  await expectOpened('Dashboard')
  const ended = ['eyesOnTeacher', 'exitClassQuiz', 'stopSchedule'].flatMap(messages)
  expect(ended.map(({ businessIdentifier, subAction }) => [businessIdentifier, subAction])).toEqual([
    ['VII-A', 'end'],
    ['VII-A', undefined],
    ['VII-A', undefined],
  ])
})

test('shows the resources after a refused registration, and a stage tap starts nothing', async () => {
  await setSchoolFaults([{ fault: 'registrationRefused' }])
  await connect()
  await openSlot()
  await tap(/Procedure/)
  await expect.element(button("View Teacher's choice: further reading (< 5 minutes)")).toBeVisible()
  expect([alerts(), messages('startSchedule')]).toEqual([['You are not connected to live class'], []])
})

test('starts the class when the connection comes', async () => {
  await openSlot()
  expect(alerts()).toEqual(['You are not connected to live class'])
  await connect()
  await expect.poll(toasts).toContain('Class launched to all students')
  await pageReady()
  expect(channels('startSchedule')).toEqual(['VII-A'])
})

test('a start that hangs can be left, and starts nothing afterwards', async () => {
  await connect()
  const roster = holdNext('reply', 'GetUsersForAssign')
  const opening = openSlot()
  await roster.isHeld
  await tap('Exit')
  await expectOpened('Dashboard')
  roster.release()
  await opening
  expect([messages('startSchedule'), alerts()]).toEqual([[], []])
})

test('a Reconnect that waits for an answer at Exit starts the class for nobody', async () => {
  await setOnline('1790101')
  await connect()
  await openSlot()
  await tab('Attendance').click()
  await setOnline('1790101', '1790102')
  await expect.element(page.getByText('Not Connected 1')).toBeVisible()
  await page.getByRole('button', { name: /Not Connected$/ }).click()
  const question = deferred()
  const send = services.SendSocketMessage.SendMessage
  const asking = vi
    .spyOn(services.SendSocketMessage, 'SendMessage')
    .mockImplementationOnce(message => question.promise.then(() => send(message)))
  await tap('Reconnect')
  await expect.poll(() => asking.mock.calls.join()).toContain('activeUsers')
  await tap('Exit')
  await expectOpened('Dashboard')
  question.resolve()
  await pageReady()
  expect([channels('startSchedule'), channels('stopSchedule'), alerts()]).toEqual([['VII-A'], ['VII-A'], []])
  asking.mockRestore()
})

test('Exit ends the class also while its periods are being read, and opens none of them afterwards', async () => {
  await connect()
  await openSlot()
  const { promise, resolve } = deferred()
  const { transaction } = services.SQLite
  const reading = vi.spyOn(services.SQLite, 'transaction').mockImplementation(async ([statements]) => {
    if (statements[0]?.text.includes('from TimeTableSchedules')) await promise
    return transaction([statements])
  })
  const opening = openSlot()
  setKeys({ lentCourse: '[["ClassSectionId","17903"]]' })
  await tap('Exit')
  await expectOpened('Dashboard')
  resolve()
  await opening
  expect([channels('startSchedule'), channels('stopSchedule'), store.get('ClassSectionId')]).toEqual([['VII-A'], ['VII-A'], '17903'])
  reading.mockRestore()
})

test('a second tap on Exit does not wait for a line that answers nothing', async () => {
  await connect()
  await openSlot()
  const ending = vi.spyOn(services.SendSocketMessage, 'SendEnding').mockReturnValue(new Promise(() => {}))
  await tap('Exit')
  await expect.poll(() => ending.mock.calls.join()).toContain('stopSchedule')
  expect(openedPages()).toEqual([])
  await tap('Exit')
  await expectOpened('Dashboard')
  ending.mockRestore()
})

test('a quiz whose launch hangs at Exit never reaches the students', async () => {
  await setOnline('1790101')
  await connect()
  await openSlot()
  const scheduling = holdNext('request', 'AssignId')
  await tapInAnyStage(/^Launch Class Quiz/)
  await scheduling.isHeld
  const { promise, resolve } = deferred()
  const ending = vi.spyOn(services.SendSocketMessage, 'SendEnding').mockReturnValue(promise.then(() => true))
  await tap('Exit')
  scheduling.release()
  const launchEnded = withStoredTests(async () => {})
  await launchEnded
  resolve()
  await expectOpened('Dashboard')
  expect(messages('launchClassQuiz')).toEqual([])
  ending.mockRestore()
})

test('leaves a period that is over without starting it', async () => {
  await connect()
  await openSlot({ endsInMinutes: -5 })
  await expectOpened('Dashboard')
  // Any lock or quiz that runs now belongs to the next class.
  expect(['startSchedule', 'eyesOnTeacher', 'exitClassQuiz', 'stopSchedule'].map(channels)).toEqual([[], [], [], ['VII-A']])
})

test('a preview offers no launch, and downloads a period once', async () => {
  await openSlot({ mode: 'Preview' })
  await expect.element(button('View A leaf is a kitchen')).toBeVisible()
  expect(button(/^Launch/).elements()).toEqual([])
  for (const arrow of ['Next period', 'Previous period']) await tap(arrow).then(pageReady)
  expect(requests('TCTResources')).toHaveLength(2)
})

test.each([
  ['the lock and the class that run in it', '1', { lock: 'running', class: 'running' }, ['eyesOnTeacher', 'stopSchedule']],
  ['what an earlier Exit could not end in time', '1', { quiz: 'ending', class: 'ending' }, ['exitClassQuiz', 'stopSchedule']],
  ['no quiz, which "Take Class" shows again', '1', { quiz: 'running', class: 'running' }, []],
  ['what runs in another section at the same time', '2', { lock: 'running', class: 'running' }, ['eyesOnTeacher', 'stopSchedule']],
  ['nothing of another time', '9', { lock: 'running', class: 'running' }, []],
] as const)('Exit from a preview ends %s', async (_, scheduleDetailId, parts, expected) => {
  await connect()
  const period = { businessIdentifier: 'VII-A', lessonPlanAssetId: '71', scheduleDetailId, endsAt: Date.now() + 1_800_000 }
  changeStartedClass(period, parts)
  await openSlot({ mode: 'Preview' })
  await tap('Exit')
  await expectOpened('Dashboard')
  expect(['eyesOnTeacher', 'exitClassQuiz', 'stopSchedule'].filter(action => messages(action).length)).toEqual(expected)
})

test('Exit from a preview without a connection leaves an end that was held back for another device as it is', async () => {
  const period = { businessIdentifier: 'VII-A', lessonPlanAssetId: '71', scheduleDetailId: '1', endsAt: Date.now() + 1_800_000 }
  changeStartedClass(period, { class: 'ending', endedAt: 1 })
  await openSlot({ mode: 'Preview' })
  await tap('Exit')
  await expectOpened('Dashboard')
  expect(startedClass('1')).toMatchObject({ class: 'ending', endedAt: 1 })
})

test('after a synchronisation the stored period shows until the corrected one is whole', async () => {
  const text = (words: string) => expect.element(page.getByText(words)).toBeVisible()
  const folders = () => selectRecords<{ path: string }>(sql`select distinct ExtractedDirPath as path from LessonResources`)
  await openSlot({ mode: 'Preview' })
  await pageReady()
  await selectRecords(sql`update LessonResources set inclassQuizStatus = ${TEST_COMPLETED} where resType = ${DIGITAL_TEST_ASSET}`)
  const [before] = await folders()
  await changeAtSchool('lesson', { lessonId: '170201501', text: 'Look at the roots first.', title: 'From the root up' })
  await selectRecords(sql`update LessonResources set isOutdated = 1`)

  await setSchoolFaults([{ fault: 'brokenZip', operation: 'TCTResources.zip' }])
  await openSlot({ mode: 'Preview' })
  await finishPendingCalls()
  expect(toasts()).toEqual([])
  await expect.element(button('View A leaf is a kitchen')).toBeVisible()
  expect([await folders(), await isStored(`${before?.path}picture.png`)]).toEqual([[before], true])

  await setSchoolFaults([])
  await openSlot({ mode: 'Preview' })
  await text('Look at the roots first.')
  const [after] = await folders()
  expect([after?.path === before?.path, await isStored(`${after?.path}picture.png`)]).toEqual([false, true])
  // A quiz that the class has taken keeps its report.
  await tapInAnyStage(/^Report Class Quiz/)
})

test('a test that is being launched stays although the corrected period arrives, and later also if it is no longer listed', async () => {
  await setOnline('1790101')
  await connect()
  await openSlot()
  await changeAtSchool('lesson', { lessonId: '170201501', text: 'Look at the roots first.' })
  const scheduling = holdNext('request', 'AssignId')
  await tapInAnyStage(/^Launch Class Quiz/)
  await scheduling.isHeld
  const correct = () => buildShareResourcesWS('170201501')
  const readReplies = deletedZips().length
  const correction = correct()
  await expect.poll(() => deletedZips().length).toBeGreaterThan(readReplies)
  scheduling.release()
  await expect.element(page.getByRole('img', { name: 'Attempted, Q1: 1', exact: true })).toBeInTheDocument()
  await correction
  expect(await selectRecords(sql`select 1 from PeriodStages where StageDesc like '%roots first%'`)).toHaveLength(1)

  const taken = () => selectRecords(sql`select resid from LessonResources where inclassQuizStatus = ${TEST_COMPLETED}`)
  await expect.poll(taken).toHaveLength(1)
  await pageReady()
  await selectRecords(sql`update LessonResources set resid = 'withdrawn' where inclassQuizStatus = ${TEST_COMPLETED}`)
  await selectRecords(sql`update inClassTests_metadata set resId = 'withdrawn' where ScheduleID <> ''`)
  await correct()
  expect(await taken()).toEqual([{ resid: 'withdrawn' }])
})

test("a stage shows the lesson's pictures", async () => {
  await openSlot({ mode: 'Preview' })
  await tap(/Procedure/)
  await expect
    .element(page.getByRole('img', { name: /A leaf takes in light/ }))
    .toHaveAttribute('src', expect.stringMatching(/\/files\/LessonImages\/leaf\.png$/))
})

test('a lesson without a period offers only Exit', async () => {
  await openSlot({ scheduleDetailId: '0' })
  await expect.element(page.getByText('No period for this lesson')).toBeVisible()
  await tap('Exit')
  await expectOpened('Dashboard')
})

test('a partly refused marking stores what was confirmed, and stays', async () => {
  await openSlot({ mode: 'Preview' })
  await setSchoolFaults([{ fault: 'marksRefused', scheduleUserId: '92' }])
  const completion = completeClass()
  await tap('Mark As Complete')
  await expect.poll(toasts).toContain('Please select the lesson plan(s) to mark as complete')
  await page.getByLabelText('Select all').click()
  await tap('Mark As Complete')
  await completion
  expect(await selectRecords(sql`select ScheduleUserID as id from TimeTableSchedules where IsMarked = 'True'`)).toEqual([{ id: '91' }])
  await expect.poll(toasts).toContain('1 of 2 lesson plan(s) could not be marked as complete. Please try again.')
  expect([openedPages(), store.has('forTimeTable')]).toEqual([[], false])
})

test('marks a single resource complete', async () => {
  await fillTables({ LessonResources: ['41', '42'].map(scheduleUserId => ({ scheduleUserId, Downloaded: '1' })) })
  await markResourceComplete('42')
  expect(await selectRecords(sql`select scheduleUserId as id from LessonResources where MarkAsCompleteBit = 'True'`)).toEqual([
    { id: '42' },
  ])
})

test('the attendance filters by state, and Reconnect starts the class only for the chosen students', async () => {
  const tiles = () => [...document.querySelectorAll<HTMLElement>('.attendance li')].map(({ dataset }) => dataset.state)
  await setOnline('1790101')
  await connect()
  await openSlot()
  await tab('Attendance').click()
  await setOnline('1790101', '1790102', '1790103')
  await expect.element(page.getByText('Not Connected 2')).toBeVisible()
  for (const [filter, states, controls] of [
    ['Connected', ['connected'], [false, false]],
    ['Absent', Array(5).fill('absent'), [false, false]],
    ['Not Connected', ['notConnected', 'notConnected'], [true, true]],
  ] as const) {
    await tab(filter).click()
    expect([tiles(), [page.getByLabelText('Select All'), button('Reconnect')].map(each => !!each.query())]).toEqual([states, controls])
  }
  await expect.element(button('Reconnect')).toBeDisabled()
  await page.getByLabelText('Select All').click()
  await tap('Reconnect')
  await expect.element(page.getByText('No students here')).toBeVisible()
  await pageReady()
  expect(messages('startSchedule').map(({ studIds }) => studIds)).toEqual([undefined, ['1790102', '1790103']])
})

test.each([
  [/^View Class Quiz/, 'instruction', 'NO'],
  [/^View .*explain it at home/, 'PreviewAssignment', 'YES'],
] as const)('%s opens %s for that asset, and the way back leads to the class', async (control, preview, isInProgress) => {
  await openSlot({ mode: 'Preview' })
  await tapInAnyStage(control)
  await expectOpened(preview)
  const [row] = await selectRecords(sql`select assetId from LessonResources where resname = ${store.get('AssetName')}`)
  expect({ ...localStorage }).toMatchObject({
    AssetId: row?.assetId,
    AssetRefId: row?.assetId,
    AssetNodeId: '170201',
    previousPageName: 'TeachingConectResoursceSharing',
    isInClassQuizOnProgress: isInProgress,
  })
})

test('without a network a stored period shows its resources, and another says that it is missing', async () => {
  await openSlot({ mode: 'Preview' })
  goOffline()
  await tap('Next period')
  await expect.element(page.getByText('The resources of this period are not on this device yet.')).toBeVisible()
  await pageReady()
  await tap('Previous period')
  await expect.element(button('View A leaf is a kitchen')).toBeVisible()
  await pageReady()
})

test('a plan without stages is one list', async () => {
  await openSlot({ mode: 'Preview', lessonPlanId: '1702035101' })
  await expect.element(button(/^View Test: Acids/)).toBeVisible()
  expect(page.getByRole('navigation', { name: 'Stages' }).query()).toBeNull()
})

test('on iOS the class starts without a connection sign, and its files open', async () => {
  await connect()
  await openSlot({ platform: 'ios' })
  await expect.poll(toasts).toContain('Class launched to all students')
  expect(page.getByRole('status', { name: 'Connection' }).query()).toBeNull()
  await tap('Launch Inside the kitchen of a leaf')
  await expect.poll(() => document.querySelector('dialog img')).not.toBeNull()
  await expect.element(page.getByRole('dialog').getByRole('heading')).toHaveTextContent('Inside the kitchen of a leaf')
  expect(messages('launchResource')).toMatchObject([{ businessIdentifier: 'VII-A', clientId: '', subAction: 'start' }])
  await page.getByRole('dialog').getByRole('button', { name: 'Back' }).click()
  await pageReady()
})

test('a download deletes the oldest period with its quiz and files, and files that no period names', async () => {
  const ids = Array.from({ length: KEPT_PERIODS }, (_, index) => String(100 + index))
  const folderOf = (key: string) => periodFolder(RESOURCES_FOLDER, key)
  const folders = [...['100-7', '101-7', 'left-over'].map(folderOf), periodFolder(SHARED_FOLDER, 'left-over')]
  const rowOf = (id: string) => ({
    ScheduleDetailId: id,
    LessonPlanAssetId: '7',
    resid: id,
    ExtractedDirPath: folderOf(`${id}-7`),
    Downloaded: '1',
  })
  await fillTables({
    LessonResources: [{ ...rowOf('100'), resid: 'of the class download', ExtractedDirPath: '' }, ...ids.map(rowOf)],
    inClassTests_metadata: [100, 101].map(id => ({ inclassScheduleDetailId: String(id), ScheduleID: id })),
    StudentAttendance: ['100', '101'].map(id => ({ ScheduleId: id, ScheduleUserId: id })),
  })
  for (const folder of folders) await createStoredFolder(folder)
  await openSlot({ mode: 'Preview' })
  expect(await Promise.all([...folders, folderOf('1-170201501')].map(isStored))).toEqual([false, true, false, false, true])
  expect(await selectRecords(sql`select resid from LessonResources where ScheduleDetailId in ('100', '101') order by Id`)).toEqual([
    { resid: 'of the class download' },
    { resid: '101' },
  ])
  expect(await selectRecords(sql`select ScheduleId from StudentAttendance`)).toEqual([{ ScheduleId: '101' }])
})

test.each([
  ['standard', true],
  ['shared', false],
])('scripts in the files of a period whose plan is %s run: %s', async (CreatedBy, isTrusted) => {
  await fillTables({ LessonPlanAsset: [{ LessonPlanId: '170201501', CreatedBy }] })
  await openSlot({ mode: 'Preview' })
  const [row] = await selectRecords<{ path: string }>(
    sql`select ExtractedDirPath as path from LessonResources where ScheduleDetailId = '1'`,
  )
  expect(isTrustedFile(row?.path ?? '')).toBe(isTrusted)
})

test.each([
  [' ', 'unpacked/'],
  ['other/', 'other/'],
])("hands a period's files in the folder %j to the external viewer", async (folder, expected) => {
  runApp.mockResolvedValue(true)
  const row = (resid: string, IsShared: string) => ({ resid, IsShared, respath: `unpacked/${resid}.pdf`, ExtractedDirPath: 'unpacked/' })
  const rows = [row('a', '0'), row('b', '1'), row('c', '0')]
  await fillTables({ LessonResources: rows.map(each => ({ ...each, ScheduleDetailId: '1', Downloaded: '1' })) })
  await launchPreviewGroupforIos('c', '1', folder, '0')
  const { resources = '', position } = Object.fromEntries(new URL(runApp.mock.lastCall?.[0][1] ?? '').searchParams)
  expect([JSON.parse(resources), position]).toEqual([[`${expected}a.pdf`, `${expected}c.pdf`], '1'])
})

test('the way back to the resources closes the attendance, or opens the page again', async () => {
  const redraw = vi.fn()
  const attendance = attendancePanel({ redraw, relaunch: vi.fn() })
  await attendance.delayAndShowStudAttendence()
  await showTeacherResources(attendance, redraw)
  expect([attendance.view(), redraw.mock.calls.length, openedPages()]).toEqual([undefined, 2, []])
  await showTeacherResources(attendance, redraw)
  await expectOpened('TeachingConectResoursceSharing')
})

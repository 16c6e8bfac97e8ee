import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { formatDate } from '../../../base/time/dates'
import { selectRecords } from '../../../database/access'
import { leaveClassroom } from '../../../device/socket/classroom'
import { dynamicSocketConnection } from '../../../plugin/socket'
import { listenToClassroom } from '../../../testing/classroomListener'
import { fillTables, setSchoolFaults, toasts } from '../../../testing/device'
import { button, expectOpened, field, open, pageReady, requests, resetDevice, tap } from '../../../testing/screen'
import type { PeriodResource } from '../periodResource'
import { inClassQuizWsRequest, openInClassAssignPopup } from './inClassAssign'
import { storeQuizEvent } from './quizEvents'
import { quizReports } from './quizReports'

const sent = vi.spyOn(WebSocket.prototype, 'send')
const messages = (action: string) => sent.mock.calls.map(([text]) => JSON.parse(String(text))).filter(each => each.action === action)
const setOnline = (...ids: string[]) => fetch('/school/classroom', { method: 'POST', body: JSON.stringify(ids) })

beforeEach(async () => {
  await resetDevice()
  listenToClassroom()
})
afterEach(leaveClassroom)

async function takeClass(endsInMinutes = 30): Promise<void> {
  const end = Date.now() + endsInMinutes * 60_000
  const period = {
    ...{ ScheduleDetailId: '1', ScheduleUserID: '91', UserID: '501', LessonPlanAssetId: '170201501', LessonPlanName: 'Plan' },
    ...{ ClassSecId: '17901', ClassSecName: 'VII-A', SubjectId: '1702100', SubjectName: 'Science', PlanClassId: '1702' },
    ...{ ChapterId: '170201', ChapterName: 'Nutrition in Plants', StartDate: '2020/03/05', StartTime: '10:00:00' },
    ...{ EndDate: formatDate(end, 'yyyy/MM/dd'), EndTime: formatDate(end, 'HH:mm:00'), IsMarked: 'False' },
  }
  await dynamicSocketConnection('demo.school')
  await open('TeachingConectResoursceSharing', {
    tables: { TimeTableSchedules: [period] },
    keys: { UserID: 501, scheduleDetailId: '1', ResSharMode: 'Launch', BackPage: 'Dashboard', isLiveClassRequired: true },
    settings: { isLiveClassRequired: true },
  })
}

async function tapLaunch(): Promise<void> {
  for (const stage of page.getByRole('navigation', { name: 'Stages' }).getByRole('button').all()) {
    await stage.click()
    if (button(/^Launch Class Quiz/).query()) break
  }
  await tap(/^Launch Class Quiz/)
}

test('fetches a missing package at the launch, and a failed download of the results again at End Quiz', async () => {
  await setSchoolFaults([{ fault: 'brokenZip', operation: 'PreviewTests.zip', once: true }])
  await setOnline('1790101', '1790102')
  await takeClass()
  await setSchoolFaults([{ fault: 'offline', operation: 'TestReviews' }])
  await tapLaunch()
  await expect.poll(() => requests('TestReviews')).toHaveLength(1)
  await pageReady()
  expect(toasts().filter(text => text === '2/2 Student(s) have submitted the test')).toHaveLength(1)
  expect(Object.keys(messages('launchClassQuiz')[0].value)).toHaveLength(9)
  await expect.element(button('View Report')).toBeDisabled()
  await expect.element(page.getByRole('tab', { name: 'Attendance' })).toBeEnabled()

  await setSchoolFaults([])
  await tap('End Quiz')
  await expect.element(button('View Report')).toBeEnabled()
  expect(await selectRecords(sql`select assetId from LessonResources where inclassQuizStatus = 'completed'`)).toEqual([{ assetId: '8751' }])

  const show = vi.fn()
  const reports = quizReports({ scheduleId: store.get('TestId'), name: '' }, { show, close: vi.fn() })
  await reports.syncToUpdateStudWiseRep()
  expect([requests('TestReviews').length, show.mock.calls.length]).toEqual([3, 1])
})

test.each([
  ['No student connected for live Class', 30, () => setOnline()],
  ['Test cannot be launched now, remaining time of the class is less than 5 Minutes', 4, async () => {}],
])('schedules nothing: %s', async (toast, minutes, arrange) => {
  await takeClass(minutes)
  await arrange()
  await tapLaunch()
  await expect.poll(toasts).toContain(toast)
  await pageReady()
  expect(requests('AssignId')).toEqual([])
})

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

const resource = (kind: PeriodResource['kind']): PeriodResource => ({
  ...{ id: '4', assetId: '170201701', name: 'Chapter test', resType: 'StandardTest', stageCode: 'E1', path: '' },
  ...{ kind, isQuizCompleted: false },
})

test('the pop-up checks its dates, assigns to the section and tells the students', async () => {
  await takeClass()
  await openInClassAssignPopup(resource('test'))
  await tap('Assign')
  await expect.poll(toasts).toContain('Please select start date')
  const tomorrow = formatDate(Date.now() + 24 * 60 * 60_000, 'yyyy-MM-dd')
  for (const [label, value] of Object.entries({ 'Start Date': tomorrow, 'Start Time': '09:00', 'End Date': tomorrow, 'End Time': '10:00' }))
    await field(label).fill(value)
  await tap('Assign')
  await expect.poll(toasts).toContain('Test has been assigned to all the students')
  const { params, ...students } = messages('assignAssests')[0].value
  expect([params.slice(18), Object.keys(students).length]).toEqual([['Test', '501', '170201701', '17901'], 8])
})

test('sharing opens the assign page for a year', async () => {
  await inClassQuizWsRequest(resource('resource'))
  await expectOpened('AssignActivity')
  expect([store.get('launchOrAssign'), Number(store.get('EndDateTimems')) - Number(store.get('StartDateTimems'))]).toEqual([
    '3',
    31_536_000_000 - 30_000,
  ])
})

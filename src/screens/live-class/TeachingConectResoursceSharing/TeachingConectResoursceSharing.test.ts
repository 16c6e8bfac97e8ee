/*
 * Checks the page of a live class, from starting and stopping periods to marking them complete.
 * openSlot fills the timetable and opens the page, while connect makes the socket connection;
 * which of them runs first decides whether the class can start at once or has to wait. What the
 * page tells the classroom is read from the recorded WebSocket messages. The device is reset
 * before each test and the classroom left after it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { formatDate } from '../../../base/time/dates'
import { selectRecords } from '../../../database/access'
import { leaveClassroom } from '../../../device/socket/classroom'
import { markResourceComplete } from '../../../flows/liveClass/classCompletion'
import { InitReqVarForTeachConResShar } from '../../../flows/liveClass/scheduledClass'
import { dynamicSocketConnection } from '../../../plugin/socket'
import { listenToClassroom } from '../../../testing/classroomListener'
import { fillTables, setSchoolFaults, toasts } from '../../../testing/device'
import { alerts, button, expectOpened, open, openedPages, pageReady, requests, resetDevice, tap } from '../../../testing/screen'
import { completeClass } from './lessonCompletion'

const sent = vi.spyOn(WebSocket.prototype, 'send')
/**
 * Parses everything sent before filtering, so each recorded message has to be JSON.
 */
const messages = (action: string) => sent.mock.calls.map(([text]) => JSON.parse(String(text))).filter(each => each.action === action)
const channels = (action: string) => messages(action).map(({ businessIdentifier }) => businessIdentifier)

function period(id: string, section: 'A' | 'B', endsInMinutes: number, UserID = '501') {
  // Negative minutes give a period that is over. Date and time both come from this moment, so a
  // period that ends after midnight gets the next day's date. EndTime drops the seconds, which can
  // end the period almost a minute early.
  const end = Date.now() + endsInMinutes * 60_000
  return {
    ...{ ScheduleDetailId: id, ScheduleUserID: `9${id}`, UserID, LessonPlanAssetId: '170201501', LessonPlanName: `Plan ${id}` },
    ...{ ClassSecId: section === 'A' ? '17901' : '17902', ClassSecName: `VII-${section}`, SubjectId: '1702100', SubjectName: 'Science' },
    ...{ PlanClassId: '1702', ChapterId: '170201', ChapterName: 'Nutrition in Plants', StartDate: '2020/03/05', StartTime: '10:00:00' },
    ...{ EndDate: formatDate(end, 'yyyy/MM/dd'), EndTime: formatDate(end, 'HH:mm:00'), IsMarked: 'False' },
  }
}

function openSlot({ mode = 'Launch', endsInMinutes = 30, scheduleDetailId = '1' } = {}) {
  const first = period('1', 'A', endsInMinutes)
  // Both rows take over the end of the first period, so the 0 minutes passed here have no effect.
  // The third belongs to user 502 and must not show up among the periods of user 501.
  const others = [period('2', 'B', 0), period('3', 'B', 0, '502')].map(row => ({ ...row, EndDate: first.EndDate, EndTime: first.EndTime }))
  return open('TeachingConectResoursceSharing', {
    tables: { TimeTableSchedules: [first, ...others] },
    keys: { UserID: 501, scheduleDetailId, ResSharMode: mode, BackPage: 'Dashboard', isLiveClassRequired: true },
    settings: { isLiveClassRequired: true },
  })
}

beforeEach(async () => {
  await resetDevice()
  listenToClassroom()
})
afterEach(leaveClassroom)

const connect = () => dynamicSocketConnection('demo.school')

test("starts each of the teacher's periods in its own section, and Exit stops both", async () => {
  await connect()
  await openSlot()
  expect(toasts()).toContain('Class launched to all students')
  await tap('Next period')
  await pageReady()
  // The second period is the teacher's last, although the table holds a third.
  await expect.element(button('Next period')).toBeDisabled()
  expect(messages('startSchedule').map(({ classSecId }) => classSecId)).toEqual(['17901', '17902'])
  await tap('Exit')
  await expectOpened('Dashboard')
  // Exit stops both periods, the one on screen first.
  expect(channels('stopSchedule')).toEqual(['VII-B', 'VII-A'])
})

test('shows the resources after a refused registration, and a stage tap starts nothing', async () => {
  // Set before connecting, so that the refusal meets the registration.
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
  // No tap follows: the connection alone has to start the class that was refused a moment ago.
  await connect()
  await expect.poll(toasts).toContain('Class launched to all students')
  await pageReady()
  expect(channels('startSchedule')).toEqual(['VII-A'])
})

test('leaves a period that is over without starting it', async () => {
  await connect()
  await openSlot({ endsInMinutes: -5 })
  await expectOpened('Dashboard')
  // No start is sent for the finished period, but a stop still is.
  expect([channels('startSchedule'), channels('stopSchedule')]).toEqual([[], ['VII-A']])
})

test('a preview offers no launch, and downloads a period once', async () => {
  await openSlot({ mode: 'Preview' })
  await expect.element(button('View A leaf is a kitchen')).toBeVisible()
  expect(button(/^Launch/).elements()).toEqual([])
  // Goes from period 1 to 2 and back. That shows three pages with two requests, since the return
  // to period 1 needs no new download.
  for (const arrow of ['Next period', 'Previous period']) await tap(arrow).then(pageReady)
  expect(requests('TCTResources')).toHaveLength(2)
})

test('a lesson without a period offers only Exit', async () => {
  // No row of the timetable has the id 0.
  await openSlot({ scheduleDetailId: '0' })
  await expect.element(page.getByText('No period for this lesson')).toBeVisible()
  await tap('Exit')
  await expectOpened('Dashboard')
})

test('a partly refused marking stores what was confirmed, and stays', async () => {
  await openSlot({ mode: 'Preview' })
  // 92 is the ScheduleUserID that period() forms for id 2 by putting a 9 in front.
  await setSchoolFaults([{ fault: 'marksRefused', scheduleUserId: '92' }])
  // Not awaited yet, because it settles only after the taps below; awaiting it here would block
  // the test.
  const completion = completeClass()
  // Nothing is selected at this tap, so it brings up a message and the choice stays open for the
  // second try.
  await tap('Mark As Complete')
  await expect.poll(toasts).toContain('Please select the lesson plan(s) to mark as complete')
  await page.getByLabelText('Select all').click()
  await tap('Mark As Complete')
  await completion
  // Of the two plans selected, 91 was confirmed and 92 refused, so only 91 is marked and the toast
  // counts 1 of 2.
  expect(await selectRecords(sql`select ScheduleUserID as id from TimeTableSchedules where IsMarked = 'True'`)).toEqual([{ id: '91' }])
  await expect.poll(toasts).toContain('1 of 2 lesson plan(s) could not be marked as complete. Please try again.')
  expect([openedPages(), store.has('forTimeTable')]).toEqual([[], false])
})

test('marks a single resource complete', async () => {
  // Two downloaded rows that differ only in their id, to show that marking 42 leaves 41 alone.
  await fillTables({ LessonResources: ['41', '42'].map(scheduleUserId => ({ scheduleUserId, Downloaded: '1' })) })
  await markResourceComplete('42')
  expect(await selectRecords(sql`select scheduleUserId as id from LessonResources where MarkAsCompleteBit = 'True'`)).toEqual([
    { id: '42' },
  ])
})

test('opens a scheduled class by the id of its period', async () => {
  await openSlot({ mode: 'Preview' })
  await InitReqVarForTeachConResShar(['2'])
  await expectOpened('TeachingConectResoursceSharing')
  // The page was opened as a preview of period 1, so both values must have been replaced by those
  // of the launched period 2.
  expect([store.get('ResSharMode'), store.get('businessIdentifier')]).toEqual(['Launch', 'VII-B'])
})

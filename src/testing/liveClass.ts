import { vi } from 'vitest'
import { page } from 'vitest/browser'
import { formatDate } from '../base/time/dates'
import { endGeneralTimer, initTimer } from '../base/time/generalTimer'
import { leaveClassroom } from '../device/socket/classroom'
import { stopCountdown } from '../flows/liveClass/classCountdown'
import { setLeavingClass } from '../flows/liveClass/classSending'
import { listenToQuizEvents } from '../flows/liveClass/quiz/quizEvents'
import { setDefaultHandlers } from '../frame/lifecycle/page'
import { dynamicSocketConnection } from '../plugin/socket'
import { button, open } from './screen'
import { periodRow } from './timetable'

const sent = vi.spyOn(WebSocket.prototype, 'send')

/** The messages with this action that the device has sent to the classroom. */
export const messages = (action: string) => sent.mock.calls.map(([text]) => JSON.parse(String(text))).filter(each => each.action === action)

export const connect = () => dynamicSocketConnection('demo.school')

/** For `afterEach`. A test's page is never unloaded, so its clocks and listeners would draw it over the next test's page. */
export function closeClassPage(): void {
  stopCountdown()
  initTimer(0, () => {})
  endGeneralTimer()
  listenToQuizEvents(async () => {})
  setDefaultHandlers({ onClassEvent: undefined })
  leaveClassroom()
  setLeavingClass(false)
}

export const setOnline = (...ids: string[]) => fetch('/school/classroom', { method: 'POST', body: JSON.stringify(ids) })

/** A running slot: period 1 in VII-A, period 2 in VII-B, and a colleague's period 3. */
export function runningSlot(endsInMinutes = 30) {
  const end = Date.now() + endsInMinutes * 60_000
  const dates = { StartDate: '2020/03/05', EndDate: formatDate(end, 'yyyy/MM/dd') }
  const sectionB = { ClassSecId: '17902', ClassSecName: 'VII-B' }
  const period = (id: string, more = {}) =>
    periodRow(id, '10:00:00', formatDate(end, 'HH:mm:00'), { ...dates, ScheduleUserID: `9${id}`, LessonPlanName: `Plan ${id}`, ...more })
  return [period('1'), period('2', sectionB), period('3', { ...sectionB, UserID: '502' })]
}

interface Slot {
  mode?: 'Launch' | 'Preview'
  endsInMinutes?: number
  scheduleDetailId?: string
  lessonPlanId?: string
  platform?: 'android' | 'ios'
}

/** Opens the live-class page on a running slot, with the live class switched on. */
export function openSlot({ mode = 'Launch', endsInMinutes, scheduleDetailId = '1', lessonPlanId, platform = 'android' }: Slot = {}) {
  const periods = runningSlot(endsInMinutes).map(row => ({ ...row, LessonPlanAssetId: lessonPlanId ?? row.LessonPlanAssetId }))
  return open('TeachingConectResoursceSharing', {
    tables: { TimeTableSchedules: periods },
    keys: { UserID: 501, scheduleDetailId, ResSharMode: mode, BackPage: 'Dashboard', isLiveClassRequired: true },
    settings: { isLiveClassRequired: true, platform },
  })
}

/** Goes through the stages until one has this control, and taps it. */
export async function tapInAnyStage(name: RegExp): Promise<void> {
  for (const stage of page.getByRole('navigation', { name: 'Stages' }).getByRole('button').all()) {
    await stage.click()
    if (button(name).query()) break
  }
  await button(name).click()
}

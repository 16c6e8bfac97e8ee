import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { changeStartedClass } from '../../../base/liveClass/startedClasses'
import { services } from '../../../device/services'
import { leaveClassroom } from '../../../device/socket/classroom'
import { storeClassChannel } from '../../../flows/liveClass/classChannel'
import { listenToClassroom } from '../../../testing/classroomListener'
import { deferred } from '../../../testing/deferred'
import { toasts } from '../../../testing/device'
import { closeClassPage, connect, messages } from '../../../testing/liveClass'
import { holdNext } from '../../../testing/marks'
import { button, expectOpened, open, pageReady, resetDevice, tap } from '../../../testing/screen'
import { periodRow, stopClockAt } from '../../../testing/timetable'

const sendEnding = vi.spyOn(services.SendSocketMessage, 'SendEnding')

beforeEach(async () => {
  await resetDevice()
  listenToClassroom()
  stopClockAt('2027/03/05 10:39:00')
  await storeClassChannel({ businessIdentifier: 'VII-A', lessonPlanAssetId: '71', scheduleDetailId: '88' })
})
afterEach(closeClassPage)

const openInClass = (...periods: ReturnType<typeof periodRow>[]) =>
  open('EyesOnTeacher', {
    tables: { TimeTableSchedules: periods },
    keys: {
      UserID: 501,
      ResSharMode: 'Launch',
      businessIdentifier: 'VII-A',
      scheduleDetailId: 88,
      endDate: '2027/03/05',
      endTime: '10:40:00',
      BackPage: 'Dashboard',
    },
    settings: { isLiveClassRequired: true },
  })

test('the end of the period frees the students and returns to the class', async () => {
  await connect()
  await openInClass()
  await tap('ON')
  await expect.element(button('Exit')).toBeDisabled()
  stopClockAt('2027/03/05 10:40:00')
  await expectOpened('TeachingConectResoursceSharing')
  expect(messages('eyesOnTeacher').map(({ subAction }) => subAction)).toEqual(['start', 'end'])
})

test('does not say in the last minute that no time is left', async () => {
  stopClockAt('2027/03/05 10:39:01')
  await openInClass()
  await expect.element(page.getByRole('timer')).toHaveTextContent(/^Less than 1 min left$/)
})

test('Exit without unmarked plans stops the class, naming no period', async () => {
  await connect()
  await openInClass()
  await tap('Exit')
  await expectOpened('Dashboard')
  expect(messages('stopSchedule')).toEqual([
    { role: 'T', businessIdentifier: 'VII-A', lessonPlanAssetId: '71', clientId: expect.any(String), action: 'stopSchedule' },
  ])
})

function hangAtEndings() {
  const { promise, resolve } = deferred()
  sendEnding.mockReturnValue(promise.then(() => true))
  return { release: resolve }
}

test.each([
  ['the students', 'Cancel', hangAtEndings],
  ['the school', 'Mark As Complete', () => holdNext('request', 'MarkAsCompleted')],
])('a second tap on Exit waits no longer for %s, and does not ask again', async (_, answer, hang) => {
  await connect()
  await openInClass(periodRow('88', '10:00:00', '10:40:00'))
  changeStartedClass({ businessIdentifier: 'VII-A', lessonPlanAssetId: '71', scheduleDetailId: '88', endsAt: 0 }, { class: 'running' })
  const { release } = hang()
  // The second tap of a double tap comes before the question, and does nothing.
  await button('Exit').dblClick()
  await page.getByRole('checkbox').click()
  await tap(answer)
  await tap('Exit')
  await expectOpened('Dashboard')
  release()
  await pageReady()
})

test('an ON that cannot be sent leaves the switch OFF', async () => {
  await openInClass()
  await tap('ON')
  await expect.poll(toasts).toEqual(['Couldnt connect to students'])
  await pageReady()
  await expect.element(button('OFF')).toHaveAttribute('aria-pressed', 'true')
  await expect.element(button('Exit')).toBeEnabled()
})

test('an ON on a line that turns out to be dead leaves the switch OFF', async () => {
  await connect()
  await openInClass()
  const swallowed = vi.spyOn(services.SendSocketMessage, 'SendMessage').mockResolvedValue()
  await tap('ON')
  await expect.poll(() => swallowed).toHaveBeenCalled()
  leaveClassroom()
  await expect.poll(toasts).toEqual(['Couldnt connect to students'])
  await pageReady()
  await expect.element(button('OFF')).toHaveAttribute('aria-pressed', 'true')
  swallowed.mockRestore()
})

test('after a reload the switch shows that the students are still locked', async () => {
  await connect()
  await openInClass()
  await tap('ON')
  await pageReady()
  await openInClass()
  await expect.element(button('ON')).toHaveAttribute('aria-pressed', 'true')
  await expect.element(button('Exit')).toBeDisabled()
})

import { afterEach, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { storeClassChannel } from '../../../flows/liveClass/classChannel'
import { listenToClassroom } from '../../../testing/classroomListener'
import { toasts } from '../../../testing/device'
import { closeClassPage, connect, messages } from '../../../testing/liveClass'
import { button, expectOpened, open, pageReady, resetDevice, tap } from '../../../testing/screen'
import { stopClockAt } from '../../../testing/timetable'

beforeEach(async () => {
  await resetDevice()
  listenToClassroom()
  stopClockAt('2027/03/05 10:39:00')
  await storeClassChannel({ businessIdentifier: 'VII-A', lessonPlanAssetId: '71', scheduleDetailId: '88' })
})
afterEach(closeClassPage)

const openInClass = () =>
  open('EyesOnTeacher', {
    keys: { ResSharMode: 'Launch', scheduleDetailId: 88, endDate: '2027/03/05', endTime: '10:40:00', BackPage: 'Dashboard' },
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

test('an ON that cannot be sent leaves the switch OFF', async () => {
  await openInClass()
  await tap('ON')
  await expect.poll(toasts).toEqual(['Couldnt connect to students'])
  await pageReady()
  await expect.element(button('OFF')).toHaveAttribute('aria-pressed', 'true')
  await expect.element(button('Exit')).toBeEnabled()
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

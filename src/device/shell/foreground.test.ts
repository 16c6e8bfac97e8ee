/*
 * Checks that the app's idea of the server's time is corrected when it returns to the foreground
 * or to the network. Each test starts offline with a clock five hours behind, and a report to the
 * listening page shows that an attempt has ended.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { setSchoolFaults, startTestDevice } from '../../testing/device'
import { listeningPage } from '../../testing/teacher'
import { waitUntil } from '../../testing/waits'
import { serverTimeNow, setServerTime } from '../network/clock'
import { reportForegroundReturns } from './foreground'

const HOUR = 3_600_000

let reports: ReturnType<typeof listeningPage>
let now: number

/**
 * Rounding absorbs the time a test takes. `|| 0` turns the -0 that a tiny negative difference
 * rounds to into 0, which `toBe` tells apart.
 */
const hoursOff = () => Math.round((serverTimeNow() - now) / HOUR) || 0

beforeAll(reportForegroundReturns)

/** The app as it was left hours ago, without a network. */
beforeEach(async () => {
  startTestDevice()
  reports = listeningPage()
  now = Date.now()
  setServerTime(now - 5 * HOUR)
  await setSchoolFaults([{ fault: 'offline' }])
})

async function returnToFront(): Promise<void> {
  // Emptied in place, so that the wait below ends only with a new report.
  reports.length = 0
  document.dispatchEvent(new Event('visibilitychange'))
  await waitUntil(() => reports.length)
}

test("back in the foreground, the measured time is used until the server answers, whatever the device's clock says", async () => {
  // Sets the device's clock two days ahead. Were the measured time taken from it, the difference
  // would no longer be -5.
  const deviceClock = vi.spyOn(Date, 'now').mockReturnValue(now + 48 * HOUR)
  await returnToFront()
  expect(hoursOff()).toBe(-5)

  await setSchoolFaults([])
  await returnToFront()
  expect(hoursOff()).toBe(0)
  deviceClock.mockRestore()
})

test('a device whose network returns only after it has woken up gets the right time then', async () => {
  // This attempt ends offline, so the right time below can come only from the `online` event.
  await returnToFront()
  await setSchoolFaults([])
  reports.length = 0
  dispatchEvent(new Event('online'))
  await waitUntil(() => reports.length)
  expect(hoursOff()).toBe(0)
})

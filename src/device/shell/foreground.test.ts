import { expect, test, vi } from 'vitest'
import { setSchoolFaults, startTestDevice } from '../../testing/device'
import { listeningPage } from '../../testing/teacher'
import { waitUntil } from '../../testing/waits'
import { serverTimeNow, setServerTime } from '../network/clock'
import { reportForegroundReturns } from './foreground'

const HOUR = 3_600_000

test("back in the foreground, the measured time is used until the server answers, whatever the device's clock says", async () => {
  startTestDevice()
  const reports = listeningPage()
  async function returnToFront(): Promise<void> {
    reports.length = 0
    document.dispatchEvent(new Event('visibilitychange'))
    await waitUntil(() => reports.length)
  }
  const now = Date.now()
  const hoursOff = () => Math.round((serverTimeNow() - now) / HOUR) || 0
  reportForegroundReturns()
  setServerTime(now - 5 * HOUR)
  const deviceClock = vi.spyOn(Date, 'now').mockReturnValue(now + 48 * HOUR)

  await setSchoolFaults([{ fault: 'offline' }])
  await returnToFront()
  expect(hoursOff()).toBe(-5)

  await setSchoolFaults([])
  await returnToFront()
  expect(hoursOff()).toBe(0)
  deviceClock.mockRestore()
})

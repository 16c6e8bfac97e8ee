import { expect, test, vi } from 'vitest'
import { services } from '../../device/services'
import { getCurrentServerTimeInMillis } from './serverClock'

const NOW = 1_709_610_000_000
const MINUTES_AGO = NOW - 600_000

test.each([
  ['the server, once the device has learnt it', async () => ({ currentServerTime: MINUTES_AGO, absoluteOffSet: 0 }), MINUTES_AGO],
  ['the device, as long as it has not', async () => ({ currentServerTime: 5000, absoluteOffSet: 0 }), NOW],
  ['the device, when its clock for the server fails', () => Promise.reject(new Error('No clock')), NOW],
])('now is the time of %s', async (_, clock, time) => {
  vi.spyOn(Date, 'now').mockReturnValue(NOW)
  vi.spyOn(services.GetRealElapsedTime, 'GetCurrentServerTime').mockImplementation(clock)
  expect(await getCurrentServerTimeInMillis()).toBe(time)
  vi.restoreAllMocks()
})

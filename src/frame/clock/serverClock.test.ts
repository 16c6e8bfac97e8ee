/*
 * Checks which clock supplies the current time, and that the header's clock starts its interval
 * only where its elements exist. The device's clock is mocked, so each case decides what the
 * device knows.
 */
import { expect, test, vi } from 'vitest'
import { services } from '../../device/services'
import { useDeviceTimeZone } from '../../testing/timeZone'
import { getCurrentServerTimeInMillis, initServerTime, removeServerTimerInterval } from './serverClock'

useDeviceTimeZone('America/New_York')

/**
 * This is 03:40 UTC on 5 March 2024: 09:10 on Tuesday at the school, but still Monday evening in
 * New York.
 */
const NOW = 1_709_610_000_000
const MINUTES_AGO = NOW - 600_000

// A server time of 5000 is five seconds after the epoch; validateServerDate turns it down, so it
// counts as unknown.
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

test("the clock shows the school's day and time, and ticks only on a page that has it", () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  initServerTime(NOW)
  expect(vi.getTimerCount()).toBe(0)
  document.body.innerHTML = '<p id="headerWeekDay"></p> <p id="headerDate"></p> <p id="headerTime"></p>'
  initServerTime(NOW)
  expect(vi.getTimerCount()).toBe(1)
  removeServerTimerInterval()
  vi.useRealTimers()
  expect(document.body.textContent).toBe('Tuesday 5 Mar 2024 09:10 AM')
})

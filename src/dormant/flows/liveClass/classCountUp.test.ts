/*
 * Drives the clock with fake timers and compares everything it showed.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { initClassTime, removeClassTimerInterval } from './classCountUp'

afterEach(() => vi.useRealTimers())

test('one clock counts up from the elapsed time until it is stopped', () => {
  vi.useFakeTimers()
  const show = vi.fn()
  initClassTime(3_598_000, show)
  initClassTime(0, show)
  vi.advanceTimersByTime(2000)
  removeClassTimerInterval()
  vi.advanceTimersByTime(2000)
  initClassTime(60_000, show)
  removeClassTimerInterval()
  // 3,598,000 ms is 59:58, so two ticks reach 01:00; the second start adds nothing.
  expect(show.mock.calls.flat()).toEqual(['00:59', '00:59', '01:00', '00:01'])
})

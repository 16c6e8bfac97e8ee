/*
 * Drives the class countdown with a mocked server clock and fake timeouts, and observes it through
 * shared `hooks`. Each test sets the time left before starting the countdown; `tickAt` then moves
 * the clock and fires the next tick. The cases cover the displayed text, the single running timer
 * and the automatic end of a quiz.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { parseStoredDate } from '../../base/time/dates'
import { services } from '../../device/services'
import { toasts } from '../../testing/device'
import { resetDevice, setKeys } from '../../testing/screen'
import { waitFor } from '../../testing/waits'
import { armAutomaticQuizEnd, calculateRunningClassTime, classRemainingTime } from './classCountdown'

const END = parseStoredDate('2026/03/05 10:40:00') ?? 0
const serverClock = vi.spyOn(services.GetRealElapsedTime, 'GetCurrentServerTime')
const hooks = { show: vi.fn(), timeIsUp: vi.fn(), isQuizChartShown: vi.fn(), endQuiz: vi.fn() }

/**
 * The server time is placed `left` ms before `END`, so a negative value means the class is already
 * over.
 */
const setTimeLeft = (left: number) => serverClock.mockResolvedValue({ currentServerTime: END - left, absoluteOffSet: 0 })

/** Moves the server's clock, and waits for the tick that reads it. */
async function tickAt(left: number): Promise<void> {
  setTimeLeft(left)
  vi.advanceTimersByTime(1000)
  // Advancing the timers does not wait for the promise of the server's time, so the new value
  // shows up only later.
  await waitFor(() => expect(classRemainingTime()).toBe(left), { interval: 1 })
}

beforeEach(async () => {
  await resetDevice()
  // The end date and time must name the same moment as `END`, or the remaining times would be off.
  setKeys({ ResSharMode: 'Launch', endDate: '2026/03/05', endTime: '10:40:00' })
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
})
afterEach(() => vi.useRealTimers())

// Seconds are dropped: 3,725,000 ms is 1 h 2 min 5 s and shows 01:02. Hence 59,999 ms shows 00:00
// although time is not up yet.
test.each([
  [3_725_000, '01:02'],
  [59_999, '00:00'],
  [360_000_000, '100:00'],
  [-90_000, '00:00'],
])('shows %i ms as %s', async (left, text) => {
  setTimeLeft(left)
  await calculateRunningClassTime(hooks)
  expect(hooks.show.mock.calls).toEqual([[text]])
  expect(hooks.timeIsUp).toHaveBeenCalledTimes(left > 0 ? 0 : 1)
})

test('a preview has no countdown', async () => {
  setKeys({ ResSharMode: 'Preview' })
  await calculateRunningClassTime(hooks)
  expect(hooks.show).not.toHaveBeenCalled()
})

test('several starts leave one countdown, which catches up after a locked phone and ends once', async () => {
  setTimeLeft(1_800_000)
  await calculateRunningClassTime(hooks)
  await Promise.all([calculateRunningClassTime(hooks), calculateRunningClassTime(hooks)])
  expect(vi.getTimerCount()).toBe(1)
  // One tick has to cover a 20-minute jump, so the text must follow the server's clock and not a
  // count of ticks.
  await tickAt(600_000)
  expect(hooks.show).toHaveBeenLastCalledWith('00:10')
  await tickAt(0)
  expect(hooks.timeIsUp).toHaveBeenCalledOnce()
  expect(vi.getTimerCount()).toBe(0)
})

test('ends a launched quiz once, in the last two minutes, while its chart is shown and its results are not in', async () => {
  hooks.isQuizChartShown.mockReturnValue(true)
  setTimeLeft(100_000)
  await calculateRunningClassTime(hooks)
  // Exactly 120,000 ms is still too early, even once the quiz is armed below.
  await tickAt(120_000)
  armAutomaticQuizEnd()
  await calculateRunningClassTime(hooks)
  // From here one condition fails at a time: first the results are in, then the chart is hidden.
  setKeys({ inclassQuizStatus: 'completed' })
  await tickAt(119_999)
  hooks.isQuizChartShown.mockReturnValue(false)
  setKeys({ inclassQuizStatus: 'not started' })
  await tickAt(119_000)
  expect(hooks.endQuiz).not.toHaveBeenCalled()

  hooks.isQuizChartShown.mockReturnValue(true)
  await tickAt(118_000)
  // The conditions still hold at this tick, so a second call would show here.
  await tickAt(117_000)
  expect(hooks.endQuiz).toHaveBeenCalledOnce()
  expect(toasts()).toEqual(['InClass Test Ended'])
})

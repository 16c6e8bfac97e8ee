/*
 * Runs the countdown on a fake `setTimeout` and records what it shows, saves and announces. The
 * two spies tell the opening message from the five-minute warning, as these go through different
 * plugins.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { services } from '../../../../device/services'
import { initCurrentTime } from './testCountdown'

const shortToast = vi.spyOn(services.ToastPlugin, 'ToastPlugin')
const longToast = vi.spyOn(services.ToastMessagePlugin, 'showToast')

beforeEach(() => {
  vi.clearAllMocks()
  vi.useFakeTimers({ toFake: ['setTimeout'] })
})
afterEach(() => vi.useRealTimers())

// From 90 to 420 the warning comes after 30 ticks, at 120. From 0 to 300 it never comes, because
// the first tick already leaves 299. With 60 of 60 spent, the end is reported at once.
test.each([
  { spent: 90, end: 420, start: '00:05:30', warnings: 1, saves: [120, 180, 240, 300, 360, 420], last: '00:00:01' },
  { spent: 0, end: 300, start: '00:05:00', warnings: 0, saves: [60, 120, 180, 240, 300], last: '00:00:01' },
  { spent: 60, end: 60, start: '00:00:00', warnings: 0, saves: [], last: undefined },
])('counts from $spent to $end seconds', async ({ spent, end, start, warnings, saves, last }) => {
  const clock = { currentTime: spent, TestEndTime: end }
  const [show, saved, ended] = [vi.fn(), [] as number[], [] as number[]]
  initCurrentTime(clock, { show, saveSpentTime: () => saved.push(clock.currentTime), timeIsUp: () => ended.push(clock.currentTime) })
  await vi.advanceTimersByTimeAsync((end - spent) * 1000)
  expect([saved, ended, show.mock.lastCall?.[0]]).toEqual([saves, [end], last])
  expect(shortToast.mock.calls).toEqual([[[`Time remaining - ${start} (hh:mm:ss)`, 0]]])
  expect(longToast.mock.calls).toEqual(Array(warnings).fill([['Test Remaining time is only 5 minutes', 1]]))
})

/*
 * Drives the page's single timer with a fake clock and compares the times it shows and the notices
 * it sends. Both are collected in arrays that start empty for each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { endGeneralTimer, initTimer } from './generalTimer'

let shown: string[]
let notices: string[]
const show = (time: string) => shown.push(time)
const notify = (message: string) => notices.push(message)

// The fake clock must be in place before `initTimer` reads the time and schedules its first step.
beforeEach(() => {
  vi.useFakeTimers()
  shown = []
  notices = []
})

// A timer without an end keeps scheduling steps, so the pending one is dropped while the fake
// clock is still installed.
afterEach(() => {
  vi.clearAllTimers()
  vi.useRealTimers()
})

test('counts down and says when the time is over', () => {
  initTimer(7, show, { seconds: 10, shows: 'remaining', notify })
  vi.advanceTimersByTime(60_000)
  expect(shown).toEqual(['00:00:03', '00:00:02', '00:00:01', '00:00:00'])
  expect(notices).toEqual(['End time reached'])
})

test('shows nothing when the time was over before', () => {
  initTimer(10, show, { seconds: 10, shows: 'counted', notify })
  vi.advanceTimersByTime(5000)
  expect(shown).toEqual([])
  expect(notices).toEqual(['End time reached'])
})

// Moving the clock fires nothing. The step due after 1000 ms then finds 301.4 seconds elapsed,
// shows 00:05:01 and waits only 600 ms, which brings the ticks back to full seconds.
test('catches up after the phone was locked', () => {
  initTimer(0, show)
  vi.setSystemTime(Date.now() + 300_400)
  vi.advanceTimersByTime(2600)
  expect(shown).toEqual(['00:00:00', '00:05:01', '00:05:02', '00:05:03'])
})

test('ticks once more after it is ended, and can be started again', () => {
  initTimer(0, show)
  endGeneralTimer()
  vi.advanceTimersByTime(5000)
  expect(shown).toEqual(['00:00:00', '00:00:01'])

  initTimer(0, show)
  vi.advanceTimersByTime(2000)
  expect(shown.slice(2)).toEqual(['00:00:00', '00:00:01', '00:00:02'])
})

// The old timer's next step is still pending at 500 ms; the new start has to cancel it, or both
// would go on.
test('a new start replaces the running timer', () => {
  const old: string[] = []
  initTimer(0, time => old.push(time))
  vi.advanceTimersByTime(500)
  initTimer(60, show)
  vi.advanceTimersByTime(2000)
  expect(old).toEqual(['00:00:00'])
  expect(shown).toEqual(['00:01:00', '00:01:01', '00:01:02'])
})

/*
 * Checks the time limits of questions to the classroom and of a launch by moving a fake clock by
 * hand. The limits are tested one millisecond before they end and again when they are reached.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { toasts } from '../../testing/device'
import { resetDevice } from '../../testing/screen'
import { askClassroom, takeAnswer } from './classroomAnswers'
import { launchProgress } from './launchProgress'

beforeEach(async () => {
  await resetDevice()
  // The device is reset before this, while timeouts are still real. Date and setInterval are not
  // faked at all.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
})
afterEach(() => vi.useRealTimers())

test('an unanswered question fails after 10 seconds, and only then the next one is asked, with a limit of its own', async () => {
  const send = vi.fn(async () => {})
  // The catch is attached at once, because the rejection comes while the clock is being advanced
  // and would otherwise count as unhandled.
  const first = askClassroom('RegistrationStatus', send).catch(error => error.message)
  const second = askClassroom('activeUsers', send)
  await vi.advanceTimersByTimeAsync(9999)
  expect(send).toHaveBeenCalledOnce()
  await vi.advanceTimersByTimeAsync(1)
  expect(await first).toBe('No answer to RegistrationStatus')
  // The clock now stands at 19,999 ms, but the second question was sent at 10,000 and has 1 ms
  // left.
  await vi.advanceTimersByTimeAsync(9999)
  // A late answer to the failed question must not settle the one that is now waiting.
  takeAnswer({ action: 'RegistrationStatus', value: 'Accepted' })
  takeAnswer({ action: 'activeUsers', value: ['7'] })
  expect(await second).toEqual(['7'])
})

test.each([
  ['a class start', [], 30_000],
  ['a Reconnect', ['1', '2'], 10_000],
])('%s that misses a student frees the page at its limit, without reporting success', async (_, chosen, limit) => {
  const launch = launchProgress(chosen)
  const waiting = vi.fn(launch.waitFor)
  void waiting(['1', '2'])
  // Student 1 reports twice and 9 is not awaited. Neither may stand in for student 2, who stays
  // silent.
  for (const id of ['1', '1', '9']) launch.hear({ kind: 'lessonReceived', studentIds: [id] })
  await vi.advanceTimersByTimeAsync(limit - 1)
  expect(waiting).not.toHaveResolved()
  await vi.advanceTimersByTimeAsync(1)
  expect(waiting).toHaveResolved()
  // Runs the remaining timers, so that a belated success toast would show up in the check below.
  await vi.runAllTimersAsync()
  expect([document.documentElement.dataset.state, toasts()]).toEqual(['ready', []])
})

// Only one second passes, well below the 30 of a class start, so the departure of student 2 must
// have ended the wait.
test('a launch does not wait for a student who has left', async () => {
  const launch = launchProgress([])
  const waiting = launch.waitFor(['1', '2'])
  launch.hear({ kind: 'lessonReceived', studentIds: ['1'] })
  launch.hear({ kind: 'presence', left: ['2'] })
  await waiting
  await vi.advanceTimersByTimeAsync(1000)
  await expect.poll(toasts).toEqual(['Class launched to all students'])
})

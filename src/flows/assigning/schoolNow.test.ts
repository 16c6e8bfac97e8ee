/*
 * Checks that schoolNow stops waiting for a hanging request and falls back on the server time the
 * device already holds.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { SetServerTime } from '../../plugin/time'
import { holdNext } from '../../testing/marks'
import { resetDevice } from '../../testing/screen'
import { schoolNow } from './schoolNow'

beforeEach(resetDevice)
afterEach(() => {
  vi.useRealTimers()
})

test('on a network that hangs, the time that the device knows is used after five seconds', async () => {
  const yesterday = Date.now() - 86_400_000
  // A known time one day behind tells the fallback apart from the device's own clock.
  await SetServerTime(yesterday)
  const request = holdNext('request', 'GetServerDateTime')
  // Date stays real, so only the timeout is under the test's control.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const now = schoolNow()
  await request.isHeld
  vi.advanceTimersByTime(5000)
  expect((await now) - yesterday).toBeLessThan(3_600_000)
  request.release()
})

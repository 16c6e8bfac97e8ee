/*
 * Runs one always-rejecting refresh first offline, then online, and expects no call before the
 * network is back and one after.
 */
import { expect, test, vi } from 'vitest'
import { goOffline, goOnline } from '../../testing/device'
import { finishPendingCalls } from '../../testing/pendingCalls'
import { refreshInBackground } from './refreshInBackground'

test('asks the school only with a network, and keeps a failure to itself', async () => {
  const refresh = vi.fn().mockRejectedValue(new Error('The request got lost.'))
  goOffline()
  refreshInBackground(refresh)
  await finishPendingCalls()
  expect(refresh).not.toHaveBeenCalled()
  goOnline()
  refreshInBackground(refresh)
  // `refreshInBackground` returns nothing to await, so the call count is polled.
  await expect.poll(() => refresh.mock.calls.length).toBe(1)
})

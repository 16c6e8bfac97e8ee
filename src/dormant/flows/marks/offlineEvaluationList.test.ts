/*
 * Checks that the callback runs once, before the call returns.
 */
import { expect, test, vi } from 'vitest'
import { displayOffEvalListToUsr } from './offlineEvaluationList'

test('goes on at once', () => {
  const next = vi.fn()
  displayOffEvalListToUsr(next)
  expect(next).toHaveBeenCalledOnce()
})

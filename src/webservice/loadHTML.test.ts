/*
 * Checks that `loadHTML` returns the text of a file and rejects on a 404 status or an aborted
 * request.
 */
import { expect, test, vi } from 'vitest'
import { loadHTML } from './loadHTML'

test('reads a text; what is missing or takes too long is none', async () => {
  expect(await loadHTML('/icon.svg')).toContain('<svg')
  await expect(loadHTML('/school/gone.xml')).rejects.toThrow('status 404')
  // A signal that is already aborted stands for the timeout, so the test need not wait ten
  // seconds. It comes last because it affects later calls too.
  vi.spyOn(AbortSignal, 'timeout').mockReturnValue(AbortSignal.abort())
  await expect(loadHTML('/icon.svg')).rejects.toThrow()
})

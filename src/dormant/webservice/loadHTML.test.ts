/*
 * Checks `loadHTML` with a served file, a missing one and a timeout.
 */
import { expect, test, vi } from 'vitest'
import { loadHTML } from './loadHTML'

test('reads a text, and rejects for a missing file or a timeout', async () => {
  expect(await loadHTML('/icon.svg')).toContain('<svg')
  await expect(loadHTML('/school/gone.xml')).rejects.toThrow('status 404')
  // An already aborted signal spares the wait.
  vi.spyOn(AbortSignal, 'timeout').mockReturnValue(AbortSignal.abort())
  await expect(loadHTML('/icon.svg')).rejects.toThrow()
})

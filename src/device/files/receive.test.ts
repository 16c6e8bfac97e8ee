/*
 * Checks the time limits of a download against a stubbed server that falls silent, using fake
 * timers so that no test really waits.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { receive } from './receive'

beforeEach(() => vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

/** Stubs a server that stalls after these chunks; without chunks it sends no headers either. */
function stallAfter(...pieces: string[]): void {
  vi.spyOn(window, 'fetch').mockImplementation((_, init) => {
    // Stays pending until the request is aborted, then fails with the reason given for it, as a
    // real `fetch` would.
    const untilGivenUp = new Promise<never>((_, reject) => {
      init?.signal?.addEventListener('abort', () => reject(init.signal?.reason))
    })
    const body = new ReadableStream({
      start(stream) {
        for (const piece of pieces) stream.enqueue(new TextEncoder().encode(piece))
      },
      pull: () => untilGivenUp,
    })
    return pieces.length ? Promise.resolve(new Response(body)) : untilGivenUp
  })
}

test.each([
  ['does not answer', [], 60],
  ['stops in the middle', ['PK', '...'], 30],
])('a server that %s times out, and the file is closed', async (_, pieces, seconds) => {
  stallAfter(...pieces)
  const file = { write: vi.fn(), close: vi.fn() }
  const ended = vi.fn()
  // The handler is attached at once, because the download fails while the timers advance, before
  // it is awaited.
  const download = receive('https://demo.school/a.zip', file, new AbortController().signal, () => {}).catch(ended)

  // One millisecond before the limit, such as 59,999 of 60,000, the download must still be
  // running.
  await vi.advanceTimersByTimeAsync(seconds * 1000 - 1)
  expect(ended).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  await download
  expect(ended.mock.lastCall?.[0].message).toContain('does not answer')
  expect(file.write).toHaveBeenCalledTimes(pieces.length)
  expect(file.close).toHaveBeenCalledOnce()
})

/*
 * Checks that keepFilesInUse looks up the app's folder in time; nine minutes cover two of its
 * four-minute intervals.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { keepFilesInUse, storage } from './storage'

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('the files are used again before a private window drops them after ten minutes', async () => {
  vi.useFakeTimers()
  const look = vi.spyOn(FileSystemDirectoryHandle.prototype, 'getDirectoryHandle')
  keepFilesInUse()
  await vi.advanceTimersByTimeAsync(9 * 60_000)
  // The file system answers outside the fake clock.
  vi.useRealTimers()
  await vi.waitFor(() => expect(look).toHaveBeenCalledWith(storage.folder))
})

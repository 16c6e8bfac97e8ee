/*
 * Simulates a worker crash by answering a posted message with an error event.
 */
import { expect, test, vi } from 'vitest'
import { storeFile } from './fileJobs'
import { readStoredFile } from './storedFiles'

test('a crash of the worker fails the running job, and the next job gets a new worker', async () => {
  // Replaces a single call, so the second job reaches a real worker and shows that files can be
  // written again.
  vi.spyOn(Worker.prototype, 'postMessage').mockImplementationOnce(function (this: Worker) {
    this.dispatchEvent(new ErrorEvent('error', { message: 'Out of memory' }))
  })
  await expect(storeFile('/storage/notes.txt', new Blob(['first']))).rejects.toThrow('Files cannot be written. Out of memory')
  await storeFile('/storage/notes.txt', new Blob(['second']))
  expect(await (await readStoredFile('/storage/notes.txt')).text()).toBe('second')
})

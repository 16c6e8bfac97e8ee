/*
 * Checks that timing lines land in the log file in call order, and that a failed append stays
 * hidden from the caller.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { readStoredFile } from '../device/files/storedFiles'
import { services } from '../device/services'
import { emptyDevice } from '../testing/device'
import { writeFileToSDCard } from './files'
import { calcTimeTaken } from './timingLog'

beforeEach(emptyDevice)

test('steps in quick succession each append their line', async () => {
  const clock = vi.spyOn(Date, 'now').mockReturnValue(5250)
  calcTimeTaken('TestReport-wsresp', 5000)
  calcTimeTaken('TestReport-downld', 4000)
  clock.mockRestore()
  // The timing calls return no promise, so this awaited append stands in for them: once it
  // resolves, the two earlier lines are in the file too.
  await writeFileToSDCard('end')
  const file = await readStoredFile('/storage/write.txt')
  expect(await file.text()).toBe('TestReport-wsresp -- Execution time: 250\nTestReport-downld -- Execution time: 1250\nend\n')
})

test('a file error is ignored', async () => {
  vi.spyOn(services.Files, 'appendLogLine').mockRejectedValueOnce(new Error('The disk is full'))
  await expect(writeFileToSDCard('line')).resolves.toBeUndefined()
})

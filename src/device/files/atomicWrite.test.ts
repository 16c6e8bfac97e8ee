/*
 * Builds two staging folders by hand, marks one as complete, and checks that recovery moves only
 * that one's file into place and empties the incoming folder.
 */
import { beforeAll, expect, test } from 'vitest'
import { startTestDevice } from '../../testing/device'
import { recoverInterruptedWrites } from './atomicWrite'
import { folderIn, isStored, readStoredFile, storageFolder } from './storedFiles'

beforeAll(() => startTestDevice())

/** Creates the staging folder that an interrupted write leaves behind. */
async function leaveStagingFolder(id: string, file: string): Promise<FileSystemDirectoryHandle> {
  const incoming = await storageFolder('incoming')
  const folder = await folderIn(incoming, [id, 'storage'], { create: true })
  const content = await (await folder.getFileHandle(file, { create: true })).createWritable()
  // The file contains its own name, which lets the test recognise it after the move.
  await content.write(file)
  await content.close()
  return incoming
}

test('the next start finishes what was complete and throws away what was not', async () => {
  const incoming = await leaveStagingFolder('one', 'complete.png')
  // The name has to match the marker that a commit writes, or recovery would discard the folder.
  await incoming.getFileHandle('one is complete', { create: true })
  await leaveStagingFolder('two', 'half.png')

  await recoverInterruptedWrites()

  expect(await (await readStoredFile('/storage/complete.png')).text()).toBe('complete.png')
  expect(await isStored('/storage/half.png')).toBe(false)
  // Leftover markers fail the test too.
  for await (const name of incoming.keys()) expect.fail(`${name} is left over`)
})

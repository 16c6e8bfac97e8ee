/*
 * Checks how the existence test for the pictures of preloaded tests answers when the folder is
 * absent, present or cannot be examined.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createStoredFolder } from '../../device/files/storedFiles'
import { services } from '../../device/services'
import { emptyDevice, toasts } from '../../testing/device'
import { checkIsPreloadedTestMediaExist, repositoryPath, requireRepository } from './repository'

beforeEach(async () => {
  await emptyDevice()
  // Runs after the device is emptied, because it stores the repository path that the check and
  // repositoryPath read.
  await requireRepository()
})

test('finds the pictures of preloaded tests once their folder is there', async () => {
  expect(await checkIsPreloadedTestMediaExist()).toBe(false)
  await createStoredFolder(repositoryPath('TestImages'))
  expect(await checkIsPreloadedTestMediaExist()).toBe(true)
})

test('a check that fails is not taken for a missing folder', async () => {
  vi.spyOn(services.Downloader, 'CheckPreloadedTestMediaExistance').mockRejectedValueOnce(new Error('No storage'))
  // Rejecting keeps a storage error apart from the answer false.
  await expect(checkIsPreloadedTestMediaExist()).rejects.toThrow()
  expect(toasts()).toEqual(['Please try again'])
})

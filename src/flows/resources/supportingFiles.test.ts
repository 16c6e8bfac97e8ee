/*
 * Checks what the offer and the download of supporting files do without a network: the offer
 * answers with an alert and false, the download with a toast and a rejection, and at a cold start
 * the download also closes the app.
 */
import { beforeEach, expect, test } from 'vitest'
import { ShownFailure } from '../../base/failure'
import { ERROR_NETWORK_NOT_AVAILABLE, PRELOADED_CONTENT_DOWNLOAD_NO_NETWORK } from '../../base/text/messages'
import { goOffline, toasts } from '../../testing/device'
import { alerts, resetDevice, setKeys, spies } from '../../testing/screen'
import { downloadSupportingFilesForPreLoadedContent, offerSupportingFiles } from './supportingFiles'

beforeEach(async () => {
  await resetDevice()
  goOffline()
})

test('offline, missing supporting files are reported instead of offered', async () => {
  expect(await offerSupportingFiles()).toBe(false)
  expect(alerts()).toEqual([PRELOADED_CONTENT_DOWNLOAD_NO_NETWORK])
  expect(spies.confirm).not.toHaveBeenCalled()
})

test.each([
  ['LessonandLearning', 0],
  ['splash', 1],
])('offline, a download that comes from %s fails and closes the app %i times', async (redirectTo, exits) => {
  setKeys({ redirectTo })
  await expect(downloadSupportingFilesForPreLoadedContent()).rejects.toThrow(ShownFailure)
  await expect.poll(toasts).toEqual([ERROR_NETWORK_NOT_AVAILABLE])
  // The closing is awaited before the rejection, so the count is final here and needs no polling.
  expect(spies.exit).toHaveBeenCalledTimes(exits)
})

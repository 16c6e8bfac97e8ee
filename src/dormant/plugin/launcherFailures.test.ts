/*
 * Checks which toasts a launcher's error text leads to, for documents, video and audio.
 */
import { expect, test } from 'vitest'
import { toasts } from '../../testing/device'
import { failureCallbackAudio, failureCallbackVideo, failureCallbackWordDoc } from './launcherFailures'

const MISSING = 'The file you want to open does not exists'

// The two markers are looked for independently, so one error can give two toasts, and a text with
// neither gives none.
test.each([
  ['android.ActivityNotFoundException', failureCallbackWordDoc, ['Please install Think Free office to open any doc file']],
  ['ActivityNotFoundException, FileDoesNotExists', failureCallbackVideo, ['Please install Media Player to open any Video', MISSING]],
  ['FileDoesNotExists', failureCallbackAudio, [MISSING]],
  ['Timeout', failureCallbackAudio, []],
])('the error "%s" gets its toasts', async (error, report, messages) => {
  // The rows share one document, so it is emptied before each.
  document.body.replaceChildren()
  report(new Error(error))
  await expect.poll(toasts).toEqual(messages)
})

/*
 * Checks when the exit question really closes the app, and that the web reports open with the page
 * they were called from on record.
 */
import { beforeEach, expect, test } from 'vitest'
import { setCurrentAddress } from '../../../frame/navigation/currentPage'
import { expectOpened, resetDevice, setSettings, spies } from '../../../testing/screen'
import { exitApp, loadPage } from './earlierExits'

beforeEach(resetDevice)

// Each row ends with the expected number of exits and the mocked dialog's answer, 2 for OK and 1
// for Cancel.
test.each([
  ['android', 'OK', 1, 2],
  ['android', 'Cancel', 0, 1],
  ['ios', 'OK', 0, 2],
] as const)('on %s, "%s" closes the app %i times', async (platform, _, times, answer) => {
  setSettings({ platform })
  spies.confirm.mockResolvedValue(answer)
  await exitApp()
  expect(spies.exit).toHaveBeenCalledTimes(times)
})

test('opens the web reports', async () => {
  setCurrentAddress('TermsCondition')
  await loadPage()
  await expectOpened('intermediate_page')
  expect(localStorage).toMatchObject({ FromPage: 'reportPage', currentPage: 'TermsCondition' })
})

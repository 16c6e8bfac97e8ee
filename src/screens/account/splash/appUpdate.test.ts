/*
 * Checks when the app asks about an update and whether its start may go on, which is what
 * `checkIsAppUpdateAvailable` returns. The dialogs and the opening of web pages are replaced by
 * spies, so a test supplies the teacher's answer and counts what was asked and opened.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { appVersionCode } from '../../../base/settings/identity'
import { store } from '../../../base/store/store'
import { services } from '../../../device/services'
import { checkIsAppUpdateAvailable } from './appUpdate'

const alert = vi.spyOn(services.Dialogs, 'alert')
const confirm = vi.spyOn(services.Dialogs, 'confirm')
const openWindow = vi.spyOn(services.WebPages, 'open')

// The spies are shared by all tests, so answers and counts from an earlier one must not carry
// over.
beforeEach(() => {
  confirm.mockReset()
  openWindow.mockReset().mockResolvedValue(true)
})

/**
 * Publishes a version one above the running app's for Android, the smallest step that counts as an
 * update.
 */
function publishUpdate({ isMandatory = 0, address = 'https://demo.school/app' }): void {
  store.set('avialableMobileAppVersionCode', `{"android":"${appVersionCode + 1}","ios":"1"}`)
  store.set('isMobileAppUpdateMandatory', isMandatory)
  store.set('APP_UPDATE_URL', address)
}

// Answer 1 refuses and 2 accepts. A mandatory update holds up the start even when the teacher
// accepts it, as the old version is still running.
test.each([
  ['an optional update is refused', { isMandatory: 0, answer: 1 }, { opensStore: false, goesOn: true }],
  ['an optional update is wanted', { isMandatory: 0, answer: 2 }, { opensStore: true, goesOn: true }],
  ['a mandatory update is refused', { isMandatory: 1, answer: 1 }, { opensStore: false, goesOn: false }],
  ['a mandatory update is wanted', { isMandatory: 1, answer: 2 }, { opensStore: true, goesOn: false }],
])('%s', async (_, { isMandatory, answer }, { opensStore, goesOn }) => {
  publishUpdate({ isMandatory })
  confirm.mockResolvedValue(answer)
  expect(await checkIsAppUpdateAvailable()).toBe(goesOn)
  expect(openWindow).toHaveBeenCalledTimes(opensStore ? 1 : 0)
})

// The last column is how many times the teacher is asked.
test.each([
  ['is not offered', '', 0],
  ['cannot be opened', 'demo.school/app', 1],
])('the start goes on when an optional update %s, because its address is "%s"', async (_, address, questions) => {
  publishUpdate({ address })
  confirm.mockResolvedValue(2)
  // The rejected opening must not reach the caller, or an optional update could block the start.
  openWindow.mockRejectedValue(new TypeError('Invalid URL'))
  expect(await checkIsAppUpdateAvailable()).toBe(true)
  expect(confirm).toHaveBeenCalledTimes(questions)
})

test('a mandatory update without an address is announced, and nothing is asked', async () => {
  publishUpdate({ isMandatory: 1, address: '' })
  alert.mockResolvedValue()
  confirm.mockResolvedValue(2)
  expect(await checkIsAppUpdateAvailable()).toBe(false)
  expect(alert.mock.calls.join()).toContain('ask your school')
  // Joining the calls of both spies shows in one check that neither was used.
  expect([...confirm.mock.calls, ...openWindow.mock.calls]).toEqual([])
})

// Covers text that is not JSON, JSON without an entry for Android, and a version equal to the
// running one, which is not newer.
test.each(['', '999', 'null', 'soon', '{"ios":"999"}', `{"android":"${appVersionCode}"}`])(
  'no update is published by %j',
  async published => {
    store.set('avialableMobileAppVersionCode', published)
    expect(await checkIsAppUpdateAvailable()).toBe(true)
    expect(confirm).not.toHaveBeenCalled()
  },
)

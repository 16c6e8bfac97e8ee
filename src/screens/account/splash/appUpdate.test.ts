import { beforeEach, expect, test, vi } from 'vitest'
import { appVersionCode } from '../../../base/settings/identity'
import { store } from '../../../base/store/store'
import { services } from '../../../device/services'
import { checkIsAppUpdateAvailable } from './appUpdate'

const confirm = vi.spyOn(services.Dialogs, 'confirm')
const openWindow = vi.spyOn(services.WebPages, 'open')

beforeEach(() => {
  confirm.mockReset()
  openWindow.mockReset().mockResolvedValue(true)
})

test.each([
  ['an optional update is refused', { isMandatory: 0, answer: 1 }, { opensStore: false, goesOn: true }],
  ['an optional update is wanted', { isMandatory: 0, answer: 2 }, { opensStore: true, goesOn: true }],
  ['a mandatory update is refused', { isMandatory: 1, answer: 1 }, { opensStore: false, goesOn: false }],
  ['a mandatory update is wanted', { isMandatory: 1, answer: 2 }, { opensStore: true, goesOn: false }],
])('%s', async (_, { isMandatory, answer }, { opensStore, goesOn }) => {
  store.set('avialableMobileAppVersionCode', `{"android":"${appVersionCode + 1}","ios":"1"}`)
  store.set('isMobileAppUpdateMandatory', isMandatory)
  confirm.mockResolvedValue(answer)
  expect(await checkIsAppUpdateAvailable()).toBe(goesOn)
  expect(openWindow).toHaveBeenCalledTimes(opensStore ? 1 : 0)
})

test.each(['', '999', 'null', 'soon', '{"ios":"999"}', `{"android":"${appVersionCode}"}`])(
  'no update is published by %j',
  async published => {
    store.set('avialableMobileAppVersionCode', published)
    expect(await checkIsAppUpdateAvailable()).toBe(true)
    expect(confirm).not.toHaveBeenCalled()
  },
)

import { beforeEach, expect, test, vi } from 'vitest'
import { store } from '../../base/store/store'
import { services } from '../../device/services'
import { emptyDevice, fillTables, setSchoolFaults } from '../../testing/device'
import { callFcmPlugin } from './pushToken'

const getToken = vi.spyOn(services.PushMessaging, 'getToken')
const send = vi.spyOn(services.WS1, 'WS1')

beforeEach(async () => {
  await emptyDevice()
  await fillTables({ UserDetails: [{ UserID: '501' }] })
  store.set('UserID', 501)
  getToken.mockResolvedValue('token of a phone')
  send.mockClear()
})

test('registers a token once, and a new one again', async () => {
  await callFcmPlugin()
  await callFcmPlugin()
  expect(send).toHaveBeenCalledOnce()
  getToken.mockResolvedValue(`another "one" & 'more'`)
  await callFcmPlugin()
  await callFcmPlugin()
  expect(send).toHaveBeenCalledTimes(2)
})

test('tries again when the school did not take it', async () => {
  await setSchoolFaults([{ fault: 'offline', once: true }])
  await callFcmPlugin()
  await callFcmPlugin()
  await callFcmPlugin()
  expect(send).toHaveBeenCalledTimes(2)
})

test.each([
  ['without a push service', () => getToken.mockRestore()],
  ['for a teacher who is not stored', () => store.set('UserID', 502)],
])('asks nothing of the school %s', async (_, prepare) => {
  prepare()
  await callFcmPlugin()
  expect(send).not.toHaveBeenCalled()
})

/*
 * Counts the requests that `callFcmPlugin` sends to the simulated school, to show that a token is
 * sent until the school accepts it and then not again. The REST form is called directly, with its
 * address taken from the store.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { store } from '../../base/store/store'
import { services } from '../../device/services'
import { emptyDevice, fillTables, setSchoolFaults, startTestDevice } from '../../testing/device'
import { callFcmPlugin, sendGeneralRestWebServiceRequest } from './pushToken'

const getToken = vi.spyOn(services.PushMessaging, 'getToken')
const send = vi.spyOn(services.WS1, 'WS1')

beforeEach(async () => {
  await emptyDevice()
  await fillTables({ UserDetails: [{ UserID: '501' }] })
  store.set('UserID', 501)
  getToken.mockResolvedValue('token of a phone')
  // Only the recorded calls are cleared. Requests still reach the simulated school.
  send.mockClear()
})

test('registers a token once, and a new one again', async () => {
  await callFcmPlugin()
  await callFcmPlugin()
  expect(send).toHaveBeenCalledOnce()
  // Quotes and an ampersand would break the request's XML if they were not escaped. The school
  // would then not accept the token, and the fourth call would send a third request.
  getToken.mockResolvedValue(`another "one" & 'more'`)
  await callFcmPlugin()
  await callFcmPlugin()
  expect(send).toHaveBeenCalledTimes(2)
})

test('tries again when the school did not take it', async () => {
  // The first call fails, the second succeeds and stores the token, and the third finds it stored:
  // two requests for three calls.
  await setSchoolFaults([{ fault: 'offline', once: true }])
  await callFcmPlugin()
  await callFcmPlugin()
  await callFcmPlugin()
  expect(send).toHaveBeenCalledTimes(2)
})

// Each case ends before the request: one has no token, the other no `UserDetails` row for user
// 502.
test.each([
  ['without a push service', () => getToken.mockRestore()],
  ['for a teacher who is not stored', () => store.set('UserID', 502)],
])('asks nothing of the school %s', async (_, prepare) => {
  prepare()
  await callFcmPlugin()
  expect(send).not.toHaveBeenCalled()
})

const registration = { ApplicationCode: 'ZORV', TokenID: 'token of a phone', PlatForm: '0', UserReferenceID: '501' }

test.each(['android', 'ios'] as const)('the REST form registers a token on %s', async platform => {
  startTestDevice({ platform })
  store.set('PUSH_NOTIFICATION_MANIFEST_SERVICE_URL', 'https://demo.school/PushService')
  expect(JSON.parse(await sendGeneralRestWebServiceRequest(registration))).toEqual({ StatusCode: 'S001' })
})

test('the REST form rejects at a wrong address and offline', async () => {
  store.set('PUSH_NOTIFICATION_MANIFEST_SERVICE_URL', 'https://demo.school/NoService')
  await expect(sendGeneralRestWebServiceRequest(registration)).rejects.toThrow('WebServer is not up')
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValueOnce(false)
  await expect(sendGeneralRestWebServiceRequest(registration)).rejects.toThrow('Network is weak please try again later')
})

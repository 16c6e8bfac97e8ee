/*
 * Checks what `invokeNatAsyncWebService` makes of each outcome of a request. The device's `WS1`
 * service is replaced by a spy for one call, so the whole path above it runs, from building the
 * request to turning the result into a reply or an exception document.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { services } from '../../../device/services'
import { GetCurrentServerTime } from '../../../plugin/time'
import { invokeNatAsyncWebService } from './resultRequests'

// Puts the real `WS1` back, so that no spy reaches the next test.
afterEach(() => vi.restoreAllMocks())

const exception = (message: string) => `<resp><exception><message>${message}</message></exception></resp>`
const WEAK = exception('Network is weak please try again later')

// The shape differs by case: status 200 keeps the result object, another status gives the bare
// text, and a rejected call gives an object without a `responseCode`.
test.each([
  ['a reply', { responseCode: 200, response: '<years/>' }, { responseCode: 200, response: '<years/>' }],
  ['an empty reply', { responseCode: 200, response: '' }, { responseCode: 200, response: WEAK }],
  ['no connection', { responseCode: 0, response: '' }, exception('No network connection please try again later')],
  ['a gateway that waits in vain', { responseCode: 504, response: '<html/>' }, exception('upstream server is down')],
  ['a failure of the device', new Error('no transport'), { response: WEAK }],
])('%s is returned as the result or as an exception', async (_, result, outcome) => {
  const send = vi.spyOn(services.WS1, 'WS1')
  if (result instanceof Error) send.mockRejectedValueOnce(result)
  else send.mockResolvedValueOnce(result)
  expect(await invokeNatAsyncWebService('GetYears')).toEqual(outcome)
})

test('the time of the server sets the clock and is not returned', async () => {
  const ServerDateTime = Date.UTC(2031, 0, 1)
  vi.spyOn(services.WS1, 'WS1').mockResolvedValueOnce({ responseCode: 200, response: '', ServerDateTime })
  expect(await invokeNatAsyncWebService('GET_SERVER_TIME')).toBeUndefined()
  // The clock keeps running after it is set, so the test allows a minute of difference instead of
  // asking for equality.
  expect(Math.abs((await GetCurrentServerTime()).currentServerTime - ServerDateTime)).toBeLessThan(60_000)
})

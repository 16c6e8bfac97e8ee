import { WEB_SERVICE_CALLER_GET_SERVER_TIME } from '../../base/codes/serverMethods'
import { serverTimeIn } from '../../base/wire/reply'
import { setServerTime } from '../network/clock'
import { callPlatformMethod } from '../network/transport'
import { callScreen } from './screens'

/**
 * Asks for the server's time when the app returns to the front, since a sleeping phone may pause the running clock.
 * Until the server answers, the measured time holds: the device's own clock may have been set meanwhile.
 */
export function reportForegroundReturns(): void {
  document.addEventListener('visibilitychange', async () => {
    if (document.visibilityState === 'hidden') return
    const serverTime = serverTimeIn(await callPlatformMethod(WEB_SERVICE_CALLER_GET_SERVER_TIME))
    if (serverTime) setServerTime(serverTime)
    callScreen('fetchServerTimeWhenDeviceInBackground')
  })
}

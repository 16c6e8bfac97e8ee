import { WEB_SERVICE_CALLER_GET_SERVER_TIME } from '../../base/codes/serverMethods'
import { serverTimeIn } from '../../base/wire/reply'
import { distrustRunningTime, setServerTime } from '../network/clock'
import { callPlatformMethod } from '../network/transport'
import { callScreen } from './screens'

/** A sleeping phone may stop the clocks of its pages, so the server's time is asked for when the app comes back. */
export function reportForegroundReturns(): void {
  document.addEventListener('visibilitychange', async () => {
    if (document.visibilityState === 'hidden') return
    distrustRunningTime()
    const serverTime = serverTimeIn(await callPlatformMethod(WEB_SERVICE_CALLER_GET_SERVER_TIME))
    if (serverTime) setServerTime(serverTime)
    callScreen('fetchServerTimeWhenDeviceInBackground')
  })
}

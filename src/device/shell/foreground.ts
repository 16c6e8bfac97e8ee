import { WEB_SERVICE_CALLER_GET_SERVER_TIME } from '../../base/codes/serverMethods'
import { serverTimeIn } from '../../base/wire/reply'
import { distrustRunningTime, setServerTime } from '../network/clock'
import { callPlatformMethod } from '../network/transport'
import { callScreen } from './screens'

/** Refetches the server's time and notifies the page when the app returns to the foreground. Clocks may stop while a phone sleeps. */
export function reportForegroundReturns(): void {
  document.addEventListener('visibilitychange', async () => {
    if (document.visibilityState === 'hidden') return
    distrustRunningTime()
    const serverTime = serverTimeIn(await callPlatformMethod(WEB_SERVICE_CALLER_GET_SERVER_TIME))
    if (serverTime) setServerTime(serverTime)
    callScreen('fetchServerTimeWhenDeviceInBackground')
  })
}

import { WEB_SERVICE_CALLER_GET_SERVER_TIME } from '../base/codes/serverMethods'
import { serverTimeIn } from '../base/reply'
import { distrustRunningTime, setServerTime } from './clock'
import { callScreen } from './screens'
import { askPlatform } from './transport'

/** A sleeping phone may stop the clocks of its pages, so the server's time is asked for when the app comes back. */
export function tellForegroundReturns(): void {
  document.addEventListener('visibilitychange', async () => {
    if (document.visibilityState === 'hidden') return
    distrustRunningTime()
    const serverTime = serverTimeIn(await askPlatform(WEB_SERVICE_CALLER_GET_SERVER_TIME))
    if (serverTime) setServerTime(serverTime)
    callScreen('fetchServerTimeWhenDeviceInBackground')
  })
}

import { refreshClock } from '../network/refreshClock'
import { callScreen } from './screens'

/**
 * Asks for the server's time when the app returns to the front, since a sleeping phone may pause the running clock.
 * Until the server answers, the measured time holds: the device's own clock may have been set meanwhile.
 */
export function reportForegroundReturns(): void {
  document.addEventListener('visibilitychange', async () => {
    if (document.visibilityState === 'hidden') return
    await refreshClock()
    callScreen('fetchServerTimeWhenDeviceInBackground')
  })
}

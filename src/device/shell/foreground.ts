import { refreshClock } from '../network/refreshClock'
import { callScreen } from './screens'

/**
 * Asks for the server's time when the app returns to the front, since a sleeping phone may pause the running clock, and again
 * when the network returns, which a phone that wakes up may have only seconds later. Until the server answers, the measured
 * time holds: the device's own clock may have been set meanwhile.
 */
export function reportForegroundReturns(): void {
  async function report(): Promise<void> {
    if (document.visibilityState === 'hidden') return
    await refreshClock()
    callScreen('fetchServerTimeWhenDeviceInBackground')
  }

  document.addEventListener('visibilitychange', report)
  addEventListener('online', report)
}

import { TARGET_MOBILE_PLATFORM } from '../base/configuration'
import { customFormat, validateServerDate } from '../base/dates'
import { GetCurrentServerTime } from '../plugin/time'

/** How far the zone in which times are shown is ahead of UTC, in milliseconds. iOS leaves it at 0. */
export let absoluteOffSet = 0

/** Takes the server's time from the device: when a page starts, and when the app comes back to the front. */
export async function fetchServerTimeWhenDeviceInBackground(): Promise<void> {
  if (TARGET_MOBILE_PLATFORM === 'ios') return
  const clock = await GetCurrentServerTime()
  absoluteOffSet = clock.absoluteOffSet
  if (validateServerDate(new Date(clock.currentServerTime))) initServerTime(clock.currentServerTime)
}

export const getCurrentServerTimeInMillis = async () => (await GetCurrentServerTime()).currentServerTime

let serverTimerInterval: ReturnType<typeof setInterval> | undefined

/** Shows the server's time and lets it run, on pages that have a place for it. */
export function initServerTime(serverTime: number): void {
  const lead = serverTime - performance.now()
  const show = () => showClock(new Date(lead + performance.now()))
  removeServerTimerInterval()
  serverTimerInterval = setInterval(show, 1000)
  show()
}

export const removeServerTimerInterval = () => clearInterval(serverTimerInterval)

function showClock(now: Date): void {
  write('headerDate', customFormat(now, '#D# #MMM# #YYYY#'))
  write('headerWeekDay', customFormat(now, '#DDDD#'))
  write('headerTime', customFormat(now, '#hh#:#mm# #AMPM#'))
}

function write(id: string, text: string): void {
  const place = document.getElementById(id)
  if (place && place.textContent !== text) place.textContent = text
}

import { TARGET_MOBILE_PLATFORM } from '../../base/settings/configuration'
import { customFormat, validateServerDate } from '../../base/time/dates'
import { GetCurrentServerTime } from '../../plugin/time'

/** Takes the server's time from the device: when a page starts, and when the app comes back to the front. */
export async function fetchServerTimeWhenDeviceInBackground(): Promise<void> {
  if (TARGET_MOBILE_PLATFORM === 'ios') return
  const clock = await GetCurrentServerTime()
  if (validateServerDate(new Date(clock.currentServerTime))) initServerTime(clock.currentServerTime)
}

/** The server's time; the device's own where the server's is not known. Whoever compares a date with now asks here. */
export async function getCurrentServerTimeInMillis(): Promise<number> {
  const serverTime = await GetCurrentServerTime().then(
    clock => clock.currentServerTime,
    () => 0,
  )
  return validateServerDate(new Date(serverTime)) ? serverTime : Date.now()
}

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

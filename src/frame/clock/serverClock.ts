import { TARGET_MOBILE_PLATFORM } from '../../base/settings/configuration'
import { customFormat, validateServerDate } from '../../base/time/dates'
import { GetCurrentServerTime } from '../../plugin/time'

/** Reads the server's time from the device. Runs when a page starts and when the app returns to the foreground. */
export async function fetchServerTimeWhenDeviceInBackground(): Promise<void> {
  if (TARGET_MOBILE_PLATFORM === 'ios') return
  const clock = await GetCurrentServerTime()
  if (validateServerDate(new Date(clock.currentServerTime))) initServerTime(clock.currentServerTime)
}

/** Returns the server's time as the device reckons it, or nothing if no server has told it yet. */
export async function knownServerTime(): Promise<number | undefined> {
  const serverTime = await GetCurrentServerTime().then(
    clock => clock.currentServerTime,
    () => 0,
  )
  return validateServerDate(new Date(serverTime)) ? serverTime : undefined
}

/** Returns the server's time, or the device's if that is unknown. Use it for every comparison with "now". */
export const getCurrentServerTimeInMillis = async (): Promise<number> => (await knownServerTime()) ?? Date.now()

let serverTimerInterval: ReturnType<typeof setInterval> | undefined

/** Starts a ticking clock with the server's time, on pages that have elements for it. */
export function initServerTime(serverTime: number): void {
  removeServerTimerInterval()
  if (!document.getElementById('headerTime')) return
  const offset = serverTime - performance.now()
  const show = () => showClock(new Date(offset + performance.now()))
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

import { isIos } from '../base/settings/settings'
import { native } from './bridge'

interface ServerTime {
  /** Milliseconds since 1970; a time in 1970 while the server's time is unknown. */
  currentServerTime: number
  /** UTC offset of the display time zone, in milliseconds. */
  absoluteOffSet: number
}

interface DeviceTime {
  currentDeviceTime: number
}

interface GetRealElapsedTime {
  GetCurrentServerTime(args: [zone: string, minutesWestOfUtc: number]): Promise<ServerTime>
  fetchServerTime(args: []): Promise<number | undefined>
  SetServerTime(args: [serverTime: number]): Promise<void>
  SetRealElapsedTime(args: [serverTime: number]): Promise<void>
  GetCurrentDevicerTime(args: []): Promise<DeviceTime>
}

interface Utility {
  getDeviceTime(args: []): Promise<DeviceTime>
}

declare module './services' {
  interface Services {
    GetRealElapsedTime: GetRealElapsedTime
    Utility: Utility
  }
}

const TIME_ZONE_FOR_DISPLAY = 'Asia/Kolkata'

/** Returns the current server time. Works offline and ignores the device's clock, except on iOS, which returns the device's time. */
export async function GetCurrentServerTime(): Promise<ServerTime> {
  const minutesWestOfUtc = new Date().getTimezoneOffset()
  return isIos()
    ? { currentServerTime: Date.now(), absoluteOffSet: minutesWestOfUtc * -60_000 }
    : native('GetRealElapsedTime', 'GetCurrentServerTime', [TIME_ZONE_FOR_DISPLAY, minutesWestOfUtc])
}

/** Asks the server for its time and sets the server clock, which all date checks rely on. Returns nothing if no answer comes. */
export const fetchServerTime = () => native('GetRealElapsedTime', 'fetchServerTime', [])

/** Sets the server clock to a time that a reply has told. Not used by the app. */
export async function SetServerTime(serverTime: number): Promise<void> {
  if (!isIos()) await native('GetRealElapsedTime', 'SetServerTime', [serverTime])
}

/** Like `SetServerTime`, on both platforms. Not used by the app. */
export const SetRealElapsedTime = (serverTime: number) => native('GetRealElapsedTime', 'SetRealElapsedTime', [serverTime])

export const GetCurrentDeviceTime = () =>
  isIos() ? native('Utility', 'getDeviceTime', []) : native('GetRealElapsedTime', 'GetCurrentDevicerTime', [])

import { isIos } from '../base/settings/settings'
import { native } from './bridge'

interface ServerTime {
  /** Milliseconds since 1970; a time in 1970 while the device has not learnt the server's time yet. */
  currentServerTime: number
  /** How far the zone in which times are shown is ahead of UTC, in milliseconds. */
  absoluteOffSet: number
}

interface DeviceTime {
  currentDeviceTime: number
}

interface GetRealElapsedTime {
  GetCurrentServerTime(args: [zone: string, minutesWestOfUtc: number]): Promise<ServerTime>
  SetServerTime(args: [serverTime: number]): Promise<void>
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

/** The server's time now. It goes on without a network, and a wrong clock of the device does not touch it; iOS knows only the device's clock. */
export async function GetCurrentServerTime(): Promise<ServerTime> {
  const minutesWestOfUtc = new Date().getTimezoneOffset()
  return isIos()
    ? { currentServerTime: Date.now(), absoluteOffSet: minutesWestOfUtc * -60_000 }
    : native('GetRealElapsedTime', 'GetCurrentServerTime', [TIME_ZONE_FOR_DISPLAY, minutesWestOfUtc])
}

export async function SetServerTime(serverTime: number): Promise<void> {
  if (!isIos()) await native('GetRealElapsedTime', 'SetServerTime', [serverTime])
}

export const GetCurrentDeviceTime = () =>
  isIos() ? native('Utility', 'getDeviceTime', []) : native('GetRealElapsedTime', 'GetCurrentDevicerTime', [])

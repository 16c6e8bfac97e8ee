/*
 * Gives screens the server's time, as the network clock reckons it, and the device's own time from
 * `Date.now()`. Both setters write to that one clock, so whichever ran last decides what
 * `GetCurrentServerTime` answers.
 */
import { SCHOOL_UTC_OFFSET_MS } from '../../base/time/schoolTime'
import type { Services } from '../../plugin/services'
import { serverTimeNow, setServerTime } from '../network/clock'
import { refreshClock } from '../network/refreshClock'

const deviceTime = async () => ({ currentDeviceTime: Date.now() })

export const GetRealElapsedTime: Services['GetRealElapsedTime'] = {
  GetCurrentServerTime: async () => ({ currentServerTime: serverTimeNow(), absoluteOffSet: SCHOOL_UTC_OFFSET_MS }),
  fetchServerTime: refreshClock,
  SetServerTime: async ([serverTime]) => setServerTime(serverTime),
  SetRealElapsedTime: async ([serverTime]) => setServerTime(serverTime),
  GetCurrentDevicerTime: deviceTime,
}

export const Utility: Services['Utility'] = { getDeviceTime: deviceTime }

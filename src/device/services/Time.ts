import { absoluteOffsetForIos } from '../../base/time/dates'
import type { Services } from '../../plugin/services'
import { serverTimeNow, setServerTime } from '../network/clock'

const deviceTime = async () => ({ currentDeviceTime: Date.now() })

export const GetRealElapsedTime: Services['GetRealElapsedTime'] = {
  GetCurrentServerTime: async () => ({ currentServerTime: serverTimeNow(), absoluteOffSet: absoluteOffsetForIos }),
  SetServerTime: async ([serverTime]) => setServerTime(serverTime),
  GetCurrentDevicerTime: deviceTime,
}

export const Utility: Services['Utility'] = { getDeviceTime: deviceTime }

import { getCurrentServerTimeInMillis } from '../../frame/clock/serverClock'
import { handleServerTime, sendWStoGetServerTime } from '../../webservice/serverTime'

/** Asks the school for its time. Without an answer it returns what the device knows of it. */
export const schoolNow = (): Promise<number> => sendWStoGetServerTime().then(handleServerTime).catch(getCurrentServerTimeInMillis)

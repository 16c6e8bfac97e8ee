import { WEB_SERVICE_CALLER_GET_SERVER_TIME } from '../../base/codes/serverMethods'
import { serverTimeIn } from '../../base/wire/reply'
import { setServerTime } from './clock'
import { callPlatformMethod } from './transport'

/** Sets the server's time anew and returns it. If the server does not answer, the measured time goes on. */
export async function refreshClock(): Promise<number | undefined> {
  const serverTime = serverTimeIn(await callPlatformMethod(WEB_SERVICE_CALLER_GET_SERVER_TIME))
  if (serverTime) setServerTime(serverTime)
  return serverTime
}

import { WEB_SERVICE_CALLER_GET_SERVER_TIME } from '../../base/codes/serverMethods'
import { serverTimeIn } from '../../base/wire/reply'
import { setServerTime } from './clock'
import { callPlatformMethod } from './transport'

/** Sets the server's time anew. The measured time goes on if the server does not answer. */
export async function refreshClock(): Promise<void> {
  const serverTime = serverTimeIn(await callPlatformMethod(WEB_SERVICE_CALLER_GET_SERVER_TIME))
  if (serverTime) setServerTime(serverTime)
}

import { WEB_SERVICE_CALLER_GET_SERVER_TIME, WEB_SERVICE_CALLER_NEW_GET_SERVER_TIME } from '../base/codes/serverMethods'
import { log } from '../base/log'
import { isIos } from '../base/settings/settings'
import { ERROR_PARSING_XML_FAILED, failureLogLine } from '../base/text/messages'
import { SCHOOL_UTC_OFFSET_MS } from '../base/time/schoolTime'
import { soapEnvelope } from '../base/wire/envelope'
import { exceptionOf, offlineReply, type Reply, serverTimeIn } from '../base/wire/reply'
import { textOf } from '../base/wire/xml'
import { networkCheck } from '../plugin/network'
import { SetServerTime } from '../plugin/time'
import { invokeAsyncWebService, post } from './transport'

const NO_TIME = 'The server told no time'

/** Fetches the server's time in milliseconds and sets the app's server clock, which all date checks rely on. */
export async function fetchServerTime(): Promise<number> {
  const result = await post(WEB_SERVICE_CALLER_GET_SERVER_TIME, soapEnvelope(WEB_SERVICE_CALLER_GET_SERVER_TIME, [], new Date()))
  const serverTime = serverTimeIn(result)
  if (!serverTime) throw new Error(exceptionOf(result) || NO_TIME)
  await SetServerTime(serverTime)
  return serverTime
}

/** Sets the server clock if the school can be reached. Never rejects for the school; iOS goes by the device's clock. */
export async function refreshServerClock(): Promise<void> {
  if (!isIos() && (await networkCheck())) await fetchServerTime().catch(() => console.info('The server clock stays as it was.'))
}

/** Requests the server's time without setting the clock; `handleServerTime` parses the reply. */
export const sendWStoGetServerTime = async (): Promise<Reply> =>
  (await networkCheck()) ? invokeAsyncWebService(WEB_SERVICE_CALLER_NEW_GET_SERVER_TIME) : offlineReply()

/** Returns the time in a reply of `sendWStoGetServerTime`, in milliseconds. A time without a zone is the school's. */
export function handleServerTime({ document }: Reply): number {
  const text = textOf(document, 'GetServerDateTimeResult').trim()
  const time = /T[\d:.]+$/.test(text) ? Date.parse(`${text}Z`) - SCHOOL_UTC_OFFSET_MS : Date.parse(text)
  if (!Number.isNaN(time)) return time
  log.error(failureLogLine(ERROR_PARSING_XML_FAILED, NO_TIME))
  throw new Error(NO_TIME)
}

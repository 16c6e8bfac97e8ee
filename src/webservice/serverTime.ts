import { WEB_SERVICE_CALLER_NEW_GET_SERVER_TIME } from '../base/codes/serverMethods'
import { log } from '../base/log'
import { ERROR_PARSING_XML_FAILED, failureLogLine } from '../base/text/messages'
import { SCHOOL_UTC_OFFSET_MS } from '../base/time/schoolTime'
import { offlineReply, type Reply } from '../base/wire/reply'
import { textOf } from '../base/wire/xml'
import { networkCheck } from '../plugin/network'
import { invokeAsyncWebService } from './transport'

const NO_TIME = 'The server told no time'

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

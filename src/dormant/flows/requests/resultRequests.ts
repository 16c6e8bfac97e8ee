import { WEB_SERVICE_CALLER_GET_SERVER_TIME } from '../../../base/codes/serverMethods'
import { messageOf } from '../../../base/failure'
import { log } from '../../../base/log'
import { ERROR_NETWORK_WEAK, ERROR_XHR_REQUEST_FAILED, failureLogLine } from '../../../base/text/messages'
import type { Parameter } from '../../../base/wire/envelope'
import { exceptionOf, type TransportResult } from '../../../base/wire/reply'
import { xml } from '../../../base/wire/xml'
import { fetchServerTimeWhenDeviceInBackground } from '../../../frame/clock/serverClock'
import type { RequestKey } from '../../../plugin/Downloader'
import { SetServerTime } from '../../../plugin/time'
import { post, sendInForm } from '../../../webservice/transport'

/**
 * Calls a SOAP method like `invokeAsyncWebService`, but returns the raw result, with an exception document as its `response` if
 * nothing came back. An error status gives only that document, as text. `GET_SERVER_TIME` sets the clock and returns nothing.
 */
export async function invokeNatAsyncWebService(
  method: string,
  parameters: readonly Parameter[] = [],
  requestKey?: RequestKey,
): Promise<string | Pick<TransportResult, 'response'> | undefined> {
  const result = await sendInForm({ send: post }, method, parameters, requestKey).catch(error => {
    log.error(failureLogLine(ERROR_XHR_REQUEST_FAILED, messageOf(error)))
  })
  if (!result) return { response: exceptionDocument(ERROR_NETWORK_WEAK) }
  if (result.responseCode !== 200) return exceptionDocument(exceptionOf(result))
  if (method === WEB_SERVICE_CALLER_GET_SERVER_TIME) return setClock(result)
  return { ...result, response: result.response || exceptionDocument(ERROR_NETWORK_WEAK) }
}

const exceptionDocument = (message: string) => xml`<resp><exception><message>${message}</message></exception></resp>`.text

async function setClock({ ServerDateTime }: TransportResult): Promise<undefined> {
  if (ServerDateTime) await SetServerTime(ServerDateTime)
  await fetchServerTimeWhenDeviceInBackground()
}

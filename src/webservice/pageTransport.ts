import { messageOf } from '../base/failure'
import { log } from '../base/log'
import { COURSE_MANIFEST_SERVICE_URL } from '../base/settings/configuration'
import { ERROR_XHR_REQUEST_FAILED, failureLogLine } from '../base/text/messages'
import { soapAction } from '../base/wire/envelope'
import type { TransportResult } from '../base/wire/reply'
import { reachableAddress } from '../base/wire/serverAddress'

const TIMEOUT_MS = 60_000

/**
 * Posts an envelope directly from the page, with the headers that older services need and the device's transport does not
 * send. A page change aborts the request.
 */
export async function postFromPage(method: string, envelope: string): Promise<TransportResult> {
  const headers = { 'Content-Type': 'text/xml; charset=utf-8', SOAPAction: soapAction(method) }
  const signal = AbortSignal.timeout(TIMEOUT_MS)
  try {
    const reply = await fetch(reachableAddress(COURSE_MANIFEST_SERVICE_URL), { method: 'POST', headers, body: envelope, signal })
    return { responseCode: reply.status, response: await reply.text() }
  } catch (error) {
    log.error(failureLogLine(ERROR_XHR_REQUEST_FAILED, messageOf(error)))
    return { responseCode: 0, response: '' }
  }
}

import { COURSE_MANIFEST_SERVICE_URL } from '../base/settings/configuration'
import { soapAction } from '../base/wire/envelope'
import type { TransportResult } from '../base/wire/reply'
import { reachableAddress } from '../base/wire/serverAddress'

/** In milliseconds. Whoever waits longer has no connection. */
const LONGEST_WAIT = 60_000

/**
 * Posts an envelope from the page itself, with the headers of older services, which the device's transport does not send.
 * Such a request ends with its page.
 */
export async function postFromPage(method: string, envelope: string): Promise<TransportResult> {
  const headers = { 'Content-Type': 'text/xml; charset=utf-8', SOAPAction: soapAction(method) }
  const signal = AbortSignal.timeout(LONGEST_WAIT)
  try {
    const reply = await fetch(reachableAddress(COURSE_MANIFEST_SERVICE_URL), { method: 'POST', headers, body: envelope, signal })
    // These services escape once more than the others.
    return { responseCode: reply.status, response: (await reply.text()).replaceAll('&amp;', '&') }
  } catch (error) {
    console.info('A request found no connection:', error)
    return { responseCode: 0, response: '' }
  }
}

import { endsWithin } from '../base/time/endsWithin'
import type { Xml } from '../base/wire/xml'
import { type RequestOptions, sendGeneralWebServiceRequest } from './request'
import { cancelNatAsyncWebService } from './transport'
import { contentIfAny, hndlWSResp, type ZipStep } from './zip'

const TIMEOUT_MS = 10_000

/**
 * Asks for what the school has by now, for a save that sends it back together with the teacher's change. Returns nothing if the school
 * answers, but not with that, or not soon: no other service may hold up her input for long, so the save then sends what the page has.
 * Without a connection, nothing can be saved: this throws, after a toast unless `isInBackground` is set.
 */
export async function presentContent(operation: Xml, options?: RequestOptions, step?: ZipStep): Promise<Element | undefined> {
  const requestKey = crypto.randomUUID()
  const request = sendGeneralWebServiceRequest(operation, { ...options, requestKey })
  const content = request.then(reply =>
    reply.isUnreached ? undefined : contentIfAny(reply, { ...step, requestKey, isInBackground: true }),
  )
  if (!(await endsWithin(TIMEOUT_MS, content))) {
    void cancelNatAsyncWebService(requestKey)
    return undefined
  }
  const reply = await request
  return reply.isUnreached ? hndlWSResp(reply, { isInBackground: step?.isInBackground }) : content
}

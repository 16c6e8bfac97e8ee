import { endsWithin } from '../base/time/endsWithin'
import type { Reply } from '../base/wire/reply'
import type { Xml } from '../base/wire/xml'
import { type RequestOptions, sendGeneralWebServiceRequest } from './request'
import { sendWStoGetServerTime } from './serverTime'
import { cancelNatAsyncWebService } from './transport'
import { contentIfAny, hndlWSResp, type ZipStep } from './zip'

const TIMEOUT_MS = 10_000

/**
 * Asks for what the school has by now, for a save that sends it back together with the teacher's change. Returns nothing if the school
 * answers other requests, but this one wrongly or too slowly: no other service may hold up her input for long, so most saves then
 * send what the page has.
 * If nothing answers, nothing can be saved: this throws, after a toast. With `isInBackground` it throws without one, and as soon as the
 * request is lost, because the save will ask again.
 */
export async function presentContent(operation: Xml, options?: RequestOptions, step?: ZipStep): Promise<Element | undefined> {
  const requestKey = crypto.randomUUID()
  const attempts = step?.isInBackground ? 1 : 2
  const asked = ask(attempts, operation, { ...options, requestKey }, { ...step, requestKey, isInBackground: true })
  if (!(await endsWithin(TIMEOUT_MS, asked))) {
    void cancelNatAsyncWebService(requestKey)
    return undefined
  }
  const { content, failure } = await asked
  return failure ? hndlWSResp(failure, { isInBackground: step?.isInBackground }) : content
}

interface Answer {
  content?: Element
  /** The reply that tells why nothing got through. */
  failure?: Reply
}

/** Asks again after a lost request, as long as the school answers at all. */
async function ask(attempts: number, operation: Xml, options: RequestOptions, step: ZipStep): Promise<Answer> {
  const reply = await sendGeneralWebServiceRequest(operation, options)
  if (!reply.isUnreached) return { content: await contentIfAny(reply, step) }
  if (attempts === 1) return { failure: reply }
  const time = await sendWStoGetServerTime()
  if (time.isUnreached) return { failure: time }
  const { content } = await ask(attempts - 1, operation, options, step)
  return { content }
}

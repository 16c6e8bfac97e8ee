import { ERROR_NETWORK_NOT_AVAILABLE } from '../base/text/messages'
import { endsWithin } from '../base/time/endsWithin'
import { READ_TIMEOUT_MS, readBriefly } from '../base/wire/readBriefly'
import { NoConnection } from '../base/wire/reply'
import type { Xml } from '../base/wire/xml'
import { type RequestOptions, sendGeneralWebServiceRequest } from './request'
import { sendWStoGetServerTime } from './serverTime'
import { cancelNatAsyncWebService } from './transport'
import { contentIfAny, failureOf, type ZipStep } from './zip'

const doesSchoolAnswer = async () => !(await sendWStoGetServerTime()).isUnreached

/**
 * Asks for what the school has by now, for a save that sends it back together with the teacher's change. Returns nothing where
 * `readBriefly` does, and never takes longer than its timeout, since the teacher waits: most saves then send what the page has.
 * If nothing answers, nothing can be saved: this throws, after a toast. With `isInBackground` it throws without one, and as soon as the
 * request is lost, because the save will ask again.
 */
export async function presentContent(operation: Xml, options?: RequestOptions, step: ZipStep = {}): Promise<Element | undefined> {
  async function read(signal: AbortSignal): Promise<Element | undefined> {
    const requestKey = crypto.randomUUID()
    signal.addEventListener('abort', () => void cancelNatAsyncWebService(requestKey))
    const reply = await sendGeneralWebServiceRequest(operation, { ...options, requestKey })
    if (reply.isUnreached) throw new NoConnection(reply.exception)
    const content = await contentIfAny(reply, { ...step, requestKey, isInBackground: true })
    if (!content && reply.statusCode === 'S001') throw new NoConnection('The download of the answer was lost.')
    return content
  }
  const content = readBriefly(operation.text, read, { doesSchoolAnswer, isAskedAgain: step.isInBackground })
  try {
    // The read goes on, and learns whether the service is to be left alone for a while.
    return (await endsWithin(READ_TIMEOUT_MS, content)) ? await content : undefined
  } catch (error) {
    throw error instanceof NoConnection ? failureOf(step, ERROR_NETWORK_NOT_AVAILABLE) : error
  }
}

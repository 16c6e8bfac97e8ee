import { WEB_SERVICE_RESPONSE_SUCCESS } from '../../base/codes/replyStatus'
import { WEB_SERVICE_CALLER_GET_SERVER_TIME, WEB_SERVICE_METHOD } from '../../base/codes/serverMethods'
import { requestDocument } from '../../base/wire/envelope'
import { isUnreached } from '../../base/wire/reply'
import { readXml, type Xml } from '../../base/wire/xml'
import { callPlatformMethod, cancelRequests } from '../network/transport'
import { fetchReplyZip } from '../sync/fetchReplyZip'
import { schoolReply } from '../sync/syncFailures'

let answers = 0

/** How many requests of the uploader the school has answered since the app started. */
export const countAnswers = () => answers

/**
 * Sends an operation and returns the content of the reply, zipped or inline, or undefined if the school refuses the whole
 * request. Throws `NoConnection` if the school is out of reach, and other errors if only this request fails. `signal` cancels it.
 */
export async function submit(operation: Xml, isZipRequired?: 1, signal?: AbortSignal): Promise<Element | undefined> {
  const key = crypto.randomUUID()
  signal?.addEventListener('abort', () => cancelRequests(key))
  const parameters = [{ name: 'XmlInputText', value: requestDocument(operation, isZipRequired) }]
  const result = await callPlatformMethod(WEB_SERVICE_METHOD, parameters, key)
  const { statusCode, zipFile, data } = schoolReply(result)
  answers++
  if (statusCode !== WEB_SERVICE_RESPONSE_SUCCESS) return undefined
  return zipFile ? fetchDocument(zipFile, signal) : data
}

export const doesSchoolAnswer = async () => !isUnreached(await callPlatformMethod(WEB_SERVICE_CALLER_GET_SERVER_TIME))

async function fetchDocument(zipFile: string, signal?: AbortSignal): Promise<Element> {
  // Loaded on first use, to keep the zip library out of the app's start.
  const [zip, { documentIn }] = await Promise.all([fetchReplyZip(zipFile, { signal }), import('../sync/zippedDocument')])
  return readXml(await documentIn(zip, '.xml')).documentElement
}

import { WEB_SERVICE_RESPONSE_SUCCESS } from '../../base/codes/replyStatus'
import { WEB_SERVICE_METHOD } from '../../base/codes/serverMethods'
import { requestDocument } from '../../base/wire/envelope'
import { replyOf } from '../../base/wire/reply'
import { readXml, type Xml } from '../../base/wire/xml'
import { callPlatformMethod } from '../network/transport'
import { fetchReplyZip } from '../sync/fetchReplyZip'
import { NoConnection } from '../sync/syncFailures'

const INTERNAL_SERVER_ERROR = 500

/**
 * Sends an operation and returns the content of the reply, zipped or inline, or undefined if the school refuses the whole
 * request. Throws `NoConnection` if the school is out of reach, and other errors if only this reply is unusable.
 */
export async function submit(operation: Xml, isZipRequired?: 1): Promise<Element | undefined> {
  const result = await callPlatformMethod(WEB_SERVICE_METHOD, [{ name: 'XmlInputText', value: requestDocument(operation, isZipRequired) }])
  const { exception, statusCode, zipFile, data } = replyOf(result)
  // One student's data may be what fails the server. That must not hold up the others run after run.
  if (result.responseCode === INTERNAL_SERVER_ERROR) throw new Error(exception)
  if (exception) throw new NoConnection(exception)
  if (statusCode !== WEB_SERVICE_RESPONSE_SUCCESS) return undefined
  return zipFile ? fetchDocument(zipFile) : data
}

async function fetchDocument(zipFile: string): Promise<Element> {
  // Loaded on first use, to keep the zip library out of the app's start.
  const [zip, { documentIn }] = await Promise.all([fetchReplyZip(zipFile), import('../sync/zippedDocument')])
  return readXml(await documentIn(zip, '.xml')).documentElement
}

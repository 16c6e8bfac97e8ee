import { ERROR_NETWORK_NOT_AVAILABLE, ERROR_NETWORK_WEAK } from '../text/messages'
import { elementsOf, readXml, textOf, UnreadableXml } from './xml'

/** The raw HTTP result of one request. */
export interface TransportResult {
  /** Status of the reply; 0 when no connection could be made. */
  responseCode: number
  response: string
  /** The server's time in milliseconds, from the `Date` header. */
  ServerDateTime?: number
}

/** The parsed outcome of a request, successful or not. */
export interface Reply {
  /** Why the platform did not answer; empty if it did. */
  exception: string
  /** Whether nothing got through. An `exception` can also be a failure of the platform at this one request. */
  isUnreached: boolean
  /** "S001" is success. */
  statusCode: string
  statusMessage: string
  /** Whether the content is in a zip on the server instead of in `data`. */
  isZip: boolean
  /** The zip's path on the server, as given in the reply. */
  zipFile: string
  /** The content of the reply: elements, or a JSON text. */
  data: Element
  /** The whole reply, for operations that answer outside the content. */
  document: Document
}

const UPSTREAM_DOWN = 'upstream server is down'

const exceptions: Record<number, string> = {
  0: ERROR_NETWORK_NOT_AVAILABLE,
  301: UPSTREAM_DOWN,
  404: 'WebServer is not up',
  504: UPSTREAM_DOWN,
}

/** Returns the error message for a failed or empty result, or "" if it holds an answer. */
export function exceptionOf({ responseCode, response }: TransportResult): string {
  if (responseCode !== 200) return exceptions[responseCode] ?? `The server answered with status ${responseCode}`
  return response ? '' : ERROR_NETWORK_WEAK
}

const isSoapReply = ({ responseCode, response }: TransportResult) => responseCode === 200 && /<([\w-]+:)?Envelope\b/.test(response)

/** Returns the server's time if the result is a SOAP reply. Proxies and captive portals send `Date` headers of their own. */
export const serverTimeIn = (result: TransportResult): number | undefined => (isSoapReply(result) ? result.ServerDateTime : undefined)

/** Statuses of gateways, captive portals and busy servers. Here 301 stands for every redirect, and 401 for a session that cannot be renewed. */
const UNREACHED_STATUSES = new Set([0, 301, 401, 429, 502, 503, 504, 511])

/** Whether a status means that no request gets through at the moment. Any other error concerns only the request at hand. */
export const isUnreachedStatus = (status: number) => UNREACHED_STATUSES.has(status)

/** Whether a result shows that the platform is out of reach. Captive portals may answer with a page and status 200. */
export const isUnreached = (result: TransportResult) =>
  result.responseCode === 200 ? !isSoapReply(result) : isUnreachedStatus(result.responseCode)

/** Thrown when the school is out of reach, so that further requests would fail too. */
export class NoConnection extends Error {
  override name = 'NoConnection'
}

export function replyOf(result: TransportResult): Reply {
  const exception = exceptionOf(result)
  return exception ? { ...failedReply(exception), isUnreached: isUnreached(result) } : readReply(result.response)
}

export const failedReply = (exception: string): Reply => ({ ...readReply(NO_CONTENT), exception, isUnreached: true })

export const offlineReply = () => failedReply(ERROR_NETWORK_NOT_AVAILABLE)

export function readReply(text: string): Reply {
  try {
    const document = readXml(text)
    return {
      exception: '',
      isUnreached: false,
      statusCode: firstText(document, 'StatusCode'),
      statusMessage: firstText(document, 'StatusMessage'),
      isZip: Number(textOf(document, 'isZipRequired')) === 1,
      zipFile: textOf(document, 'ZipFile'),
      data: contentOf(document),
      document,
    }
  } catch (error) {
    if (error instanceof UnreadableXml) return failedReply('The answer of the server could not be read')
    throw error
  }
}

/** Some replies carry a status of their own inside the content. */
const firstText = (document: Document, name: string) => elementsOf(document, name)[0]?.textContent ?? ''

/** Returns the content element. XML that arrives escaped or as CDATA is parsed; any other text is JSON and stays as it is. */
function contentOf(document: Document): Element {
  const [data] = elementsOf(document, 'ResponseData')
  if (!data) return readXml(NO_CONTENT).documentElement
  const text = data.childElementCount ? '' : data.textContent.trim()
  return text.startsWith('<') ? readXml(`<ResponseData>${text.replace(XML_DECLARATION, '')}</ResponseData>`).documentElement : data
}

const XML_DECLARATION = /^<\?xml[^>]*\?>/

const NO_CONTENT = '<ResponseData/>'

import { ERROR_NETWORK_NOT_AVAILABLE, ERROR_NETWORK_WEAK } from '../text/messages'
import { elementsOf, readXml, textOf, UnreadableXml } from './xml'

/** What the transport brought back for one request. */
export interface TransportResult {
  /** Status of the reply; 0 when no connection could be made. */
  responseCode: number
  response: string
  /** The server's time in milliseconds, where the reply told it. */
  ServerDateTime?: number
}

/** The one form in which every answer reaches its caller, whatever became of the request. */
export interface Reply {
  /** Why there is no answer of the platform; empty when there is one. */
  exception: string
  /** "S001" is success. */
  statusCode: string
  statusMessage: string
  /** The answer lies in a zip file on the server instead of in `data`. */
  isZip: boolean
  /** The server's own path of that file, as it stands in the reply. */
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

/** Why a result holds no answer; empty when it does. */
export function exceptionOf({ responseCode, response }: TransportResult): string {
  if (responseCode !== 200) return exceptions[responseCode] ?? `The server answered with status ${responseCode}`
  return response ? '' : ERROR_NETWORK_WEAK
}

/** Only the platform's own answer counts: between it and the app, others have clocks too. */
export const serverTimeIn = (result: TransportResult): number | undefined =>
  result.responseCode === 200 && /<([\w-]+:)?Envelope\b/.test(result.response) ? result.ServerDateTime : undefined

export function replyOf(result: TransportResult): Reply {
  const exception = exceptionOf(result)
  return exception ? failedReply(exception) : readReply(result.response)
}

export const failedReply = (exception: string): Reply => ({ ...readReply(NO_CONTENT), exception })

export const offlineReply = () => failedReply(ERROR_NETWORK_NOT_AVAILABLE)

export function readReply(text: string): Reply {
  try {
    const document = readXml(text)
    return {
      exception: '',
      statusCode: textOf(document, 'StatusCode'),
      statusMessage: textOf(document, 'StatusMessage'),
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

/** The content comes as elements, or as a text that holds them: escaped or in a CDATA section. Any other text is JSON. */
function contentOf(document: Document): Element {
  const [data] = elementsOf(document, 'ResponseData')
  if (!data) return readXml(NO_CONTENT).documentElement
  const text = data.childElementCount ? '' : data.textContent.trim()
  return text.startsWith('<') ? readXml(`<ResponseData>${text.replace(XML_DECLARATION, '')}</ResponseData>`).documentElement : data
}

const XML_DECLARATION = /^<\?xml[^>]*\?>/

const NO_CONTENT = '<ResponseData/>'

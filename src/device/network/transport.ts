import { WEB_SERVICE_METHOD } from '../../base/codes/serverMethods'
import { isRecent } from '../../base/time/isRecent'
import { CANCELLED } from '../../base/wire/cancelled'
import { type Parameter, requestDocument, soapAction, soapEnvelope } from '../../base/wire/envelope'
import { type Reply, replyOf, type TransportResult } from '../../base/wire/reply'
import { reachableAddress, soapEndpoint } from '../../base/wire/serverAddress'
import type { Xml } from '../../base/wire/xml'
import { fetchWithTimeouts } from './fetchWithTimeouts'
import { presentSession, renewSession, SESSION_OVER } from './session'

const FORBIDDEN = 403

interface Request {
  url: string
  method?: string
  headers?: Record<string, string>
  body: BodyInit
  /** Lets `cancelRequests` stop the request. */
  key?: string
  /** Size of an attached file, in bytes. */
  uploadSize?: number
}

const running = new Set<{ key: string; stop: AbortController }>()

/**
 * Sends an HTTP request. A connection failure resolves with status 0; a cancellation rejects. If the platform's session has
 * ended, the request is repeated in a new one.
 */
export async function send(request: Request): Promise<TransportResult> {
  const { key = '' } = request
  const stop = new AbortController()
  const entry = { key, stop }
  running.add(entry)
  try {
    return await sendInSession(request, stop)
  } finally {
    running.delete(entry)
  }
}

/** A service that refuses a new session does so for a reason of its own, and further sign-ins would not help. */
const PAUSE_MS = 30_000

/** When each service refused one. An answer ends the pause, since another device of the teacher may have ended the new session at once. */
const refusedAt = new Map<string, number>()

/** `isRepeated` tells that the session was renewed for this request. */
async function sendInSession(request: Request, stop: AbortController, isRepeated = false): Promise<TransportResult> {
  const session = presentSession()
  const result = await sendOnce(request, stop)
  const service = serviceOf(request)
  if (result.responseCode !== SESSION_OVER) {
    refusedAt.delete(service)
    return result
  }
  // Another request has renewed the session meanwhile.
  if (session !== presentSession()) return sendInSession(request, stop, isRepeated)
  if (isRepeated) refusedAt.set(service, Date.now())
  // The platform is there and accepts the teacher, so what it refuses now is this request alone.
  if (isRecent(refusedAt.get(service) ?? 0, PAUSE_MS)) return { ...result, responseCode: FORBIDDEN }
  const call = (method: string, parameters: readonly Parameter[]) => sendOnce(platformRequest(method, parameters))
  // Other requests may wait for the new session too, so a cancellation leaves the sign-in running.
  const isRenewed = await Promise.race([renewSession(call), cancellationOf(stop)])
  return isRenewed ? sendInSession(request, stop, true) : result
}

/** The address, and the operation if the body names one. */
const serviceOf = ({ url, body }: Request) => url + (/<XmlData><\w+/.exec(String(body))?.[0] ?? '')

const cancellationOf = ({ signal }: AbortController) =>
  new Promise<never>((_, reject) => signal.addEventListener('abort', () => reject(new Error(CANCELLED))))

async function sendOnce(
  { url, method = 'POST', headers = {}, body, uploadSize }: Request,
  stop = new AbortController(),
): Promise<TransportResult> {
  const text = new TextDecoder()
  let response = ''
  try {
    const onChunk = (chunk: Uint8Array) => {
      response += text.decode(chunk, { stream: true })
    }
    const init = { method, headers, body, redirect: 'manual' } as const
    const reply = await fetchWithTimeouts(reachableAddress(url), init, stop, onChunk, uploadSize)
    return { responseCode: statusOf(reply), response: response + text.decode(), ServerDateTime: timeOf(reply) }
  } catch (error) {
    if (error === CANCELLED) throw new Error(CANCELLED)
    console.info('A request found no connection:', error)
    return { responseCode: 0, response: '' }
  }
}

export function cancelRequests(key: string): void {
  for (const request of running) if (key && request.key === key) request.stop.abort(CANCELLED)
}

/** Browsers hide the status of a redirect that they do not follow. */
const statusOf = (reply: Response) => (reply.type === 'opaqueredirect' ? 301 : reply.status)

function timeOf(reply: Response): number | undefined {
  const time = Date.parse(reply.headers.get('Date') ?? '')
  return Number.isNaN(time) ? undefined : time
}

const envelopeRequest = (url: string, soapAction: string, envelope: string, key?: string): Request => ({
  url,
  headers: { 'Content-Type': `application/soap+xml; charset=utf-8; action="${soapAction}"` },
  body: envelope,
  key,
})

const platformRequest = (method: string, parameters: readonly Parameter[], key?: string) =>
  envelopeRequest(soapEndpoint(), soapAction(method), soapEnvelope(method, parameters, new Date()), key)

/** Sends an envelope to the platform's services. */
export const sendEnvelope = (...request: Parameters<typeof envelopeRequest>) => send(envelopeRequest(...request))

/** Calls a SOAP method for the device itself, without a screen. */
export const callPlatformMethod = (method: string, parameters: readonly Parameter[] = [], key?: string) =>
  send(platformRequest(method, parameters, key))

/** Sends an operation of the device's own, whose answer comes inside the reply unless a zip is asked for. */
export const sendOperation = async (operation: Xml, method = WEB_SERVICE_METHOD, isZipRequired: 0 | 1 = 0): Promise<Reply> =>
  replyOf(await callPlatformMethod(method, [{ name: 'XmlInputText', value: requestDocument(operation, isZipRequired) }]))

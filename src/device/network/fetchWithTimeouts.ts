/** Browsers let a request hang for minutes; past these timeouts it counts as a lost connection. */
export const RESPONSE_TIMEOUT_MS = 60_000
export const IDLE_TIMEOUT_MS = 30_000
/** Extends the timeout for uploads, since no reply can arrive before the whole body is sent. */
const MIN_UPLOAD_BYTES_PER_MS = 5

/** Fetches a URL and passes the body to `onChunk` as it arrives. Aborts on a response or idle timeout, or through `stop`. */
export async function fetchWithTimeouts(
  url: string,
  init: RequestInit,
  stop: AbortController,
  onChunk: (chunk: Uint8Array<ArrayBuffer>, reply: Response) => void | Promise<void>,
  uploadSize = 0,
): Promise<Response> {
  const timeOut = () => stop.abort(new DOMException('The server does not answer.', 'TimeoutError'))
  let timer = setTimeout(timeOut, RESPONSE_TIMEOUT_MS + uploadSize / MIN_UPLOAD_BYTES_PER_MS)
  try {
    // Replies hold personal data, such as the security answer; the HTTP cache would keep it after sign-out.
    const reply = await fetch(url, { cache: 'no-store', ...init, signal: stop.signal })
    const reader = reply.body?.getReader()
    for (let chunk = await reader?.read(); chunk && !chunk.done; chunk = await reader?.read()) {
      clearTimeout(timer)
      await onChunk(chunk.value, reply)
      timer = setTimeout(timeOut, IDLE_TIMEOUT_MS)
    }
    return reply
  } finally {
    clearTimeout(timer)
  }
}

/** Browsers let a request hang for minutes; past these timeouts it counts as a lost connection. */
const LONGEST_WAIT = 60_000
const LONGEST_PAUSE = 30_000
/** Extends the timeout for uploads, since no reply can arrive before the whole body is sent. */
const SLOWEST_UPLOAD = 5

/** Fetches a URL and passes the body to `onChunk` as it arrives. Aborts on a response or idle timeout, or through `stop`. */
export async function fetchWithTimeouts(
  url: string,
  init: RequestInit,
  stop: AbortController,
  takePiece: (piece: Uint8Array, reply: Response) => void | Promise<void>,
  uploadSize = 0,
): Promise<Response> {
  const giveUp = () => stop.abort(new DOMException('The server does not answer.', 'TimeoutError'))
  let patience = setTimeout(giveUp, LONGEST_WAIT + uploadSize / SLOWEST_UPLOAD)
  try {
    // Replies hold personal data, such as the security answer; the HTTP cache would keep it after sign-out.
    const reply = await fetch(url, { ...init, cache: 'no-store', signal: stop.signal })
    const pieces = reply.body?.getReader()
    for (let piece = await pieces?.read(); piece && !piece.done; piece = await pieces?.read()) {
      clearTimeout(patience)
      await takePiece(piece.value, reply)
      patience = setTimeout(giveUp, LONGEST_PAUSE)
    }
    return reply
  } finally {
    clearTimeout(patience)
  }
}

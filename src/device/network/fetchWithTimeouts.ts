/** A request can hang for minutes in a browser. Past these times, a teacher has no connection. */
const LONGEST_WAIT = 60_000
const LONGEST_PAUSE = 30_000
/** What even a poor connection sends, in bytes a millisecond. Nothing can come back before everything has gone out. */
const SLOWEST_UPLOAD = 5

/** Fetches and hands on the body piece by piece. Gives up when nothing comes for too long, or when `stop` says so. */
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

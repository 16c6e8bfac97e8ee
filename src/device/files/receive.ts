import { fetchWithTimeouts } from '../network/fetchWithTimeouts'
import type { NewFile } from './newFile'

/** What has come so far, in bytes. The total is 0 where the server does not tell it. */
export interface Progress {
  received: number
  total: number
}

/** Writes what an address holds into a file while it arrives, so that a film needs no more memory than a picture. */
export async function receive(address: string, file: NewFile, signal: AbortSignal, tell: (progress: Progress) => void): Promise<void> {
  const connection = new AbortController()
  signal.addEventListener('abort', () => connection.abort(signal.reason))
  let received = 0
  try {
    signal.throwIfAborted()
    const reply = await fetchWithTimeouts(address, {}, connection, (piece, { status, headers }) => {
      checkStatus(status)
      file.write(piece)
      received += piece.byteLength
      tell({ received, total: Number(headers.get('Content-Length')) })
    })
    checkStatus(reply.status)
  } catch (error) {
    throw error instanceof TypeError ? new Error('The server cannot be reached.') : error
  } finally {
    // Whatever stopped the writing, the rest need not come.
    connection.abort()
    file.close()
  }
}

function checkStatus(status: number): void {
  if (status !== 200) throw new Error(`The server answered with status ${status}.`)
}

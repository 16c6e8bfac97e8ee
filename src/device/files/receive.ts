import { fetchWithTimeouts } from '../network/fetchWithTimeouts'
import type { NewFile } from './newFile'

/** Download progress in bytes, and what tells this version of the file from others. Servers may leave any of it out. */
export interface Progress {
  received: number
  /** 0 if the server sends no length. */
  total: number
  lastModified: string
  tag: string
}

/** Streams a URL into a file, so that memory use does not grow with its size. */
export async function receive(
  address: string,
  file: NewFile,
  signal: AbortSignal,
  onProgress: (progress: Progress) => void,
): Promise<void> {
  const connection = new AbortController()
  signal.addEventListener('abort', () => connection.abort(signal.reason))
  let received = 0
  try {
    signal.throwIfAborted()
    const reply = await fetchWithTimeouts(address, {}, connection, (chunk, { status, headers }) => {
      checkStatus(status)
      file.write(chunk)
      received += chunk.byteLength
      const [lastModified = '', tag = ''] = ['Last-Modified', 'ETag'].map(name => headers.get(name) ?? '')
      onProgress({ received, total: Number(headers.get('Content-Length')), lastModified, tag })
    })
    checkStatus(reply.status)
  } catch (error) {
    throw error instanceof TypeError ? new Error('The server cannot be reached.') : error
  } finally {
    // Stops the transfer, whatever ended the writing.
    connection.abort()
    file.close()
  }
}

/** Thrown when the server answers with an error status. */
export class ErrorStatus extends Error {
  override name = 'ErrorStatus'
  constructor(readonly status: number) {
    super(`The server answered with status ${status}.`)
  }
}

function checkStatus(status: number): void {
  if (status !== 200) throw new ErrorStatus(status)
}

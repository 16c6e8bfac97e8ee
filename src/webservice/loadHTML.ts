/** In milliseconds. */
const LONGEST_WAIT = 10_000

/** Reads a text file that lies beside the app or on the web. Rejects where there is none, and when it takes too long. */
export async function loadHTML(address: string): Promise<string> {
  const reply = await fetch(address, { signal: AbortSignal.timeout(LONGEST_WAIT) })
  if (!reply.ok) throw new Error(`${address}: status ${reply.status}`)
  return reply.text()
}

const TIMEOUT_MS = 10_000

/** Fetches a text file from the app's folder or the web. Rejects on an error status or a timeout. */
export async function loadHTML(address: string): Promise<string> {
  const reply = await fetch(address, { signal: AbortSignal.timeout(TIMEOUT_MS) })
  if (!reply.ok) throw new Error(`${address}: status ${reply.status}`)
  return reply.text()
}

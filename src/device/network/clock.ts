/**
 * Keeps the server's time on the device. Time since the last reply is measured with the monotonic clock; the device's wall
 * clock is the fallback after a restart.
 */
const STORAGE_KEY = 'device.clock'

interface LastAnswer {
  serverTime: number
  /** How far the server's clock was ahead of the device's. */
  lead: number
}

let base: { serverTime: number; runningTime: number } | undefined

export function setServerTime(serverTime: number): void {
  if (!Number.isFinite(serverTime) || serverTime <= 0) throw new Error('The server told no time.')
  base = { serverTime, runningTime: performance.now() }
  localStorage.setItem(STORAGE_KEY, JSON.stringify({ serverTime, lead: serverTime - Date.now() } satisfies LastAnswer))
}

/** Returns the server's time in milliseconds, or 0 while it is unknown. */
export function serverTimeNow(): number {
  if (base) return Math.round(base.serverTime + performance.now() - base.runningTime)
  const kept: LastAnswer | null = JSON.parse(localStorage.getItem(STORAGE_KEY) ?? 'null')
  return kept ? Math.max(kept.serverTime, Date.now() + kept.lead) : 0
}

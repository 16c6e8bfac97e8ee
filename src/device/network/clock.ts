/**
 * The server's time, kept going on the device. The running time since the last answer is measured with a clock that
 * nobody can set; only after a restart of the app the device's own clock has to bridge the gap.
 */
const KEPT = 'device.clock'

interface LastAnswer {
  serverTime: number
  /** How far the server's clock was ahead of the device's. */
  lead: number
}

let base: { serverTime: number; runningTime: number } | undefined

export function setServerTime(serverTime: number): void {
  if (!Number.isFinite(serverTime) || serverTime <= 0) throw new Error('The server told no time.')
  base = { serverTime, runningTime: performance.now() }
  localStorage.setItem(KEPT, JSON.stringify({ serverTime, lead: serverTime - Date.now() } satisfies LastAnswer))
}

/** The running clock may have stood still with the phone: until the server answers, the device's own clock bridges the gap. */
export function distrustRunningTime(): void {
  base = undefined
}

/** A time in 1970 while the server's time is unknown. */
export function serverTimeNow(): number {
  if (base) return Math.round(base.serverTime + performance.now() - base.runningTime)
  const kept: LastAnswer | null = JSON.parse(localStorage.getItem(KEPT) ?? 'null')
  return kept ? Math.max(kept.serverTime, Date.now() + kept.lead) : 0
}

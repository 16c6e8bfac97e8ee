// A clock of the time that a class has been running.
import { getHourMinSec } from '../../../flows/liveClass/classCountdown'

const TICK_MS = 1000

let timer: ReturnType<typeof setTimeout> | undefined

/** Counts up from the elapsed time, and passes it to `show` as "HH:mm" every second. Ignored while the clock runs. */
export function initClassTime(elapsedMs: number, show: (time: string) => void): void {
  if (timer !== undefined) return
  // Reads the clock instead of counting ticks, which a locked phone skips.
  const startedAt = Date.now() - elapsedMs

  function IncrementClassTime(): void {
    timer = setTimeout(IncrementClassTime, TICK_MS)
    show(getHourMinSec(Date.now() - startedAt))
  }
  IncrementClassTime()
}

export function removeClassTimerInterval(): void {
  clearTimeout(timer)
  timer = undefined
}

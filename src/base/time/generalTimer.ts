import { secondsToTime } from './times'

interface End {
  /** Counted seconds at which the timer stops. */
  seconds: number
  shows: 'counted' | 'remaining'
  notify(message: string): void
}

const END_REACHED = 'End time reached'

let pendingStep: ReturnType<typeof setTimeout> | undefined
let isContinuing = false

/** Starts the page's single timer at `alreadyCounted` seconds, replacing a running one. */
export function initTimer(alreadyCounted: number, show: (time: string) => void, end?: End): void {
  clearTimeout(pendingStep)
  isContinuing = true
  // Measures with the clock instead of counting ticks: ticks come late, and stop while the phone is locked.
  const startedAt = Date.now() - alreadyCounted * 1000

  function incrementTimer(): void {
    const elapsed = Date.now() - startedAt
    const counted = Math.min(Math.floor(elapsed / 1000), end?.seconds ?? Number.POSITIVE_INFINITY)
    show(secondsToTime(end?.shows === 'remaining' ? end.seconds - counted : counted))
    if (counted === end?.seconds) end.notify(END_REACHED)
    else if (isContinuing) pendingStep = setTimeout(incrementTimer, 1000 - (elapsed % 1000))
  }

  if (end && alreadyCounted >= end.seconds) end.notify(END_REACHED)
  else incrementTimer()
}

/** Stops the timer after its next tick. */
export function endGeneralTimer(): void {
  isContinuing = false
}

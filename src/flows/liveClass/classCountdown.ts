// The countdown to the end of the period. A page has at most one.

import { TEST_COMPLETED } from '../../base/codes/submissionStates'
import { periodEnd } from '../../base/liveClass/startedClasses'
import { store } from '../../base/store/store'
import { appendZeroIfSingleDigit } from '../../base/text/text'
import { getCurrentServerTimeInMillis } from '../../frame/clock/serverClock'
import { CustomMessage } from '../../plugin/toast'

interface CountdownHooks {
  /** Receives the time left as "HH:mm" at every tick. */
  show?(time: string): void
  /** Called once, when the period has ended. */
  timeIsUp?(): unknown
  isQuizChartShown?(): boolean
  endQuiz?(): unknown
}

const TICK_MS = 1000
const MINUTE_MS = 60_000
/** A running quiz is ended when less than this is left. */
const QUIZ_END_MS = 2 * MINUTE_MS

let running: { timer?: ReturnType<typeof setTimeout> } | undefined
let remainingMs = 0
let endQuizTriggered = true

/** The milliseconds that were left at the last tick; 0 before the first. */
export const classRemainingTime = () => remainingMs

/** Lets the countdown end the quiz that has just been launched, once. */
export function armAutomaticQuizEnd(): void {
  endQuizTriggered = false
}

/** Starts the countdown to the stored period's end, replacing a running one. Only a launched class has one. */
export async function calculateRunningClassTime(hooks: CountdownHooks = {}): Promise<void> {
  stopCountdown()
  if (store.get('ResSharMode') !== 'Launch') return
  const end = periodEnd()
  const countdown: typeof running = {}
  running = countdown

  // Reads the clock instead of counting ticks, which a locked phone skips.
  const tick = async () => {
    const left = end - (await getCurrentServerTimeInMillis())
    if (running !== countdown) return
    if (left > 0) countdown.timer = setTimeout(tick, Math.min(TICK_MS, left))
    countDown(left, hooks)
  }
  await tick()
}

export function stopCountdown(): void {
  clearTimeout(running?.timer)
  running = undefined
}

function countDown(left: number, hooks: CountdownHooks): void {
  remainingMs = left
  hooks.show?.(getHourMinSec(Math.max(left, 0)))
  if (left <= 0) hooks.timeIsUp?.()
  else if (left < QUIZ_END_MS) endRunningQuiz(hooks)
}

function endRunningQuiz({ isQuizChartShown, endQuiz }: CountdownHooks): void {
  if (endQuizTriggered || !isQuizChartShown?.() || store.get('inclassQuizStatus') === TEST_COMPLETED) return
  endQuizTriggered = true
  CustomMessage('InClass Test Ended')
  endQuiz?.()
}

/** Formats whole hours and minutes, such as "01:02". */
export function getHourMinSec(milliseconds: number): string {
  const minutes = Math.trunc(milliseconds / MINUTE_MS)
  return [Math.trunc(minutes / 60), minutes % 60].map(appendZeroIfSingleDigit).join(':')
}

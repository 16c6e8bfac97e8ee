// Not used by the app.
import { secondsToTime } from '../../../../base/time/times'
import { CustomMessage, showToast } from '../../../../plugin/toast'

/** The time of an attempt, in seconds. Both are 0 while no countdown runs. */
export interface TestClock {
  currentTime: number
  TestEndTime: number
}

interface CountdownHandlers {
  /** Receives the remaining time as "hh:mm:ss". */
  show(remaining: string): void
  saveSpentTime(): unknown
  timeIsUp(): unknown
}

const TICK_MS = 1000
const WARNING_SECONDS = 300
const SAVE_EVERY_SECONDS = 60

/** Advances the clock until its end. It counts ticks, so the time during which the phone is locked is not taken from the test. */
export function initCurrentTime(clock: TestClock, { show, saveSpentTime, timeIsUp }: CountdownHandlers): void {
  const remaining = () => clock.TestEndTime - clock.currentTime

  function CountDownCurrentTime(): void {
    clock.currentTime += 1
    if (remaining() === WARNING_SECONDS) showToast('Test Remaining time is only 5 minutes')
    if (clock.currentTime % SAVE_EVERY_SECONDS === 0) saveSpentTime()
    if (remaining() > 0) show(secondsToTime(remaining()))
    continueOrEnd()
  }

  function continueOrEnd(): void {
    if (remaining() > 0) setTimeout(CountDownCurrentTime, TICK_MS)
    else timeIsUp()
  }

  CustomMessage(`Time remaining - ${secondsToTime(remaining())} (hh:mm:ss)`)
  continueOrEnd()
}

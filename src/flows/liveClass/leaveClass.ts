import { type ClassChannel, messageThatEnds } from '../../base/liveClass/endingMessages'
import { type ClassPart, isNextClassLikely, periodEnd, startedClass, startedClasses } from '../../base/liveClass/startedClasses'
import { restoreChosenCourse } from '../../base/store/chosenCourse'
import { store } from '../../base/store/store'
import { getCurrentServerTimeInMillis } from '../../frame/clock/serverClock'
import { busy } from '../../frame/lifecycle/busy'
import { returnTo } from '../../frame/navigation/navigation'
import { SendSocketMessage } from '../../plugin/socket'
import { readClassChannel } from './classChannel'
import { exitCC } from './classEndings'
import { isTaughtLive } from './classHeading'
import { sendEnding } from './classSending'

interface Steps {
  /** Ends the shown period's own quiz, and waits for its results. */
  endQuiz?(): Promise<void>
  /** Sends the "stopSchedule" of the shown period. */
  stop?(channel: ClassChannel): Promise<unknown>
}

/**
 * Ends a launched class in every section in which it was started, and goes back. What still runs on the students' devices
 * ends in order: the lock, the quiz, the class.
 */
export const leaveClass = ({ endQuiz = async () => {}, stop = exitCC }: Steps = {}) =>
  busy(async () => {
    if (isTaughtLive()) {
      const shown = await readClassChannel()
      await endForOtherDevices(shown)
      await endRunning('lock', shown)
      await endQuiz()
      await endRunning('quiz', shown)
      const others = runningChannels('class', shown).filter(({ scheduleDetailId }) => scheduleDetailId !== shown.scheduleDetailId)
      await Promise.all([stop(shown), ...others.map(exitCC)])
    }
    await returnFromClass()
  })

/** Ends what another device of the teacher has begun in the shown period. It is not owed: later, it would reach the next class. */
async function endForOtherDevices(shown: ClassChannel): Promise<void> {
  if (isNextClassLikely(periodEnd(), await getCurrentServerTimeInMillis())) return
  const started = startedClass(shown.scheduleDetailId)
  for (const part of ['lock', 'quiz'] as const) if (!started?.[part]) await SendSocketMessage(messageThatEnds(part, shown)).catch(() => {})
}

const endRunning = (part: ClassPart, shown: ClassChannel) =>
  Promise.all(runningChannels(part, shown).map(channel => sendEnding(messageThatEnds(part, channel))))

const runningChannels = (part: ClassPart, { clientId }: ClassChannel): ClassChannel[] =>
  startedClasses()
    .filter(started => started[part] === 'running')
    .map(started => ({ ...started, clientId }))

export function returnFromClass(): Promise<void> {
  restoreChosenCourse()
  store.set('forTimeTable', 'FromLiveClass')
  store.set('activeStageId', 'null')
  return returnTo(store.get('BackPage'))
}

import { type ClassChannel, messageThatEnds } from '../../base/liveClass/endingMessages'
import { type ClassPart, classParts, isNextClassLikely, periodEnd, startedClass, startedClasses } from '../../base/liveClass/startedClasses'
import { restoreChosenCourse } from '../../base/store/chosenCourse'
import { store } from '../../base/store/store'
import { getCurrentServerTimeInMillis } from '../../frame/clock/serverClock'
import { busy } from '../../frame/lifecycle/busy'
import { returnTo } from '../../frame/navigation/navigation'
import { BindUniqIdToSocket } from '../../plugin/socket'
import { readClassChannel } from './classChannel'
import { exitCC } from './classEndings'
import { isTaughtLive } from './classHeading'
import { type EndingSender, sendEnding, sendEndingOnce, setLeavingClass } from './classSending'
import { fecthtimeTableSchedules } from './slot'

interface Steps {
  /** Ends the shown period's own quiz, and waits for its results. */
  endQuiz?(): Promise<void>
  /** Sends the "stopSchedule" of the shown period. */
  stop?(channel: ClassChannel, send: EndingSender): Promise<unknown>
}

/** The Exit that is under way. `hurry` ends its waits. */
let leaving: { done: Promise<void>; hurry(): void } | undefined

/**
 * Ends a launched class in every section in which it was started, and goes back. What still runs on the students' devices
 * ends in order: the lock, the quiz, the class. Calls meanwhile share the work.
 */
export function leaveClass(steps: Steps = {}): Promise<void> {
  if (leaving) return leaving.done
  let hurry = () => {}
  const isHurried = new Promise<void>(resolve => {
    hurry = resolve
  })
  setLeavingClass(true)
  const done = busy(() => endAndReturn(steps, isHurried)).finally(() => {
    leaving = undefined
  })
  done.catch(() => setLeavingClass(false))
  leaving = { done, hurry }
  return done
}

/** "Exit". A second tap waits no longer for answers: the device sends what is owed, and results can be fetched later. */
export function exitClass(steps: Steps = {}): Promise<void> {
  leaving?.hurry()
  return leaveClass(steps)
}

async function endAndReturn({ endQuiz = async () => {}, stop = exitCC }: Steps, isHurried: Promise<void>): Promise<void> {
  const unlessHurried = (step: Promise<unknown>) => Promise.race([step, isHurried])
  if (isTaughtLive()) {
    const shown = await readClassChannel()
    await endForOtherDevices(shown)
    await unlessHurried(endRunning('lock', shown))
    await unlessHurried(endQuiz())
    await unlessHurried(endRunning('quiz', shown))
    const isShown = ({ scheduleDetailId }: ClassChannel) => scheduleDetailId === shown.scheduleDetailId
    const running = runningChannels('class', shown)
    const others = running.filter(channel => !isShown(channel))
    const send = running.some(isShown) ? sendEnding : sendEndingOnce
    await unlessHurried(Promise.all([stop(shown, send), ...others.map(channel => exitCC(channel))]))
  } else {
    const slot = await fecthtimeTableSchedules()
    await unlessHurried(Promise.all(slot.map(({ scheduleDetailId }) => endPreviewed(scheduleDetailId))))
  }
  await returnFromClass()
}

/**
 * Ends what runs in a period that is only previewed, as after a restart without a network. A running quiz goes on, and its class with it:
 * "Take Class" shows it again, while one that has ended cannot go on.
 */
async function endPreviewed(scheduleDetailId: string): Promise<void> {
  const started = startedClass(scheduleDetailId)
  if (!started) return
  // Without a connection, an end that never arrived would have to wait again, and could then hit a class that goes on elsewhere.
  const isConnected = store.get('socketConnectionStatus') === 'Connected'
  const isToEnd = (part: ClassPart) => started[part] === 'running' || (isConnected && started[part] === 'ending')
  const parts = classParts.filter(part => isToEnd(part) && (part === 'lock' || started.quiz !== 'running'))
  if (!parts.length) return
  const channel = { ...started, clientId: store.get('clientId') }
  // A preview has not registered the teacher with the classroom.
  await BindUniqIdToSocket(channel.businessIdentifier, store.get('UserID'), channel)
  await Promise.all(parts.map(part => sendEnding(messageThatEnds(part, channel))))
}

/** Ends the lock and the quiz that another device of the teacher has begun in the shown period. */
async function endForOtherDevices(shown: ClassChannel): Promise<void> {
  if (isNextClassLikely(periodEnd(), await getCurrentServerTimeInMillis())) return
  const started = startedClass(shown.scheduleDetailId)
  for (const part of ['lock', 'quiz'] as const) if (!started?.[part]) await sendEndingOnce(messageThatEnds(part, shown))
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

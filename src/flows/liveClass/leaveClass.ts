import { type ClassChannel, messageThatEnds } from '../../base/liveClass/endingMessages'
import { type ClassPart, startedClasses } from '../../base/liveClass/startedClasses'
import { store } from '../../base/store/store'
import { busy } from '../../frame/lifecycle/busy'
import { returnTo } from '../../frame/navigation/navigation'
import { readClassChannel } from './classChannel'
import { exitCC } from './classEndings'
import { isTaughtLive } from './classHeading'
import { sendEnding } from './classSending'

/**
 * Ends a launched class in every section in which it was started, and goes back. What still runs on the students' devices
 * ends in order: the lock, the quiz, the class. `stop` sends the message for the shown period.
 */
export const leaveClass = (stop: (channel: ClassChannel) => Promise<unknown> = exitCC) =>
  busy(async () => {
    if (isTaughtLive()) {
      const shown = await readClassChannel()
      await unlockStudents()
      await Promise.all(runningChannels('quiz', shown).map(channel => sendEnding(messageThatEnds('quiz', channel))))
      const others = runningChannels('class', shown).filter(({ scheduleDetailId }) => scheduleDetailId !== shown.scheduleDetailId)
      await Promise.all([stop(shown), ...others.map(exitCC)])
    }
    await returnFromClass()
  })

/** Switches off "Eyes on Teacher" wherever it was left on. */
export async function unlockStudents(): Promise<void> {
  const channels = runningChannels('lock', await readClassChannel())
  await Promise.all(channels.map(channel => sendEnding(messageThatEnds('lock', channel))))
}

const runningChannels = (part: ClassPart, { clientId }: ClassChannel): ClassChannel[] =>
  startedClasses()
    .filter(started => started[part] === 'running')
    .map(started => ({ ...started, clientId }))

export function returnFromClass(): Promise<void> {
  store.set('forTimeTable', 'FromLiveClass')
  store.set('activeStageId', 'null')
  return returnTo(store.get('BackPage'))
}

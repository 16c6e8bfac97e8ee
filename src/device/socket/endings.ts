// Keeps the records of what runs on the students' devices, from the messages that pass. Students stay locked without an
// end, so each is owed, also across a restart, until the classroom has received it.
import { messageThatEnds } from '../../base/liveClass/endingMessages'
import {
  type ClassPart,
  type ClassPeriod,
  changeStartedClass,
  classParts,
  periodEnd,
  type StartedClass,
  startedClass,
  startedClasses,
  storeStartedClasses,
} from '../../base/liveClass/startedClasses'
import { store } from '../../base/store/store'
import { startOfSchoolDay } from '../../base/time/schoolTime'
import { serverTimeNow } from '../network/clock'
import { isShowing } from '../shell/screens'
import { saveSoon } from '../storage/storeBackup'
import { identity } from './identity'

interface ClassMessage extends Partial<ClassPeriod> {
  action: string
  subAction?: string
}

/** An end that the classroom has yet to receive. */
export interface Ending {
  part: ClassPart
  period: ClassPeriod
  /** The message's action. */
  action: string
  text: string
}

/** The backup of the store does not notice what the device itself changes. */
const changeRecord: typeof changeStartedClass = (...change) => {
  changeStartedClass(...change)
  saveSoon()
}

const startedBy: Record<string, ClassPart> = { startSchedule: 'class', launchClassQuiz: 'quiz', eyesOnTeacher: 'lock' }
const endedBy: Record<string, ClassPart> = { stopSchedule: 'class', exitClassQuiz: 'quiz', eyesOnTeacher: 'lock' }

/** Records what a sent message has begun. The section's earlier classes lose that part, since its late end would end the new one. */
export function recordStart(text: string): void {
  const message: ClassMessage = JSON.parse(text)
  const part = startedBy[message.action]
  if (!part) return
  const period = periodOf(message)
  const isOvertaken = ({ businessIdentifier }: ClassPeriod) => businessIdentifier === period.businessIdentifier
  storeStartedClasses(startedClasses().map(started => (isOvertaken(started) ? { ...started, [part]: undefined } : started)))
  changeRecord({ ...period, endsAt: periodEnd() }, { [part]: 'running' })
}

/** Records that something is to end, whether or not this device has begun it. */
export function recordEnding(text: string): Ending {
  const message: ClassMessage = JSON.parse(text)
  const part = endedBy[message.action]
  if (!part) throw new Error(`${message.action} ends nothing`)
  const isMeant = (started: StartedClass) =>
    started[part] &&
    started.businessIdentifier === message.businessIdentifier &&
    started.scheduleDetailId === (message.scheduleDetailId ?? started.scheduleDetailId)
  const period = startedClasses().find(isMeant) ?? { ...periodOf(message), endsAt: periodEnd() || serverTimeNow() }
  changeRecord(period, { [part]: 'ending' })
  return { part, period, action: message.action, text }
}

/** Forgets an end that the classroom has received, unless the part has been started again meanwhile. */
export function forgetEnding({ part, period }: Ending): void {
  const started = startedClass(period.scheduleDetailId)
  if (started?.[part] === 'ending') changeRecord(started, { [part]: undefined })
}

/** Records that everything is to end, whether or not its period is over. */
export function recordEndOfAll(): void {
  for (const started of startedClasses()) changeRecord(started, endedParts(started, serverTimeNow()))
}

/** Returns all that the classroom has yet to end, in order. In a period that is over, everything is to end. */
export function owedEndings(): Ending[] {
  const now = serverTimeNow()
  const isOver = (started: StartedClass) => started.endsAt <= now && !isEndedByPage(started) && classParts.some(part => started[part])
  for (const started of startedClasses().filter(isOver)) changeRecord(started, endedParts(started, now))
  const { clientId } = identity()
  return classParts.flatMap(part =>
    startedClasses()
      .filter(started => started[part] === 'ending')
      .map(period => {
        const message = messageThatEnds(part, { ...period, clientId })
        return { part, period, action: message.action, text: JSON.stringify(message) }
      }),
  )
}

/** The lock's end names no period, so on a later day it could free the students of a colleague's class. */
const endedParts = (started: StartedClass, now: number): Partial<StartedClass> => ({
  lock: started.lock && startOfSchoolDay(now) <= startOfSchoolDay(started.endsAt) ? 'ending' : undefined,
  quiz: started.quiz && 'ending',
  class: started.class && 'ending',
})

/** While a class page shows, it ends its class itself, and waits for the students' answers. */
const isEndedByPage = ({ endsAt }: StartedClass) =>
  isShowing('TeachingConectResoursceSharing', 'EyesOnTeacher') && store.get('ResSharMode') === 'Launch' && endsAt === periodEnd()

/** A message that names only its section is about the period that shows, unless that is of another section. */
function periodOf({ businessIdentifier = '', scheduleDetailId, lessonPlanAssetId }: ClassMessage): ClassPeriod {
  const shown = identity()
  const isShown = businessIdentifier === shown.TeacherConnect_BusinessIdentifier
  return {
    businessIdentifier,
    scheduleDetailId: scheduleDetailId ?? (isShown ? shown.TeacherConnect_ScheduleDetailId : ''),
    lessonPlanAssetId: lessonPlanAssetId ?? (isShown ? shown.TeacherConnect_LessonPlanAssetId : ''),
  }
}

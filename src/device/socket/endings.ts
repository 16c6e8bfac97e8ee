// Keeps the records of what runs on the students' devices, from the messages that pass. Students stay locked without an
// end, so each is owed, also across a restart, until the classroom has received it.
import { messageThatEnds } from '../../base/liveClass/endingMessages'
import {
  type ClassPart,
  type ClassPeriod,
  changeStartedClass,
  classParts,
  hasPartsToEnd,
  isNextClassLikely,
  periodEnd,
  type StartedClass,
  startedClass,
  startedClasses,
  storeStartedClasses,
} from '../../base/liveClass/startedClasses'
import { store } from '../../base/store/store'
import { startOfSchoolDay } from '../../base/time/schoolTime'
import { serverTimeNow } from '../network/clock'
import { visibleFrame } from '../shell/screenFrames'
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
  period: ClassPeriod & Pick<StartedClass, 'endsAt' | 'endedAt'>
  /** The message's action. */
  action: string
  text: string
}

/** A teacher whose device is offline needs about this long to go on with another one. */
const HANDOVER_MS = 60_000

/** The page on which something was last ended, by period. */
const endedOn = new Map<string, HTMLIFrameElement | null>()

/** The backup of the store does not notice what the device itself changes. */
const changeRecord: typeof changeStartedClass = (...change) => {
  changeStartedClass(...change)
  saveSoon()
}

const startedBy: Record<string, ClassPart> = { startSchedule: 'class', launchClassQuiz: 'quiz', eyesOnTeacher: 'lock' }
const endedBy: Record<string, ClassPart> = { stopSchedule: 'class', exitClassQuiz: 'quiz', eyesOnTeacher: 'lock' }

/**
 * Records what a sent message has begun. The section's earlier classes lose that part, since its late end would end the new one. When
 * a class starts anew, its quiz that has yet to end counts as running again: the late end could hit another device's quiz, so the teacher
 * ends it.
 */
export function recordStart(text: string): void {
  const message: ClassMessage = JSON.parse(text)
  const part = startedBy[message.action]
  if (!part || message.subAction === 'end') return
  const period = periodOf(message)
  const withoutOvertaken = (started: StartedClass): StartedClass => {
    if (started.businessIdentifier !== period.businessIdentifier) return started
    const quiz = part === 'class' ? started.quiz && 'running' : started.quiz
    return { ...started, quiz, [part]: undefined }
  }
  storeStartedClasses(startedClasses().map(withoutOvertaken))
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
  const endedAt = serverTimeNow()
  const started = startedClasses().find(isMeant) ?? { ...periodOf(message), endsAt: periodEnd() || endedAt }
  const period = { ...started, endedAt }
  endedOn.set(period.scheduleDetailId, visibleFrame())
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
  const now = serverTimeNow()
  for (const started of startedClasses()) changeRecord(started, { ...endedParts(started, now), endedAt: now })
}

/** Returns all that the classroom has yet to end, in order. In a period that is over, everything is to end. */
export function owedEndings(): Ending[] {
  const now = serverTimeNow()
  const isOver = (started: StartedClass) => started.endsAt <= now && !isOnClassPage(started) && hasPartsToEnd(started)
  for (const started of startedClasses().filter(isOver)) changeRecord(started, endedParts(started, now))
  const { clientId } = identity()
  const endings = classParts.flatMap(part =>
    startedClasses()
      .filter(started => started[part] === 'ending')
      .map((period): Ending => {
        const message = messageThatEnds(part, { ...period, clientId })
        return { part, period, action: message.action, text: JSON.stringify(message) }
      }),
  )
  return endings.filter(ending => !isTooLate(ending))
}

/**
 * Whether an end may by now hit a class that goes on: before the bell the same one, which the teacher continues on another device,
 * and after it the section's next quiz. The classroom does not tell who teaches, so such a class ends at the bell. The lock's end is
 * always sent, since students who stay locked can do nothing.
 */
export function isTooLate({ part, period }: Ending): boolean {
  const now = serverTimeNow()
  if (part === 'lock') return false
  if (now >= period.endsAt) return part === 'quiz' && isNextClassLikely(period.endsAt, now)
  return now - (period.endedAt ?? 0) > HANDOVER_MS && !hasStayedInClass(period)
}

/** Whether the teacher still waits on the page that ended it. If she opens the class again, another device may have gone on with it. */
const hasStayedInClass = (period: Ending['period']) =>
  isOnClassPage(period) && endedOn.has(period.scheduleDetailId) && endedOn.get(period.scheduleDetailId) === visibleFrame()

/**
 * After the bell, the end of the class is enough for its quiz. The lock's end names no period, so on a later day it could free the
 * students of a colleague's class.
 */
const endedParts = (started: StartedClass, now: number): Partial<StartedClass> => ({
  lock: started.lock && startOfSchoolDay(now) <= startOfSchoolDay(started.endsAt) ? 'ending' : undefined,
  quiz: started.quiz && now < started.endsAt ? 'ending' : undefined,
  class: started.class && 'ending',
})

/** While a class page shows, it ends its class itself, and waits for the students' answers. */
const isOnClassPage = ({ endsAt }: Pick<StartedClass, 'endsAt'>) =>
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

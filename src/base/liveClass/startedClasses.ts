// What this device has begun on the students' devices, with one record for each started period. The records survive a
// restart, so that whatever the teacher left running can still be ended.
import { store } from '../store/store'
import { parseStoredDate } from '../time/dates'

export interface ClassPeriod {
  /** The class section's name, by which the classroom addresses its students. */
  businessIdentifier: string
  scheduleDetailId: string
  lessonPlanAssetId: string
}

/** What runs on the students' devices, in the order in which it ends. */
export const classParts = ['lock', 'quiz', 'class'] as const
export type ClassPart = (typeof classParts)[number]

export interface LaunchedQuiz {
  name: string
  scheduleId: string
  /** Where its test stands in the timetable. */
  scheduleDetailId: string
  resourceId: string
  stageCode: string
  /** The server's time of the launch, in milliseconds. */
  startedAt: number
}

/** A part is "ending" from its end until the classroom has received that. */
export interface StartedClass extends ClassPeriod, Partial<Record<ClassPart, 'running' | 'ending'>> {
  /** When the period ends, in milliseconds by the school's clock. */
  endsAt: number
  /** When something was last ended, in milliseconds by the school's clock. */
  endedAt?: number
  /** The quizzes whose results are not stored yet, oldest first. */
  quizzes: readonly LaunchedQuiz[]
}

export const startedClasses = (): StartedClass[] => JSON.parse(store.get('startedClasses') || '[]')

export const startedClass = (scheduleDetailId: string) => startedClasses().find(started => started.scheduleDetailId === scheduleDetailId)

export const hasPartsToEnd = (started: StartedClass) => classParts.some(part => started[part])

/** Replaces the records. One with nothing left to end or to fetch is dropped. */
export const storeStartedClasses = (classes: readonly StartedClass[]) =>
  store.set('startedClasses', JSON.stringify(classes.filter(started => started.quizzes.length || hasPartsToEnd(started))))

/** Changes a period's record, adding one if there is none. */
export function changeStartedClass(period: ClassPeriod & Pick<StartedClass, 'endsAt'>, changes: Partial<StartedClass>): void {
  const others = startedClasses().filter(({ scheduleDetailId }) => scheduleDetailId !== period.scheduleDetailId)
  storeStartedClasses([...others, { quizzes: [], ...startedClass(period.scheduleDetailId), ...period, ...changes }])
}

/** Whether the students may be in their next class by now. A page that leaves its class at the bell still has time to end it. */
export const isNextClassLikely = (endsAt: number, now: number) => now > endsAt + 120_000

/** When the period whose keys are stored ends, in milliseconds; 0 if they cannot be read. */
export const periodEnd = () => parseStoredDate(`${store.get('endDate')} ${store.get('endTime')}`) ?? 0

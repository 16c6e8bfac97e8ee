import type { School } from '../handler'
import { visitorRecord } from '../records'
import type { Period } from '../world/types/periodTypes'

/** The marks that `MarkAsCompleted` has set or cleared, by `ScheduleUserID`. */
export const completionMarks = visitorRecord('completionMarks', () => new Map<string, boolean>())

export const isPeriodMarked = (school: School, { scheduleUserId, isMarked }: Pick<Period, 'scheduleUserId' | 'isMarked'>) =>
  completionMarks(school).get(scheduleUserId) ?? isMarked

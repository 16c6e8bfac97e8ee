import { DATE_TIME_FRMT_SQLITE } from '../../base/time/dateFormats'
import { formatDate } from '../../base/time/dates'
import type { PeriodMark } from '../../ui/lists/statusDot'

/** A period as the timetable stores it: "2027/03/05", "10:20:00", and "True" once it is marked as complete. */
type StoredPeriod = Partial<Record<'startDate' | 'startTime' | 'endDate' | 'endTime' | 'isMarked', string | null>>

interface PeriodStatus {
  status: 'yettostart' | 'ongoing' | 'completed'
  mark: PeriodMark
}

/** Returns where a period stands at `now`, the server's time, and the dot to draw for it. */
export function statusOfLessonPlan({ startDate, startTime, endDate, endTime, isMarked }: StoredPeriod, now: number): PeriodStatus {
  const present = formatDate(now, DATE_TIME_FRMT_SQLITE)
  if (present < sortable(startDate, startTime)) return { status: 'yettostart', mark: 'upcoming' }
  const status = present < sortable(endDate, endTime) ? 'ongoing' : 'completed'
  if (isMarked === 'True') return { status, mark: 'marked' }
  return { status, mark: status === 'ongoing' ? 'running' : 'unmarked' }
}

/** Sorts after every digit, so a missing date or time counts as later than any. */
const LATEST = '~'

const sortable = (date?: string | null, time?: string | null) => `${date || LATEST} ${time || LATEST}`

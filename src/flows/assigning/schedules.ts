import { CAN_ADD_CANNOT_REMOVE, CAN_ADD_REMOVE, CANNOT_ADD_NOR_REMOVE } from '../../base/codes/scheduleRules'
import { parseStoredDate } from '../../base/time/dates'
import { MinutesToSeconds } from '../../base/time/times'

/** The time window of assigned work, in the database's date format. */
interface ScheduleWindow {
  start: string | null
  end: string | null
  /** How many minutes after the start students may still be added. */
  addUserExpiry: string | null
}

/**
 * Returns whether students may still be added to or removed from a schedule. `now` is the server's time, passed in so that
 * a list fetches it only once.
 */
export function checkForAddUserCondition({ start, end, addUserExpiry }: ScheduleWindow, now: number) {
  const startTime = timeOf(start)
  if (now <= startTime) return CAN_ADD_REMOVE
  const expiry = startTime + MinutesToSeconds(addUserExpiry) * 1000
  return now <= Math.min(expiry, timeOf(end)) ? CAN_ADD_CANNOT_REMOVE : CANNOT_ADD_NOR_REMOVE
}

/** Parses a date to milliseconds. An invalid date counts as long past, which locks the schedule. */
const timeOf = (date: string | null) => parseStoredDate(date) ?? 0

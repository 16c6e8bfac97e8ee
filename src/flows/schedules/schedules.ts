import { CAN_ADD_CANNOT_REMOVE, CAN_ADD_REMOVE, CANNOT_ADD_NOR_REMOVE } from '../../base/codes/scheduleRules'
import { parseStoredDate } from '../../base/time/dates'
import { MinutesToSeconds } from '../../base/time/times'

/** When students work on something that was assigned to them, as the tables keep it. */
export interface ScheduleWindow {
  start: string | null
  end: string | null
  /** How many minutes after the start students may still be added. */
  addUserExpiry: string | null
}

/**
 * Whether students may still be added to a schedule or taken out of it. `now` is the server's time: a list asks for it
 * once and judges all its rows by it.
 */
export function checkForAddUserCondition({ start, end, addUserExpiry }: ScheduleWindow, now: number) {
  const startTime = timeOf(start)
  if (now <= startTime) return CAN_ADD_REMOVE
  const expiry = startTime + MinutesToSeconds(addUserExpiry) * 1000
  return now <= Math.min(expiry, timeOf(end)) ? CAN_ADD_CANNOT_REMOVE : CANNOT_ADD_NOR_REMOVE
}

/** A date that cannot be read counts as long past: nobody changes a schedule of which nothing is known. */
const timeOf = (date: string | null) => parseStoredDate(date) ?? 0

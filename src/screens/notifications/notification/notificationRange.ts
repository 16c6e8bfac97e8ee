import { fieldsAt, instantOf } from '../../../base/time/fieldTimes'
import { startOfSchoolDay } from '../../../base/time/schoolTime'
import { daysToMillis } from '../../../base/time/times'
import type { DateRange } from '../../../flows/notifications/notificationRequests'

/** Thirty days up to today. */
export const defaultRange = (now: number): DateRange => ({ start: fieldsAt(now - daysToMillis(29)).date, end: fieldsAt(now).date })

/** Returns why a range with both its days cannot be used, or undefined if it can. */
export function rangeProblem(range: DateRange, now: number): string | undefined {
  const [start, end] = [midnightOf(range.start), midnightOf(range.end)]
  if (start > now) return 'Start date cannot be greater than current date'
  if (end > now) return 'End date cannot be greater than current date'
  if (start > end) return 'Start date cannot be greater than End date'
  if (start < startOfSchoolDay(now) - daysToMillis(90)) return 'Start date cannot be less than 90 days'
  return undefined
}

const midnightOf = (date: string) => instantOf({ date, time: '00:00' }) ?? 0

/*
 * Reads what the timetable shows around its periods: the hours of the school day with its lunch
 * break, and the number of periods on the days of a month. Both queries are limited to the
 * signed-in user.
 */
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { formatDate } from '../../../base/time/dates'
import { secondsToTime, timeDifference, timeToSeconds } from '../../../base/time/times'
import { selectRecords } from '../../../database/access'
import { timeSpanOf } from '../../../flows/timetable/timetablePeriods'

/** The hours of a school day and of its lunch break, as shown. */
export interface TimeFrame {
  hours: string
  lunch: string
}

const DEFAULT_SLOTS = { firstStart: '09:20:00', firstEnd: '10:20:00', lastEnd: '18:20:00' }
/**
 * Counts from 1, so three slots come before lunch.
 */
const DEFAULT_LUNCH_PERIOD = 4
const LUNCH_SECONDS = 3600

/**
 * Lunch is not read as a time but worked out, taking the slots before it to be as long as the
 * first. The defaults give 09:20 + 3 × 1 hour = 12:20, and lunch ends at 13:20.
 */
export async function readTimeFrame(): Promise<TimeFrame> {
  // An aggregate without grouping returns a row even for no slots. The having clause drops that
  // row of nulls, so that the defaults apply.
  const [slots] = await selectRecords<typeof DEFAULT_SLOTS & { lunchPeriod: number | null }>(sql`
    select min(StartTime) as firstStart, min(Endtime) as firstEnd, max(Endtime) as lastEnd,
      min(Periodid) filter (where Type = 'Lunch Hour') as lunchPeriod
    from TimeTableSlotType where UserID = ${store.get('UserID')} having firstStart <> '' and lastEnd <> ''`)
  const { firstStart, firstEnd, lastEnd } = slots ?? DEFAULT_SLOTS
  const slotsBeforeLunch = (slots?.lunchPeriod ?? DEFAULT_LUNCH_PERIOD) - 1
  const lunch = timeToSeconds(firstStart) + slotsBeforeLunch * timeToSeconds(timeDifference(firstStart, firstEnd))
  return {
    hours: timeSpanOf({ startTime: firstStart, endTime: lastEnd }),
    lunch: timeSpanOf({ startTime: secondsToTime(lunch), endTime: secondsToTime(lunch + LUNCH_SECONDS) }),
  }
}

/** Returns the number of periods for each day of the instant's month that has any. */
export async function countPeriodsByDay(instant: number): Promise<Map<number, number>> {
  // The day starts at the ninth character: '2027/03/05' gives 5. Days without periods have no
  // entry in the map.
  const days = await selectRecords<{ day: number; count: number }>(sql`
    select cast(substr(StartDate, 9) as integer) as day, count(*) as count from TimeTableSchedules
    where UserID = ${store.get('UserID')} and StartDate like ${`${formatDate(instant, 'yyyy/MM')}/%`} group by StartDate`)
  return new Map(days.map(({ day, count }) => [day, count]))
}

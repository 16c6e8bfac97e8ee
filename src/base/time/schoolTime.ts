// Dates travel and are stored without a zone, and mean the school's time (India's) wherever the device is. In the app a
// `Date` or a number of milliseconds is always a real instant. Its local getters (`getHours`, `getDate` …) and
// `new Date(year, month, day)` work in the device's zone: use this file and `dates.ts` instead.

/** How far India's time is ahead of UTC. India has no summer time, so every day has 24 hours. */
export const SCHOOL_UTC_OFFSET_MS = 19_800_000

/** A moment in time: a `Date`, or milliseconds since 1970. */
export type Instant = Date | number

/** What a calendar and a clock on the wall show. */
export interface WallClock {
  year: number
  /** 1 to 12. */
  month: number
  day: number
  /** 0 is Sunday. */
  weekday: number
  hour: number
  minute: number
  second: number
}

/** A date with an optional time of day; without one it means midnight. */
type DateAndTime = Pick<WallClock, 'year' | 'month' | 'day'> & Partial<WallClock>

/** The school's date and time at an instant. */
export const schoolClock = (instant: Instant) => wallClockAt(instant, SCHOOL_UTC_OFFSET_MS)

/** The device's own date and time at an instant. */
export const deviceClock = (instant: Instant) => wallClockAt(instant, new Date(instant).getTimezoneOffset() * -60_000)

/** The instant at which the school's clock shows this. Values out of range carry over: day 32 lies in the next month. */
export function schoolInstant({ year, month, day, hour = 0, minute = 0, second = 0 }: DateAndTime): number {
  const date = new Date(0)
  // Not `Date.UTC`, which takes the years 0 to 99 for 1900 to 1999.
  date.setUTCFullYear(year, month - 1, day)
  return date.setUTCHours(hour, minute, second) - SCHOOL_UTC_OFFSET_MS
}

/** 00:00:00 of the school's day in which the instant lies. */
export const startOfSchoolDay = (instant: Instant) => schoolInstant({ ...schoolClock(instant), hour: 0, minute: 0, second: 0 })

/** 23:59:59 of the school's day in which the instant lies. */
export const endOfSchoolDay = (instant: Instant) => schoolInstant({ ...schoolClock(instant), hour: 23, minute: 59, second: 59 })

function wallClockAt(instant: Instant, utcOffsetMs: number): WallClock {
  const shifted = new Date(Number(instant) + utcOffsetMs)
  return {
    year: shifted.getUTCFullYear(),
    month: shifted.getUTCMonth() + 1,
    day: shifted.getUTCDate(),
    weekday: shifted.getUTCDay(),
    hour: shifted.getUTCHours(),
    minute: shifted.getUTCMinutes(),
    second: shifted.getUTCSeconds(),
  }
}

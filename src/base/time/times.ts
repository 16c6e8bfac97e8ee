import { appendZeroIfSingleDigit } from '../text/text'

/** Stored durations may be missing. */
type Amount = number | string | null

// Fractions of a second are dropped.
const whole = (value: Amount) => Math.trunc(Number(value)) || 0

export const daysToMillis = (days: Amount) => whole(days) * 86_400_000
/** Not used by the app. */
export const hoursToMillis = (hours: Amount) => whole(hours) * 3_600_000
export const MinutesToSeconds = (minutes: Amount) => whole(minutes) * 60
/** Not used by the app. */
export const SecondsToMinutes = (seconds: Amount) => whole(seconds) / 60

/** Formats seconds as "hh:mm:ss". Hours may exceed 24; negative values give zero. */
export function secondsToTime(seconds: Amount): string {
  const { hours, minutes, rest } = partsOf(Math.max(whole(seconds), 0))
  return [hours, minutes, rest].map(appendZeroIfSingleDigit).join(':')
}

const partsOf = (seconds: number) => ({
  hours: Math.floor(seconds / 3600),
  minutes: Math.floor(seconds / 60) % 60,
  rest: seconds % 60,
})

/** Not used by the app. */
export const MinutesToTime = (minutes: Amount) => secondsToTime(MinutesToSeconds(minutes))

export function timeToSeconds(time: string | null): number {
  const [hours = 0, minutes = 0, seconds = 0] = (time ?? '').split(':').map(whole)
  return hours * 3600 + minutes * 60 + seconds
}

export const timeDifference = (first: string | null, second: string | null) =>
  secondsToTime(Math.abs(timeToSeconds(first) - timeToSeconds(second)))

/** Adds two times and returns "h:m:s", without leading zeros. Not used by the app. */
export function AddOnlyTime(first: string | null, second: string | null): string {
  const { hours, minutes, rest } = partsOf(timeToSeconds(first) + timeToSeconds(second))
  return `${hours}:${minutes}:${rest}`
}

/** Formats "21:30:45" as "9:30PM". Returns "" for a missing time. */
export function fomartTimeShow(time: string | null): string {
  const [, hour, minutes] = /^(\d+):(\d\d)/.exec(time ?? '') ?? []
  return hour ? `${Number(hour) % 12 || 12}:${minutes}${Number(hour) < 12 ? 'AM' : 'PM'}` : ''
}

/** Converts "9:30 PM" to "21:30:00". */
export function convertTo24Hour(time: string): string {
  const [, hour, minutes, half] = /^(\d+):(\d+) (AM|PM)$/.exec(time) ?? []
  if (!hour || !minutes) throw new Error(`"${time}" is no time of day.`)
  return secondsToTime(((Number(hour) % 12) + (half === 'PM' ? 12 : 0)) * 3600 + Number(minutes) * 60)
}

// Not used by the app.
export const fomartTimeHHMMShow = (time: string) => time.slice(0, time.lastIndexOf(':'))
export const MinutesToHour = (minutes: Amount) => fomartTimeHHMMShow(MinutesToTime(minutes))
export const timeToMinutes = (time: string) => timeToSeconds(time) / 60
export const convertHoursMinutesSecondsToDecimalHours = (time: string) => timeToSeconds(time) / 3600

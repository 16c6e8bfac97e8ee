export const MINUTE = 60_000
export const DAY = 24 * 60 * MINUTE

const INDIA_UTC_OFFSET = 330 * MINUTE

/** Midnight in India of the day in which an instant lies. */
export const startOfDay = (instant: number) => instant - ((instant + INDIA_UTC_OFFSET) % DAY)

/** Writes an instant in UTC, in the platform's pattern: 3/5/2027 9:07:03 AM. */
export function utcTime(instant: number): string {
  const date = new Date(instant)
  const hour = date.getUTCHours()
  const minuteAndSecond = date.toISOString().slice(14, 19)
  return `${date.getUTCMonth() + 1}/${date.getUTCDate()}/${date.getUTCFullYear()} ${hour % 12 || 12}:${minuteAndSecond} ${hour < 12 ? 'AM' : 'PM'}`
}

/** Writes an instant in India's time, whatever the server's zone; no instant gives an empty text. */
export const schoolTime = (instant: number | undefined) => (instant === undefined ? '' : utcTime(instant + INDIA_UTC_OFFSET))

/** Writes an instant in India's time as 2027/03/05 09:07:03; no instant gives an empty text. */
export const sortableTime = (instant: number | undefined) =>
  instant === undefined ? '' : new Date(instant + INDIA_UTC_OFFSET).toISOString().slice(0, 19).replace('T', ' ').replaceAll('-', '/')

/** Reads a time in India's zone with AM or PM, month first unless said otherwise. The seconds may be left out. */
export function readSchoolTime(text: string, order: 'monthFirst' | 'dayFirst' = 'monthFirst'): number {
  const [first = 0, second = 0, year = 0, hour = 0, minute = 0, seconds = 0] = (text.match(/\d+/g) ?? []).map(Number)
  const [month, day] = order === 'monthFirst' ? [first, second] : [second, first]
  return Date.UTC(year, month - 1, day, (hour % 12) + (text.endsWith('PM') ? 12 : 0), minute, seconds) - INDIA_UTC_OFFSET
}

/** The academic year, April to March, in which an instant lies. `start` and `end` are in the platform's pattern. */
export function academicYearAt(instant: number) {
  const date = new Date(instant + INDIA_UTC_OFFSET)
  const firstYear = date.getUTCFullYear() - (date.getUTCMonth() < 3 ? 1 : 0)
  return {
    firstYear,
    name: `${firstYear}-${firstYear + 1}`,
    start: `4/1/${firstYear} 12:00:00 AM`,
    end: `3/31/${firstYear + 1} 11:59:59 PM`,
  }
}

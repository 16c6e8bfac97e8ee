/*
 * Checks that dates are read, written and shifted in the school's time, whatever zone the device
 * is in. Expected instants are built with an explicit Indian offset, while the device is set to
 * New York, so code that slips into device time gives a different result. Tables cover the pattern
 * letters, texts that must be refused and the platform's own format; single tests cover templates,
 * whole-day schedules and day arithmetic.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { useDeviceTimeZone } from '../../testing/timeZone'
import {
  DATE_FRMT_DISPLAY,
  DATE_FRMT_SQLITE,
  DATE_FRMT_TIMEPCK,
  DATE_MM_DD_YYYY,
  DATE_TIME_FRMT_DISPLAY,
  DATE_TIME_FRMT_DISPLAY_12HOURS_DISPLAY,
  DATE_TIME_FRMT_DISPLAY_WITHOUT_SECONDS,
  DATE_TIME_FRMT_DISPLAY_WITHOUT_SECONDS_WITH_MM,
  DATE_TIME_FRMT_SQLITE,
  DATE_TIME_FRMT_WEBSRVC,
} from './dateFormats'
import {
  addADayToDBDate,
  convertToIST,
  customFormat,
  customFormatDate,
  endDateIdentifyString,
  formatDate,
  formatDeviceDate,
  formatWebServiceDate,
  parseDate,
  SubtractDates,
  startDateIndentifyString,
  timeWithOffset,
  validateServerDate,
} from './dates'

useDeviceTimeZone('America/New_York')

/**
 * The offset in the text makes `Date.parse` independent of the device's zone.
 */
const inIndia = (time: string) => Date.parse(`${time}+05:30`)
const evening = inIndia('2024-03-05T21:30:45')

// One test below sets the clock; without this, later ones would run at that moment.
afterEach(() => {
  vi.useRealTimers()
})

// The last row tells the hour letters apart: at 21:30, K counts from 0 to 11 and gives 9, k counts
// from 1 to 24 and gives 22.
test.each([
  [DATE_TIME_FRMT_WEBSRVC, '3/5/2024 9:30:45 PM'],
  [DATE_TIME_FRMT_SQLITE, '2024/03/05 21:30:45'],
  [DATE_FRMT_SQLITE, '2024/03/05'],
  [DATE_FRMT_DISPLAY, '05/03/2024'],
  [DATE_MM_DD_YYYY, '03/05/2024'],
  [DATE_TIME_FRMT_DISPLAY, '05/03/2024 09:30:45 PM'],
  [DATE_TIME_FRMT_DISPLAY_WITHOUT_SECONDS, '05 March 2024,09:30 PM'],
  [DATE_TIME_FRMT_DISPLAY_WITHOUT_SECONDS_WITH_MM, '05/03/2024 09:30 PM'],
  [DATE_TIME_FRMT_DISPLAY_12HOURS_DISPLAY, '05 Mar 2024 09:30:45 PM'],
  [DATE_FRMT_TIMEPCK, '09:30 PM'],
  ['EE, E yy K k', 'Tuesday, Tue 24 9 22'],
])('%s writes %s', (pattern, text) => {
  expect(formatDate(evening, pattern)).toBe(text)
})

// With AM or PM the hour is taken modulo 12 before the half is added, so 12 AM becomes 0 and 12 PM
// becomes 12. Two-digit years above 70 belong to the 1900s: 71 is 1971, but 70 is 2070.
test.each([
  ['12/25/2024 12:5:9 AM', DATE_TIME_FRMT_WEBSRVC, inIndia('2024-12-25T00:05:09')],
  ['12/25/2024 12:5:9 PM', DATE_TIME_FRMT_WEBSRVC, inIndia('2024-12-25T12:05:09')],
  ['2/29/2024 10:0:0 AM', DATE_TIME_FRMT_WEBSRVC, inIndia('2024-02-29T10:00:00')],
  ['Tuesday 5 march 2024 21:30:45', 'EE d MMM yyyy HH:mm:ss', evening],
  ['5 MAR 24 21:30:45', 'd MMM yy HH:mm:ss', evening],
  ['05032024 22:30:45', 'ddMMy kk:mm:ss', evening],
  ['1/1/71 0:0:0', 'd/M/yy H:m:s', inIndia('1971-01-01T00:00:00')],
  ['1/1/70 0:0:0', 'd/M/yy H:m:s', inIndia('2070-01-01T00:00:00')],
])('reads %s', (text, pattern, date) => {
  expect(parseDate(text, pattern)).toEqual(date)
})

// In "122024" the day takes 12 and the month 20, which leaves two digits for a year of four. A
// lone digit may not be followed by another, so no other split is tried.
test.each([
  ['a day that the month does not have', '2/30/2024 10:0:0 AM', DATE_TIME_FRMT_WEBSRVC],
  ['a leap day in another year', '2/29/2100 10:0:0 AM', DATE_TIME_FRMT_WEBSRVC],
  ['a month that does not exist', '13/1/2024 10:0:0 AM', DATE_TIME_FRMT_WEBSRVC],
  ['hour 0 on a clock of twelve hours', '1/1/2024 0:0:0 AM', DATE_TIME_FRMT_WEBSRVC],
  ['something left over', '2024/03/05 21:30:45', DATE_FRMT_SQLITE],
  ['another separator', '2024-03-05', DATE_FRMT_SQLITE],
  ['a missing zero', '2024/3/05', DATE_FRMT_SQLITE],
  ['the full month for the short one', '5 March 2024', 'd NNN yyyy'],
  ['a number that would have to be taken apart', '122024', 'dMyyyy'],
  ['an empty text', '', DATE_TIME_FRMT_SQLITE],
])('does not read %s', (_, text, pattern) => {
  expect(parseDate(text, pattern)).toBeUndefined()
})

test('a date without a time is read as that day at the present time of day', () => {
  vi.setSystemTime(inIndia('2025-10-31T14:15:16'))
  expect(parseDate('29/02/2024', DATE_FRMT_DISPLAY)).toEqual(inIndia('2024-02-29T14:15:16'))
})

// 5:30 AM on 1 January 1970 in India is instant 0. It must be kept as a date, so a missing one is
// recognised by undefined and not by a falsy value.
test.each([
  ['12/25/2024 12:5:9 AM', '2024/12/25 00:05:09'],
  // The hour that New York's clocks skip, and the one that they repeat.
  ['3/10/2024 2:30:0 AM', '2024/03/10 02:30:00'],
  ['11/3/2024 1:30:0 AM', '2024/11/03 01:30:00'],
  ['1/1/1970 5:30:0 AM', '1970/01/01 05:30:00'],
  ['1/1/0001 12:00:00 AM', '0001/01/01 00:00:00'],
  ['', ' '],
  [' ', ' '],
  [null, ' '],
  ['soon', ' '],
])('the server date %j is kept as %j', (sent, kept) => {
  expect(formatWebServiceDate(sent, DATE_TIME_FRMT_SQLITE)).toBe(kept)
})

// The text is read as if it were school time and then moved by 5 hours 30 minutes: 3:04:05 becomes
// 08:34:05. 2:30 on 10 March does not exist in New York, yet must convert like any other time.
test.each([
  ['4/9/2024 3:4:5 AM', '2024/04/09 08:34:05'],
  ['12/31/2024 8:30:00 PM', '2025/01/01 02:00:00'],
  ['3/10/2024 2:30:0 AM', '2024/03/10 08:00:00'],
  ['3/9/2024 11:0:0 PM', '2024/03/10 04:30:00'],
  ['2/30/2024 1:0:0 PM', ' '],
  ['', ' '],
])('%j in UTC is kept as %j', (sent, kept) => {
  expect(convertToIST(sent)).toBe(kept)
})

// The evening is 16:00:45 in UTC, five hours ahead of New York in March. In July the difference is
// four hours, so 02:30 UTC falls on the evening before.
test("the device's own time follows its zone and its summer time", () => {
  expect(formatDeviceDate(evening, DATE_TIME_FRMT_SQLITE)).toBe('2024/03/05 11:00:45')
  expect(formatDeviceDate(inIndia('2024-07-05T08:00'), DATE_TIME_FRMT_SQLITE)).toBe('2024/07/04 22:30:00')
})

test('reads the times of the pickers in lower case too', () => {
  expect(customFormatDate('5/3/2024 09:07 pm', 'd/M/yyyy hh:mm a', 'yyyy-M-dd HH:mm')).toBe('2024-3-05 21:07')
})

// "#hhh#" stands for the 24-hour clock without padding, hence 0 just after midnight, where "#h#"
// gives 12.
test('fills a text with the parts of a date', () => {
  const justPastMidnight = inIndia('2024-09-01T00:05:00')
  expect(customFormat(justPastMidnight, '#hh#:#mm# #AMPM#')).toBe('12:05 AM')
  expect(customFormat(justPastMidnight, '#DDDD#, #D##th# #MMMM# (#MMM#) #YYYY# #h#.#m# #ampm#, #hhh#')).toBe(
    'Sunday, 1st September (Sep) 2024 12.5 am, 0',
  )
})

test.each([
  [1, 'st'],
  [2, 'nd'],
  [3, 'rd'],
  [11, 'th'],
  [12, 'th'],
  [13, 'th'],
  [21, 'st'],
  [22, 'nd'],
  [23, 'rd'],
  [30, 'th'],
])('day %i ends in "%s"', (day, suffix) => {
  // Midnight in UTC is 05:30 in India, so the day of the month stays the same.
  expect(customFormat(Date.UTC(2024, 0, day), '#D##th#')).toBe(`${day}${suffix}`)
})

// The date moves only if the flag is set and a start or end is given; otherwise it comes back
// unchanged.
test('schedules count in whole days only where the school wants it', () => {
  expect(timeWithOffset(evening, startDateIndentifyString, true)).toBe(inIndia('2024-03-05T00:00:00'))
  expect(timeWithOffset(evening, endDateIdentifyString, true)).toBe(inIndia('2024-03-05T23:59:59'))
  expect(timeWithOffset(evening, '', true)).toBe(evening)
  expect(timeWithOffset(evening, endDateIdentifyString, false)).toBe(evening)
})

// In New York instant 0 still falls in 1969, which the check for years beginning with 19 covers as
// well.
test('a server time in 1970 is invalid', () => {
  expect(validateServerDate(new Date(0))).toBe(false)
  expect(validateServerDate(new Date(evening))).toBe(true)
})

test.each([
  ['2024/02/28', '2024/02/29'],
  ['2023/02/28', '2023/03/01'],
  ['2024/12/31', '2025/01/01'],
])('the day after %s is %s', (day, next) => {
  expect(addADayToDBDate(day)).toBe(next)
  expect(SubtractDates(day, next)).toBe(1)
})

import { afterEach, expect, test, vi } from 'vitest'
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
  customFormat,
  customFormatDate,
  endDateIdentifyString,
  formatDate,
  formatWebServiceDate,
  parseDate,
  SubtractDates,
  startDateIndentifyString,
  timeWithOffset,
  validateServerDate,
} from './dates'

const evening = new Date(2024, 2, 5, 21, 30, 45)

afterEach(() => {
  vi.useRealTimers()
})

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

test.each([
  ['12/25/2024 12:5:9 AM', DATE_TIME_FRMT_WEBSRVC, new Date(2024, 11, 25, 0, 5, 9)],
  ['12/25/2024 12:5:9 PM', DATE_TIME_FRMT_WEBSRVC, new Date(2024, 11, 25, 12, 5, 9)],
  ['2/29/2024 10:0:0 AM', DATE_TIME_FRMT_WEBSRVC, new Date(2024, 1, 29, 10)],
  ['Tuesday 5 march 2024 21:30:45', 'EE d MMM yyyy HH:mm:ss', evening],
  ['5 MAR 24 21:30:45', 'd MMM yy HH:mm:ss', evening],
  ['05032024 22:30:45', 'ddMMy kk:mm:ss', evening],
  ['1/1/71 0:0:0', 'd/M/yy H:m:s', new Date(1971, 0, 1)],
  ['1/1/70 0:0:0', 'd/M/yy H:m:s', new Date(2070, 0, 1)],
])('reads %s', (text, pattern, date) => {
  expect(parseDate(text, pattern)).toEqual(date)
})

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
  vi.setSystemTime(new Date(2025, 9, 31, 14, 15, 16))
  expect(parseDate('29/02/2024', DATE_FRMT_DISPLAY)).toEqual(new Date(2024, 1, 29, 14, 15, 16))
})

test.each([
  ['12/25/2024 12:5:9 AM', '2024/12/25 00:05:09'],
  ['1/1/0001 12:00:00 AM', '0001/01/01 00:00:00'],
  ['', ' '],
  [' ', ' '],
  [null, ' '],
  ['soon', ' '],
])('the server date %j is kept as %j', (sent, kept) => {
  expect(formatWebServiceDate(sent, DATE_TIME_FRMT_SQLITE)).toBe(kept)
})

test('reads the times of the pickers in small letters too', () => {
  expect(customFormatDate('5/3/2024 09:07 pm', 'd/M/yyyy hh:mm a', 'yyyy-M-dd HH:mm')).toBe('2024-3-05 21:07')
})

test('fills a text with the parts of a date', () => {
  const justPastMidnight = new Date(2024, 8, 1, 0, 5)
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
  expect(customFormat(new Date(2024, 0, day), '#D##th#')).toBe(`${day}${suffix}`)
})

test('schedules count in whole days only where the school wants it', () => {
  expect(timeWithOffset(evening, startDateIndentifyString, true)).toBe(new Date(2024, 2, 5).getTime())
  expect(timeWithOffset(evening, endDateIdentifyString, true)).toBe(new Date(2024, 2, 5, 23, 59, 59).getTime())
  expect(timeWithOffset(evening, '', true)).toBe(evening.getTime())
  expect(timeWithOffset(evening, endDateIdentifyString, false)).toBe(evening.getTime())
})

test('a server time of 1970 is none', () => {
  expect(validateServerDate(new Date(0))).toBe(false)
  expect(validateServerDate(evening)).toBe(true)
})

test.each([
  ['2024/02/28', '2024/02/29'],
  ['2023/02/28', '2023/03/01'],
  ['2024/12/31', '2025/01/01'],
])('the day after %s is %s', (day, next) => {
  expect(addADayToDBDate(day)).toBe(next)
  expect(SubtractDates(day, next)).toBe(1)
})

/*
 * Checks the time conversions as pure functions of text and numbers, so no device or settings need
 * to be started. Hour 12 gets rows in both clock directions, because it stands for 0 at midnight
 * and for itself at noon.
 */
import { expect, test } from 'vitest'
import {
  AddOnlyTime,
  convertHoursMinutesSecondsToDecimalHours,
  convertTo24Hour,
  fomartTimeShow,
  hoursToMillis,
  MinutesToHour,
  MinutesToTime,
  SecondsToMinutes,
  secondsToTime,
  timeDifference,
  timeToMinutes,
  timeToSeconds,
} from './times'

// Seconds are cut, not rounded, so 21:30:45 shows 9:30PM.
test.each([
  ['00:15', '12:15AM'],
  ['09:05:00', '9:05AM'],
  ['12:00:00', '12:00PM'],
  ['21:30:45', '9:30PM'],
  ['', ''],
])('%j is shown as %j', (stored, shown) => {
  expect(fomartTimeShow(stored)).toBe(shown)
})

test.each([
  ['12:30 AM', '00:30:00'],
  ['9:05 AM', '09:05:00'],
  ['12:30 PM', '12:30:00'],
  ['1:30 PM', '13:30:00'],
])('%s is %s on the 24-hour clock', (time, expected) => {
  expect(convertTo24Hour(time)).toBe(expected)
})

test.each(['13:30', '1:30PM', '1:30 pm', ''])('refuses %j as a time of day', time => {
  expect(() => convertTo24Hour(time)).toThrow(`"${time}" is no time of day.`)
})

// Each part loses its fraction before the sum, so 09.75 counts as 9. Hours do not wrap at 24, and
// a missing time adds nothing.
test.each([
  ['0:0:30', '0:0:30', '0:1:0'],
  ['1:59:59', '0:0:1', '2:0:0'],
  ['30:00:00', '00:00:09.75', '30:0:9'],
  ['', '0:0:5', '0:0:5'],
  [null, '0:0:5', '0:0:5'],
])('%j and %j make %s', (first, second, sum) => {
  expect(AddOnlyTime(first, second)).toBe(sum)
})

test('turns durations into texts and back', () => {
  expect(secondsToTime(25 * 3600 + 61)).toBe('25:01:01')
  expect(secondsToTime(-1)).toBe('00:00:00')
  expect(timeToSeconds('25:01:01')).toBe(90061)
  expect(timeDifference('09:05:00', '10:00:10')).toBe('00:55:10')
  expect(MinutesToTime('95')).toBe('01:35:00')
  expect(MinutesToHour(95)).toBe('01:35')
  // 1:30:36 is 5436 seconds, and 5436 / 3600 = 1.51.
  expect(convertHoursMinutesSecondsToDecimalHours('1:30:36')).toBe(1.51)
})

test('converts between units, keeping fractions of a minute', () => {
  expect([hoursToMillis('2'), SecondsToMinutes(90), timeToMinutes('01:01:30')]).toEqual([7_200_000, 1.5, 61.5])
})

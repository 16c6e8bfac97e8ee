/*
 * Checks checkForAddUserCondition against fixed instants, passing each as `now`, so no clock is
 * involved. Most rows differ from the shared lesson in one field and sit one millisecond either
 * side of a limit.
 */
import { expect, test } from 'vitest'
import { CAN_ADD_CANNOT_REMOVE, CAN_ADD_REMOVE, CANNOT_ADD_NOR_REMOVE } from '../../base/codes/scheduleRules'
import { useDeviceTimeZone } from '../../testing/timeZone'
import { checkForAddUserCondition } from './schedules'

// The stored dates carry no zone, while `nine` is 09:00 at +05:30, so the results must not depend
// on the device's zone.
useDeviceTimeZone('America/New_York')

const MINUTE = 60_000
const nine = Date.parse('2026-08-03T09:00+05:30')
const lesson = { start: '2026/08/03 09:00:00', end: '2026/08/03 09:45:00', addUserExpiry: '30' }

// Both limits are inclusive. The expiry gives 09:30, but an end at 09:10 comes first and wins. A
// null end counts as 0, which locks the schedule once it has started.
test.each([
  ['at the start', nine, {}, CAN_ADD_REMOVE],
  ['right after the start', nine + 1, {}, CAN_ADD_CANNOT_REMOVE],
  ['with the last minute', nine + 30 * MINUTE, {}, CAN_ADD_CANNOT_REMOVE],
  ['after the last minute', nine + 30 * MINUTE + 1, {}, CANNOT_ADD_NOR_REMOVE],
  ['at the end of a short schedule', nine + 10 * MINUTE, { end: '2026/08/03 09:10:00' }, CAN_ADD_CANNOT_REMOVE],
  ['after the end of a short schedule', nine + 10 * MINUTE + 1, { end: '2026/08/03 09:10:00' }, CANNOT_ADD_NOR_REMOVE],
  ['before the start, without a readable expiry', nine - 1, { addUserExpiry: 'soon' }, CAN_ADD_REMOVE],
  ['after the start, without a readable expiry', nine + 1, { addUserExpiry: 'soon' }, CANNOT_ADD_NOR_REMOVE],
  ['without a readable start', nine, { start: 'tomorrow' }, CANNOT_ADD_NOR_REMOVE],
  ['without an end', nine + 1, { end: null }, CANNOT_ADD_NOR_REMOVE],
])('%s, only the allowed changes of students are offered', (_, now, change, condition) => {
  expect(checkForAddUserCondition({ ...lesson, ...change }, now)).toBe(condition)
})

/*
 * Checks statusOfLessonPlan at the edges of one period: the start second belongs to it, the end
 * second no longer does, and a missing start or end counts as later than any time.
 */
import { expect, test } from 'vitest'
import { useDeviceTimeZone } from '../../testing/timeZone'
import { statusOfLessonPlan } from './periodStatus'

// 10:20 at +05:30 is 23:50 of the day before in New York, so reckoning in device time would fail
// these cases.
useDeviceTimeZone('America/New_York')

const period = { startDate: '2027/03/05', startTime: '10:20:00', endDate: '2027/03/05', endTime: '11:00:00' }

test.each([
  ['10:19:59', { isMarked: 'True' }, 'yettostart', 'upcoming'],
  ['10:20:00', {}, 'ongoing', 'running'],
  ['10:59:59', { isMarked: 'True' }, 'ongoing', 'marked'],
  ['11:00:00', { isMarked: 'True' }, 'completed', 'marked'],
  ['11:00:00', { isMarked: 'true' }, 'completed', 'unmarked'],
  ['23:59:59', { endTime: null }, 'ongoing', 'running'],
  ['23:59:59', { startDate: null }, 'yettostart', 'upcoming'],
])('at %s school time, a period with %o is %s and %s', (time, change, status, mark) => {
  expect(statusOfLessonPlan({ ...period, ...change }, Date.parse(`2027-03-05T${time}+05:30`))).toEqual({ status, mark })
})

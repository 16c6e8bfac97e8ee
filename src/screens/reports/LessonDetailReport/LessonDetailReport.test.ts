/*
 * Opens the lesson report on a filled table and checks the rows, the legend and the summary that
 * it draws. Both tests share the same students and differ only in `testAction`.
 */
import { beforeEach, expect, test } from 'vitest'
import { expectOpened, open, resetDevice, tap } from '../../../testing/screen'

const texts = (selector: string) => [...document.querySelectorAll(selector)].map(each => each.textContent.replace(/\s+/g, ' ').trim())

/**
 * The last two rows override the lesson or the teacher, so only the first three may be listed.
 * They are stored out of order and in mixed case to test the sorting.
 */
const students = [
  { UserFullName: 'Zoya', SubmittedDate: '2014/04/08 19:59:00', ResultStat: 'READ' },
  { UserFullName: 'kabir', SubmittedDate: '', ResultStat: 'UNREAD' },
  { UserFullName: "D'Souza", ResultStat: 'SKIPPED' },
  { UserFullName: 'Of another lesson', ResultStat: 'READ', LessonId: '2' },
  { UserFullName: 'Of another teacher', ResultStat: 'READ', UserID: '502' },
].map((row, index) => ({ LessonId: '1', UserID: '501', StudentID: String(index), ...row }))

const openAs = (testAction: string) =>
  open('LessonDetailReport', {
    tables: { LessonReportUserDetails: students },
    keys: { UserID: 501, LessonId: 1, testAction, previousPageName: 'ManageTest' },
  })

beforeEach(resetDevice)

test('lists the students by name, and counts an unknown status only in the total', async () => {
  await openAs('report')
  expect(texts('tbody :is(th, td)')).toEqual(["D'Souza", '--', 'SKIPPED', 'kabir', '--', 'UNREAD', 'Zoya', '8-Apr-2014', 'READ'])
  expect(texts('.chart-legend b')).toEqual(['1', '1', '3'])
  // One reader among three students gives 33.33%, so SKIPPED counts in the divisor.
  expect(texts('.student-summary').join()).toContain('33.33%')
  await tap('Back')
  await expectOpened('ManageTest')
})

test('has no summary unless it is opened as a report', async () => {
  await openAs('evaluate')
  expect([texts('tbody tr').length, texts('.student-summary')]).toEqual([3, []])
})

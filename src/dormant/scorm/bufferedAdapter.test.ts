/*
 * Tests the buffering run-time and the local store separately. The run-time gets a plain function
 * in place of the store, which makes its return codes and the order of writes visible. The store
 * runs against the database of the reset device, with a fixed load time, so that the dates in its
 * rows can be predicted.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { sql } from '../../base/sql/sql'
import { selectRecords } from '../../database/access'
import { expectOpened, openedPages, resetDevice, setKeys } from '../../testing/screen'
import { API } from './bufferedAdapter'
import { localCourseStore } from './localCourseStore'

beforeEach(async () => {
  await resetDevice()
  setKeys({ UserID: 501, courseID: 12 })
})

/**
 * The expected rows show the same clock time, so they rely on dates being formatted in this
 * offset.
 */
const loadedAt = Date.parse('2026-03-05T09:00:00+05:30')

test('refuses calls before a valid initialisation, and keeps the last error', () => {
  const api = new API(vi.fn())
  expect([api.LMSSetValue('a', '1'), api.LMSCommit(''), api.LMSGetLastError()]).toEqual(['false', 'false', '301'])
  // The error is still 201 after the successful call, because success does not reset it.
  expect([api.LMSInitialize('x'), api.LMSInitialize(''), api.LMSGetLastError()]).toEqual(['false', 'true', '201'])
  expect([api.LMSCommit('x'), api.LMSSetValue('a', '1'), api.LMSGetValue('a')]).toEqual(['false', 'true', ''])
})

test('writes the last value of each element at every commit and at the finish, and nothing after it', () => {
  const written: string[] = []
  const api = new API((element, value) => written.push(element + value))
  api.LMSInitialize('')
  api.LMSSetValue('a', '1')
  api.LMSSetValue('b', '2')
  api.LMSSetValue('a', '3')
  api.LMSCommit('')
  api.LMSFinish()
  api.LMSSetValue('c', '4')
  api.LMSCommit('')
  // Setting "a" again replaces its value but keeps its place before "b". A commit does not empty
  // the buffer, so the finish writes both once more, and "c" comes too late for either.
  expect(written).toEqual(['a3', 'b2', 'a3', 'b2'])
})

test("adds up the day's session times, also when they are written at once", async () => {
  const commit = localCourseStore({ loadedAt, isBackButtonClicked: () => false })
  // Both calls start before either has written. The second must still find the first one's row:
  // 1:55:40 plus 0:10:30.5 is 2:06:10.5, kept as "2:6:10" without the fraction or padding.
  await Promise.all(['1:55:40', '0:10:30.5'].map(time => commit('cmi.core.session_time', time)))
  expect(await selectRecords(sql`select * from offlineCourseCompletion`)).toMatchObject([
    { UserID: '501', CourseID: '12', ChapterID: 874, ElapsedTime: '2:6:10', BrowsedDate: '2026/03/05' },
  ])
  expect(openedPages()).toEqual([])
})

test('leaves for the dashboard once, after the last element', async () => {
  const commit = localCourseStore({ loadedAt, isBackButtonClicked: () => true })
  // Neither call is awaited, so the first is no longer the last write when it ends, and only the
  // second redirects.
  for (const element of ['cmi.comments', 'cmi.core.exit']) void commit(element, 'x')
  await expectOpened('DashboardNew')
  expect(await selectRecords(sql`select ElementName, InsertedDate from UserProgressData`)).toEqual([
    { ElementName: 'cmi.comments', InsertedDate: '2026/03/05 09:00:00' },
    { ElementName: 'cmi.core.exit', InsertedDate: '2026/03/05 09:00:00' },
  ])
})

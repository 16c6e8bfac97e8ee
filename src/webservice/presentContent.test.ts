import { beforeEach, expect, test, vi } from 'vitest'
import { reportRequest } from '../base/marks/reportRequests'
import { setSchoolFaults } from '../testing/device'
import { finishPendingCalls } from '../testing/pendingCalls'
import { requests, resetDevice } from '../testing/screen'
import { presentContent } from './presentContent'

beforeEach(resetDevice)

test('a service that hangs holds up one save for ten seconds, and the next ones not at all', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await setSchoolFaults([{ fault: 'slow', operation: 'AssignmentReports', milliseconds: 80_000 }])
  const course = { userId: '501', classSectionId: '17901', subjectId: '1701100' }
  const ask = () => presentContent(reportRequest(course, { extent: 'all', kind: 'assignment' }))
  const timesAsked = () => requests('AssignmentReports').length
  const first = ask()
  await expect.poll(timesAsked).toBe(1)
  vi.advanceTimersByTime(10_000)
  expect(await first).toBeUndefined()
  await expect.poll(timesAsked).toBe(2)
  vi.advanceTimersByTime(10_000)
  await finishPendingCalls()
  expect(await ask()).toBeUndefined()
  expect(timesAsked()).toBe(2)
  vi.useRealTimers()
})

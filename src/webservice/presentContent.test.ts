/*
 * Checks how long a save waits for the school's present content, and that a lost answer is
 * requested a second time. `ask` sends one fixed report request, and the tests count the requests
 * that reach the school or look at whether content came back.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { reportRequest } from '../base/marks/reportRequests'
import { setSchoolFaults } from '../testing/device'
import { holdNext } from '../testing/marks'
import { finishPendingCalls } from '../testing/pendingCalls'
import { requests, resetDevice } from '../testing/screen'
import { presentContent } from './presentContent'
import { zippedReplyOptions } from './zip'

beforeEach(resetDevice)

const course = { userId: '501', classSectionId: '17901', subjectId: '1701100' }
const ask = () => presentContent(reportRequest(course, { extent: 'all', kind: 'assignment' }), {}, zippedReplyOptions)

test('a service that hangs holds up one save for ten seconds, and the next ones for two, until it answers', async () => {
  // Just these two timers are faked, so the waits of 10 000 and 2000 ms pass by hand while other
  // timers keep running.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await setSchoolFaults([{ fault: 'slow', operation: 'AssignmentReports', milliseconds: 80_000 }])
  const timesAsked = () => requests('AssignmentReports').length
  const first = ask()
  await expect.poll(timesAsked).toBe(1)
  vi.advanceTimersByTime(10_000)
  expect(await first).toBeUndefined()
  // The first save has given up by now, yet the service is asked a second time without it.
  await expect.poll(timesAsked).toBe(2)
  vi.advanceTimersByTime(10_000)
  await finishPendingCalls()
  const next = ask()
  await expect.poll(timesAsked).toBe(3)
  vi.advanceTimersByTime(2000)
  expect(await next).toBeUndefined()
  await setSchoolFaults([])
  expect(await ask()).toBeDefined()
  const late = holdNext('reply', 'AssignmentReports')
  const last = ask()
  await late.isHeld
  // 9000 ms is longer than the short wait of 2000 and within the full one of 10 000. Content at
  // this point shows that the answer before it brought the full wait back.
  vi.advanceTimersByTime(9000)
  late.release()
  expect(await last).toBeDefined()
  vi.useRealTimers()
})

// With `once` the fault hits a single request, so content can come only from a further attempt.
test.each([
  ['a package that is lost on its way', { fault: 'offline', operation: 'AssignmentReports.zip' }],
  ['a report in whose place an error came', { fault: 'serverError', operation: 'AssignmentReports' }],
] as const)('%s is asked for again', async (_, fault) => {
  await setSchoolFaults([{ ...fault, once: true }])
  expect(await ask()).toBeDefined()
})

/*
 * Uploads three students of one course while the report request hangs, and follows the reader
 * through its two timeouts by advancing a faked clock by 10 seconds twice. Only the timeouts are
 * faked, so `Date.now` does not jump and the stored empty report is still young when the second
 * and third students ask for it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { sql } from '../../base/sql/sql'
import { ExecArrOfQrys } from '../../database/access'
import { fillTables, setSchoolFaults } from '../../testing/device'
import { holdNext, sentMarks, workToMark } from '../../testing/marks'
import { resetDevice } from '../../testing/screen'
import { signInTeacher } from '../../testing/teacher'
import { uploadStudents } from './uploader'

// The update has no condition, so it must follow `fillTables` to reach the rows.
beforeEach(async () => {
  await resetDevice()
  await signInTeacher()
  await fillTables(workToMark)
  await ExecArrOfQrys([
    sql`update AssignmentReportUserDetails set MarksSecured = '15.00', Remarks = 'Neat', MarksWaiting = 1, RemarksWaiting = 0, UploadedStatus = '0'`,
  ])
})

test('a report service that hangs holds up the first student for two timeouts, and the others not at all', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await setSchoolFaults([{ fault: 'slow', operation: 'AssignmentReports', milliseconds: 80_000 }])
  const first = holdNext('request', 'AssignmentReports')
  const outcomes = uploadStudents(['820202', '820204', '820207'])
  await first.isHeld
  const second = holdNext('request', 'AssignmentReports')
  vi.advanceTimersByTime(10_000)
  await second.isHeld
  expect(sentMarks()).toEqual([])
  vi.advanceTimersByTime(10_000)
  expect(await outcomes).toEqual({ 820202: 'accepted', 820204: 'accepted', 820207: 'accepted' })
  vi.useRealTimers()
})

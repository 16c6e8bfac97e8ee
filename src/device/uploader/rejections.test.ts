/*
 * Runs rejections and uploads against a simulated school whose requests, replies and reports can
 * be lost or held. The tests check that work is sent back no more than once per attempt, and that
 * marks waiting for rejected work do not reach the school. What the school holds, which marks were
 * sent and which toasts appeared serve as evidence. Every test starts from a reset device with a
 * signed-in teacher and the same tables.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { NOT_UPLOADED } from '../../base/codes/submissionStates'
import { ALREADY_MARKED, marksWithdrawn, rejectionRequest } from '../../base/marks/rejection'
import { sql } from '../../base/sql/sql'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../base/text/messages'
import { ExecArrOfQrys } from '../../database/access'
import { changeAtSchool, fillTables, heldAtSchool, setSchoolFaults, toasts } from '../../testing/device'
import { holdNext, loseNext, sentMarks, workToMark } from '../../testing/marks'
import { resetDevice } from '../../testing/screen'
import { signInTeacher } from '../../testing/teacher'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { rejectWork } from './rejections'
import { uploadStudents } from './uploader'

const [ARJUN, ZOYA] = ['820204', '820207']
const course = { userId: '501', classSectionId: '17901', subjectId: '1701100' }

beforeEach(async () => {
  await resetDevice()
  await signInTeacher()
  // The outcome of a rejection is stored with the help of a join on ReviewCopyState, which finds
  // work that the teacher has not seen. Without this row for Zoya, that join would come out empty.
  await fillTables({ ...workToMark, ReviewCopyState: [{ ScheduleUserID: ZOYA, RequestedAt: '2020/01/01 00:00:00' }] })
})

// Runs after a failed test too, so that faked timers do not leak into the next one.
afterEach(() => void vi.useRealTimers())

const rejection = () => ({ ...course, scheduleUserId: ZOYA, newEnd: Date.now() + 86_400_000, remarks: '' })
const rejectZoya = () => rejectWork(rejection())

/**
 * Has no where clause, so the marks of every student in the table wait, Arjun's as well as Zoya's.
 */
const letMarksWait = () =>
  ExecArrOfQrys([
    sql`update AssignmentReportUserDetails set MarksSecured = '7.00', Remarks = 'Good', MarksWaiting = 1, RemarksWaiting = 1, UploadedStatus = ${NOT_UPLOADED}`,
  ])

/** Whether the school has sent back what Zoya handed in last but one, and last. */
async function rejections() {
  const held = await heldAtSchool()
  return [1, 2].map(attempt => `${ZOYA}.attempts.${attempt}.rejection.newEnd` in held)
}

/** Sends Zoya's work back, while neither the answer nor a report arrives. */
async function loseAnswer(): Promise<void> {
  // The report has to fail as well. Otherwise the rejection would learn its outcome from it and
  // remove the note in RejectionEnd, which the tests using this helper need.
  await setSchoolFaults([{ fault: 'offline', operation: 'AssignmentReports' }])
  loseNext('reply', '<Rejections>')
  await expect(rejectZoya()).rejects.toThrow(ERROR_NETWORK_NOT_AVAILABLE)
  await setSchoolFaults([])
}

// The request fails at once and the report shows no rejection, so rejectWork repeats the request
// itself and resolves. Storing the rejection withdraws the waiting marks before the upload starts.
test('a rejection whose request got lost is sent again before the marks go out', async () => {
  await letMarksWait()
  loseNext('request', '<Rejections>')
  await rejectZoya()
  await uploadStudents([ZOYA])
  expect(await rejections()).toEqual([true, false])
  expect(sentMarks()).toEqual([])
})

test('a rejection whose request hangs is not sent again, and the marks go out', async () => {
  await letMarksWait()
  // Only these two functions are faked, so dates and promises go on as usual.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const request = holdNext('request', '<Rejections>')
  // The expectation is attached before the timers move, so the rejection has a handler by the time
  // it comes.
  const rejecting = expect(rejectZoya()).rejects.toThrow(ERROR_NETWORK_NOT_AVAILABLE)
  await request.isHeld
  // Well past the 10,000 ms within which a request must have failed to be repeated.
  vi.advanceTimersByTime(60_000)
  request.release()
  await rejecting
  vi.useRealTimers()
  await uploadStudents([ZOYA])
  expect(sentMarks()).toEqual([`${ZOYA} 7.00`])
})

// The second call cannot get a report and must fail rather than send blindly. The third gets one,
// learns that the first attempt was sent back, and returns without a request, so attempt 2 stays
// untouched.
test('a second rejection sends back only the work of the first, whose answer got lost', async () => {
  await loseAnswer()
  await changeAtSchool('handIn', { scheduleUserId: ZOYA })
  await setSchoolFaults([{ fault: 'offline', operation: 'AssignmentReports' }])
  await expect(rejectZoya()).rejects.toThrow(ERROR_NETWORK_NOT_AVAILABLE)
  await setSchoolFaults([])
  await rejectZoya()
  expect(await rejections()).toEqual([true, false])
})

test('work that a colleague has marked meanwhile is not sent back, and the teacher learns why', async () => {
  await changeAtSchool('marks', { scheduleUserId: ZOYA, marks: 5 })
  await expect(rejectZoya()).rejects.toThrow(ALREADY_MARKED)
})

// Both uploads start while the rejection is still noted. The one whose turn comes second finds the
// note gone, and must still answer "refused" rather than "accepted".
test('marks that another upload has withdrawn are neither sent nor taken for accepted', async () => {
  await loseAnswer()
  await letMarksWait()
  expect(await Promise.all([uploadStudents([ZOYA]), uploadStudents([ZOYA])])).toEqual([{ [ZOYA]: 'refused' }, { [ZOYA]: 'refused' }])
  expect((await heldAtSchool())[`${ZOYA}.remarks`]).not.toBe('Good')
})

test('marks that wait for work which a colleague has sent back are withdrawn', async () => {
  await letMarksWait()
  await ExecArrOfQrys([sql`update AssignmentReportUserDetails set RemarksWaiting = 0`])
  // Sent past rejectWork, as from a colleague's device, so no RejectionEnd is noted here.
  await sendGeneralWebServiceRequest(rejectionRequest(rejection()))
  expect(await uploadStudents([ZOYA])).toEqual({ [ZOYA]: 'refused' })
  expect([sentMarks(), toasts()]).toEqual([[], [marksWithdrawn('Zoya Ansari')]])
})

// Unlike in the test before, RemarksWaiting stays 1 here, and the upload counts as accepted.
test('marks that the school has taken after a colleague sent the work back are not called withdrawn', async () => {
  await letMarksWait()
  await sendGeneralWebServiceRequest(rejectionRequest(rejection()))
  expect(await uploadStudents([ZOYA])).toEqual({ [ZOYA]: 'accepted' })
})

test('marks wait for a rejection under way, also once the page is gone', async () => {
  await letMarksWait()
  const request = holdNext('request', '<Rejections>')
  const rejecting = rejectZoya()
  await request.isHeld
  const uploading = uploadStudents([ZOYA])
  // Turns are kept by student, so Arjun's upload finishes while Zoya's is still queued behind her
  // held rejection.
  await uploadStudents([ARJUN])
  request.release()
  await Promise.all([rejecting, uploading])
  expect(sentMarks()).toEqual([`${ARJUN} 7.00`])
})

test('a report that hangs keeps the teacher waiting for ten seconds only', async () => {
  await setSchoolFaults([{ fault: 'answerLost', operation: 'Rejections' }])
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const report = holdNext('request', 'AssignmentReports')
  const rejecting = expect(rejectZoya()).rejects.toThrow(ERROR_NETWORK_NOT_AVAILABLE)
  await report.isHeld
  // Exactly the time limit for a report. The held one is never released, so the rejection has to
  // fail without it.
  vi.advanceTimersByTime(10_000)
  await rejecting
})

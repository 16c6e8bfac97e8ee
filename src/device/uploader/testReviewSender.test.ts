/*
 * Runs the two senders of a test through `uploadStudents`, for one student with a waiting essay
 * mark and waiting remarks. Each case changes a flag, sets a fault or holds a reply, then compares
 * what the school and the device have stored. School totals are checked against `totalBefore`,
 * read before anything is sent.
 */
import { beforeEach, expect, test } from 'vitest'
import { userResponsesRequest } from '../../base/marks/userResponses'
import { type Sql, sql } from '../../base/sql/sql'
import { fillTables, setSchoolFaults } from '../../testing/device'
import { holdNext } from '../../testing/marks'
import { prepareReview, resultAtSchool, resultOnDevice } from '../../testing/reviews'
import { resetDevice } from '../../testing/screen'
import { transaction } from '../database/client'
import { submit } from './submit'
import { uploadStudents } from './uploader'

const ZOYA = '810807'
const ESSAY = 170201701013
const setRow = (values: Sql) => sql`update TestReportUserDetails set ${values} where ScheduleUserID = ${ZOYA}`
/**
 * `IsEvaluated = 1` makes the answer wait again, even after the sender has set it to 2.
 */
const giveMark = (marks: string) => sql`update AssessmentTrackSubmitted set Marks = ${marks}, IsEvaluated = 1 where QuestionID = ${ESSAY}`
const upload = async () => (await uploadStudents([ZOYA]))[ZOYA]

let totalBefore: number

beforeEach(async () => {
  await resetDevice()
  await prepareReview()
  totalBefore = (await resultAtSchool(ZOYA)).total
  const row = { ScheduleUserID: Number(ZOYA), mode: 'online' }
  const automatic = { ...row, QuestionID: 1, Marks: '0.1' }
  const marked = { ...row, QuestionID: ESSAY, Marks: '4.1', IsEvaluated: 1 }
  // The automatic answer is stored twice but counts once: 0.1 + 4.1 gives the 4.2 expected below,
  // not 4.3.
  await fillTables({ AssessmentTrackSubmitted: [automatic, automatic, marked] })
  await transaction([setRow(sql`UploadedStatus = '0', RemarksWaiting = 1, Remarks = 'Good'`)])
})

test('remarks that do not wait are not sent', async () => {
  await transaction([setRow(sql`RemarksWaiting = 0`)])
  expect(await upload()).toBe('accepted')
  expect(await resultAtSchool(ZOYA)).toEqual({ total: Number((totalBefore + 4.1).toFixed(2)), remarks: '' })
  expect(await resultOnDevice(ZOYA)).toMatchObject({ MarksSecured: '4.2', UploadedStatus: '1' })
})

test('accepted remarks do not clear the flag of a refused mark', async () => {
  await setSchoolFaults([{ fault: 'marksRefused', scheduleUserId: ZOYA, questionId: String(ESSAY) }])
  expect(await upload()).toBe('refused')
  // The remarks clear their own flag, but `clearFlag` still finds the refused mark and leaves
  // `UploadedStatus` alone.
  expect(await resultOnDevice(ZOYA)).toMatchObject({ MarksSecured: totalBefore.toFixed(2), UploadedStatus: '0', RemarksWaiting: 0 })
})

test('an accepted mark is not sent again over a newer one from elsewhere', async () => {
  await setSchoolFaults([{ fault: 'offline', operation: 'EditReMarkss', once: true }])
  expect(await upload()).toBe('waiting')
  // Puts a 2 at the school after it has accepted 4.1. The second upload then sends the remarks
  // alone, or the total would rise by 4.1 again.
  await submit(userResponsesRequest(ZOYA, [{ questionId: String(ESSAY), marks: '2' }]), 1)
  expect(await upload()).toBe('accepted')
  expect(await resultAtSchool(ZOYA)).toEqual({ total: totalBefore + 2, remarks: 'Good' })
})

test.each([
  ['a mark', 'UserResponses', giveMark('1'), 1, 'Good'],
  ['a mark', 'EditReMarkss', giveMark('1'), 1, 'Good'],
  ['the remarks', 'EditReMarkss', setRow(sql`Remarks = 'Better'`), 4.1, 'Better'],
])('a student goes on waiting when %s changed during %s', async (_, request, change, marks, remarks) => {
  const { isHeld, release } = holdNext('reply', request)
  const outcome = upload()
  await isHeld
  // The change lands between sending and storing, so the sender's conditions on the sent values,
  // or on what still waits, keep the flag.
  await transaction([change])
  release()
  expect(await outcome).toBe('waiting')
  expect(await upload()).toBe('accepted')
  expect(await resultAtSchool(ZOYA)).toEqual({ total: Number((totalBefore + marks).toFixed(2)), remarks })
})

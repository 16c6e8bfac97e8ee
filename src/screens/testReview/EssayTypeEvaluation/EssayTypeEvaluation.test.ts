/*
 * Runs the essay marking page in a browser and compares what the school holds, what the device
 * holds and what the screen shows. Each test starts from a reset device with a prepared review.
 * Tests on totals read the school's figure first and check how far it moved, which relies on the
 * marked questions counting as 0 at the start.
 */
import { beforeEach, expect, test } from 'vitest'
import { sql } from '../../../base/sql/sql'
import { ExecArrOfQrys, selectRecords } from '../../../database/access'
import { uploadInBackground } from '../../../device/uploader/uploader'
import { fillTables, setSchoolFaults, toasts } from '../../../testing/device'
import { prepareReview, resultAtSchool, resultOnDevice } from '../../../testing/reviews'
import { answerLeaveQuestion, expectOpened, field, open, openedPages, pageReady, resetDevice, tap } from '../../../testing/screen'

/**
 * Used as the `ScheduleUserID`, so it stands for the attempt; the student's own id is in `keys`.
 */
const ZOYA = '810807'
const keys = { StudentID: 1790107, StudentName: 'Zoya Ansari' }

beforeEach(async () => {
  await resetDevice()
  await prepareReview()
})

const box = (number: number) => field(`Marks for question ${number}`)

/**
 * Plays the focus events that the box relies on: the click empties it, and the blur has the entry
 * checked and accepted. Without a text the box is left empty.
 */
async function enter(number: number, text?: string): Promise<void> {
  await box(number).click()
  if (text) await box(number).fill(text)
  box(number).element().blur()
}

test('shows an answer with its formulas', async () => {
  await open('EssayTypeEvaluation', { keys })
  const answer = document.querySelector('.answer')
  expect(answer?.textContent).toContain("Since a<b and c>0, ac<bc and f''(x)<0.")
  expect(answer?.querySelectorAll('mfrac')).toHaveLength(3)
})

test('an empty or refused entry brings back the last accepted marks', async () => {
  await open('EssayTypeEvaluation', { keys })
  // Nothing has changed yet, so this causes the first of the toasts below.
  await tap('Save')
  // The order matters: '1.456' is accepted as 1.46, which the other three entries must then bring
  // back. The empty one does so without a toast.
  for (const text of ['1.456', undefined, '12', 'abc']) {
    await enter(1, text)
    await expect.element(box(1)).toHaveValue('1.46')
  }
  expect(document.getElementById('obtainedMarksValue')?.textContent).toBe('1.46')
  expect(toasts()).toEqual([
    'Please edit marks before saving',
    'Cannot enter more than maximum marks',
    'Numbers with two decimal places are allowed',
  ])
})

test('stays after a refused mark, and stores only what the school has accepted', async () => {
  const { total } = await resultAtSchool(ZOYA)
  await open('EssayTypeEvaluation', { keys })
  await enter(1, '2')
  // Not blurred, unlike the first box, so this entry is still unchecked when "Save" is tapped.
  await box(2).fill('3')
  // The id of a box is `marks` and the question id, so removing the prefix gives the id that the
  // fault needs.
  await setSchoolFaults([{ fault: 'marksRefused', scheduleUserId: ZOYA, questionId: box(2).element().id.replace('marks', '') }])
  await tap('Save')
  await pageReady()
  expect(toasts()).toEqual(['few marks is not saved properly. Please try after some time'])
  expect(openedPages()).toEqual([])
  expect(await resultOnDevice(ZOYA)).toMatchObject({ MarksSecured: (total + 2).toFixed(2) })

  await setSchoolFaults([])
  await tap('Save')
  await expectOpened('TestDetailReport')
  // The second save must add only the mark of 3 that was refused before: 2 + 3 makes 5. Counting
  // the accepted 2 again would make 7.
  expect(await resultOnDevice(ZOYA)).toMatchObject({ MarksSecured: (total + 5).toFixed(2) })
  expect((await resultAtSchool(ZOYA)).total).toBe(total + 5)
})

test('an accepted mark replaces an older one that waits on the device', async () => {
  const { total } = await resultAtSchool(ZOYA)
  await open('EssayTypeEvaluation', { keys })
  const QuestionID = Number(box(1).element().id.replace('marks', ''))
  await fillTables({ AssessmentTrackSubmitted: [{ ScheduleUserID: Number(ZOYA), QuestionID, Marks: '0.5', IsEvaluated: 1 }] })
  // Makes the attempt wait for its upload, so that the background upload below has something to
  // send. Had the old 0.5 stayed in the stored answer, it would now replace the 2 at the school.
  await ExecArrOfQrys([sql`update TestReportUserDetails set UploadedStatus = '0' where ScheduleUserID = ${ZOYA}`])
  await enter(1, '2')
  await tap('Save')
  await expectOpened('TestDetailReport')
  await uploadInBackground()
  expect(await selectRecords(sql`select Marks from AssessmentTrackSubmitted`)).toEqual([{ Marks: '2' }])
  expect((await resultAtSchool(ZOYA)).total).toBe(total + 2)
  expect(await resultOnDevice(ZOYA)).toMatchObject({ UploadedStatus: '1' })
})

test('leaves when the answers cannot be fetched', async () => {
  await setSchoolFaults([{ fault: 'offline' }])
  await open('EssayTypeEvaluation', { keys })
  await expectOpened('TestDetailReport')
  expect(toasts()).toEqual(['Network is not available please try again later'])
})

test('discarded marks do not reach the school', async () => {
  const before = await resultAtSchool(ZOYA)
  await open('EssayTypeEvaluation', { keys })
  await enter(1, '2')
  await tap('Back')
  await answerLeaveQuestion('Discard')
  await expectOpened('TestDetailReport')
  // Discarding must also put the box back, not just keep the mark from being sent.
  await expect.element(box(1)).not.toHaveValue('2')
  expect(await resultAtSchool(ZOYA)).toEqual(before)
})

/*
 * Follows a teacher's mark from the tables through the upload and back into the question report.
 * One essay gets a mark, the upload runs, and the essays are then sorted by the same functions
 * that the report uses, so the check covers what a teacher would see.
 */
import { expect, test } from 'vitest'
import { isMarkedByTeacher } from '../../../base/codes/questionTypes'
import { sql } from '../../../base/sql/sql'
import { ExecArrOfQrys } from '../../../database/access'
import { uploadInBackground } from '../../../device/uploader/uploader'
import { prepareReview, resultOnDevice } from '../../../testing/reviews'
import { resetDevice } from '../../../testing/screen'
import { TestDownloadClicked } from '../../testReview/reviewDownload'
import { classifyStudents } from './classification'
import { readAnsweredQuestions } from './quizResults'

/**
 * A `ScheduleUserID`, which belongs to one student in one schedule.
 */
const ZOYA = '810807'

/** The ids of the essays that stand under this label with Zoya's name. */
async function essaysOfZoya(verdict: 'wrong' | 'unmarked'): Promise<number[]> {
  const questions = await readAnsweredQuestions('8108')
  const essays = questions.filter(({ question }) => isMarkedByTeacher(question.type))
  return essays
    .filter(({ question, students }) => classifyStudents(question, students).names[verdict].includes('Zoya Ansari'))
    .map(({ question }) => question.id)
}

test('essays stay unmarked when the school answers the marks for another one with a result', async () => {
  await resetDevice()
  await prepareReview()
  await TestDownloadClicked('8108')
  // The first unmarked essay gets the mark. If there were none, `marked` would be 0 and the last
  // check would fail.
  const [marked = 0, ...others] = await essaysOfZoya('unmarked')
  await ExecArrOfQrys([
    sql`update AssessmentTrackSubmitted set Marks = '0', IsEvaluated = 1 where ScheduleUserID = ${ZOYA} and QuestionID = ${marked}`,
    sql`update TestReportUserDetails set UploadedStatus = '0' where ScheduleUserID = ${ZOYA}`,
  ])
  await uploadInBackground()
  // Shows that a result has arrived; the last check alone could pass on the marks written above.
  expect((await resultOnDevice(ZOYA))?.ResultStat).not.toBe('NA')
  // With essays a, b and c unmarked at first, this expects [[a], [b, c]].
  expect([await essaysOfZoya('wrong'), await essaysOfZoya('unmarked')]).toEqual([[marked], others])
})

/*
 * Takes one downloaded preview test through answering, submission on the device, upload and exit,
 * and checks the rows, toasts, dialogs and requests that this leaves behind. Before each test the
 * device is reset and the test downloaded again. Tests that need answers get them from
 * `answeredAttempt`, which records them through a real player. Work that ends in a result dialog
 * goes through `resultOf`, which closes it. The upload tests submit on the device first and upload
 * afterwards.
 */
import { beforeEach, expect, onTestFinished, test } from 'vitest'
import { sql } from '../../../../base/sql/sql'
import { store } from '../../../../base/store/store'
import { selectRecords } from '../../../../database/access'
import { loadTest } from '../../../../screens/testPlayer/PreviewTest/PreviewTest.data'
import { deletePreviewRows, downloadPreview } from '../../../../screens/testPlayer/PreviewTest/previewPackage'
import { TestPlayer } from '../../../../screens/testPlayer/PreviewTest/TestPlayer'
import { fillTables, setSchoolFaults, toasts } from '../../../../testing/device'
import { expectOpened, requests, resetDevice, setKeys, setSettings, spies, tap } from '../../../../testing/screen'
import { rowsOf } from '../../../../testing/storedRows'
import { waitUntil } from '../../../../testing/waits'
import { selectTestToSubmit } from './attemptUpload'
import { type Attempt, navigateToDashboard, navigateToTestreview, startAttempt, submitTest } from './testAttempt'

/** Has all thirteen types. */
const ID = '170201701'
/**
 * Holds for numbers of one digit only: nine digits of `ID`, "00" and that digit fill the last
 * group of twelve.
 */
const guid = (number: number) => `00000000-0000-4000-8000-${ID}00${number}`

beforeEach(async () => {
  await resetDevice()
  setKeys({ UserID: 501, previousPageName: 'LeaderboardQuiz' })
  const test = { TestID: Number(ID), ScheduledUserId: Number(ID), ViewType: '' }
  await fillTables({ Tests_metadata: [test], CommonNotifications: [{ ScUId: Number(ID) }] })
  await downloadPreview(ID)
})

/** Answers the first, the second and the fourth question, for 1, 0.5 and 1 marks. */
async function answeredAttempt(): Promise<Attempt> {
  const test = await loadTest(ID)
  // Skipping is switched on because the answers leave out the third question.
  const player = new TestPlayer({ ...test, settings: { ...test.settings, allowsSkipping: true } }, () => {})
  const choices = await rowsOf('QuestionChoices')
  // Takes row positions in QuestionChoices, counted from 0 over all questions. It answers the
  // player's current question, so navigation has to come first.
  const tick = (...rows: number[]) => {
    const ticked = rows.map(row => ({ choiceId: Number(choices[row]?.Id), choiceIdent: '', responseText: null, marks: '' }))
    player.changeAnswer(player.question?.recorded(ticked) ?? new Map())
  }
  tick(1)
  player.navigateToQuestion(1)
  tick(4, 7)
  player.navigateToQuestion(3)
  // The entries of the array give the keys "0" and "1", one for each blank. The first text holds
  // markup characters and a CDATA end, so the upload test can check the escaping.
  player.changeAnswer(new Map(Object.entries(['<हरा> & ]]>', 'light'])))
  // 125 seconds are stored as 00:02:05 and uploaded as 2 minutes. As 125 is below 600, time is
  // left, and a submission without answers would be refused.
  return { test, clock: { currentTime: 125, TestEndTime: 600 } }
}

/** Closes the result that the work ends with, and returns its lines. */
async function resultOf(work?: Promise<void>): Promise<string[]> {
  // The dialog is closed before the work is awaited, since the work ends with it. Without an
  // argument the await passes at once, which suits a submission that the countdown started and
  // whose promise nobody holds.
  const report = await waitUntil(() => document.getElementById('testReport'))
  await tap('OK')
  await work
  return report.textContent.split('\n')
}

test('a submission sums up the attempt, moves its answers, shows the result and leaves', async () => {
  // `submitOnDevice` sets this status only when there is no network, so the test sets it
  // beforehand.
  setKeys({ TestStatus: 'Submitted' })
  expect(await resultOf(submitTest(await answeredAttempt()))).toEqual([
    `CourseID: ${ID}`,
    'TotalMarks: 12.5',
    'SecuredMarks: 2.5',
    'TotalQuestions: 13',
    'AttemptedQuestions: 3',
    expect.stringMatching(/^SubmittedDate: \d{4}\/\d\d\/\d\d [\d:]{8}$/),
  ])
  await expectOpened('LeaderboardQuiz')
  // Read after the submission, which stores the id of the new summary under this key. The moved
  // answers must all refer to it.
  const copy = { AssessmentReportID: Number(store.get('testReportID')) }
  expect(await rowsOf('AssessmentTrackSubmitted')).toMatchObject([{ ...copy, ResponseText: null }, copy, copy, copy])
  expect(await rowsOf('AssessmentTrack')).toEqual([])
  expect(await rowsOf('Tests_metadata')).toMatchObject([{ is_submitted: 1, SpentTime: '00:02:05' }])
  expect(await rowsOf('CommonNotifications')).toMatchObject([{ is_submitted: 1 }])
})

test('a copy that fails loses no answer', async () => {
  const attempt = await answeredAttempt()
  // The trigger makes the copying of the answers fail in the middle of the submission. Afterwards
  // the four answer rows must still be in place, and no summary may remain.
  await selectRecords(sql`create temp trigger full before insert on AssessmentTrackSubmitted begin select raise(abort, 'full'); end`)
  // Runs even if an expectation fails, so the trigger can't break the submissions of later tests.
  onTestFinished(async () => void (await selectRecords(sql`drop trigger full`)))
  await expect(submitTest(attempt)).rejects.toThrow()
  expect([(await rowsOf('AssessmentTrack')).length, await rowsOf('AssessmentReport')]).toEqual([4, []])
})

test('nothing is submitted without a confirmation, or without an answer while time is left', async () => {
  const attempt = { test: await loadTest(ID), clock: { currentTime: 5, TestEndTime: 60 } }
  // The reply 1 declines, once. The second call gets the default reply, which agrees, and so
  // reaches the check for answers: there are none, and 5 of 60 seconds are used.
  spies.confirm.mockResolvedValueOnce(1)
  await submitTest(attempt)
  await expect(submitTest(attempt)).rejects.toThrow('Please attend atleast one question to submit')
  expect(await rowsOf('AssessmentReport')).toEqual([])
})

test('the end of the time submits without asking, even without an answer', async () => {
  // The time spent already reaches the duration, so the countdown ends without a tick. The update
  // must precede `loadTest`, which supplies the timing.
  await selectRecords(sql`update Tests_metadata set EnforceTimingTestlevel = '1', Duration = '1', SpentTime = '00:01:00'`)
  startAttempt(await loadTest(ID), () => {})
  expect(await resultOf()).toContain('AttemptedQuestions: 0')
  expect(toasts()).toContain('Test End Time Reached')
  expect(spies.confirm).not.toHaveBeenCalled()
  await expectOpened('LeaderboardQuiz')
})

test('the upload sends the latest attempt in the form that the school accepts', async () => {
  // Without the theme, a visit deletes the summaries, so the second one gets the id of the first.
  setSettings({ isZORVThemeRequired: false })
  // Both attempts give the same answers, so an upload that mixed them would show answers twice.
  await resultOf(submitTest(await answeredAttempt()))
  await deletePreviewRows()
  await downloadPreview(ID)
  const attempt = await answeredAttempt()
  await resultOf(submitTest(attempt))
  // Adds a second row with the same ScheduledUserId; the last expectation wants the upload mark on
  // just one of the two.
  await fillTables({ Tests_metadata: [{ ScheduledUserId: Number(ID), ViewType: 'Preview' }] })
  await resultOf(selectTestToSubmit(attempt))

  const [envelope = ''] = requests('UploadTestXML')
  expect(envelope).toContain(
    `<tem:UploadTestXML> <tem:ScheduleUserID>${ID}</tem:ScheduleUserID> <tem:timespent>2</tem:timespent><tem:XMLPath>`,
  )
  // Choices are sent by their position within the question: row 1 becomes 2, and rows 4 and 7
  // become 1 and 4 of the second question. The skipped third question is absent, and blanks get
  // the suffixes _1 and _2.
  expect(envelope.match(/QuestionNo="\d+"|<R .*?<\/R>/g)).toEqual([
    'QuestionNo="1"',
    `<R cid="${guid(1)}">2</R>`,
    'QuestionNo="2"',
    `<R cid="${guid(2)}">1</R>`,
    `<R cid="${guid(2)}">4</R>`,
    'QuestionNo="4"',
    `<R cid="${guid(4)}_1">&lt;हरा&gt; &amp; ]]&gt;</R>`,
    `<R cid="${guid(4)}_2">light</R>`,
  ])
  expect(toasts()).toContain('Test Submitted Successfully')
  expect(await rowsOf('Tests_metadata')).toMatchObject([{ is_submittedToWeb: null }, { is_submittedToWeb: '1' }])
})

test('an upload that is refused or lost says so and marks nothing', async () => {
  const attempt = await answeredAttempt()
  await resultOf(submitTest(attempt))
  // An unknown question id makes the school refuse the upload. That call settles without a tap on
  // OK, whereas the offline one rejects.
  await selectRecords(sql`update Questions set QuestionGUID = 'unknown'`)
  await selectTestToSubmit(attempt)
  await expect.poll(toasts).toEqual(['Test Not Submitted'])
  await setSchoolFaults([{ fault: 'offline' }])
  await expect(selectTestToSubmit(attempt)).rejects.toThrow('No network connection')
  expect(await rowsOf('Tests_metadata')).toMatchObject([{ is_submittedToWeb: null }])
})

test('the dashboard exit stores the time and closes the app on Android', async () => {
  await navigateToDashboard(await answeredAttempt())
  expect(spies.exit).toHaveBeenCalledOnce()
  expect(await rowsOf('Tests_metadata')).toMatchObject([{ SpentTime: '00:02:05' }])
})

test('on iOS the review prompt leaves only after "Yes"', async () => {
  const attempt = await answeredAttempt()
  setSettings({ platform: 'ios' })
  // Only the first prompt is declined; the second gets the default reply and leaves.
  spies.confirm.mockResolvedValueOnce(1)
  await navigateToTestreview(attempt)
  await navigateToTestreview(attempt)
  expect(spies.confirm).toHaveBeenCalledWith(['Do you want to submit the test?', 'Confirm', ['No', 'Yes']])
  await expectOpened('LeaderboardQuiz')
})

/*
 * Checks that a test's answers can be downloaded repeatedly without doubling rows or losing what
 * the device already holds. The download tests run against a prepared device and a school that can
 * be given faults, and compare the database before and after. The last table needs neither: it
 * feeds single `answer` elements to `answerColumns`.
 */
import { beforeEach, expect, test } from 'vitest'
import { ShownFailure } from '../../base/failure'
import { sql } from '../../base/sql/sql'
import { readXml } from '../../base/wire/xml'
import { ExecArrOfQrys, selectRecords } from '../../database/access'
import { setSchoolFaults, toasts } from '../../testing/device'
import { prepareReview } from '../../testing/reviews'
import { resetDevice } from '../../testing/screen'
import { answerColumns } from './answerReader'
import { TestDownloadClicked } from './reviewDownload'
import { fetchReviewPackage } from './reviewPackage'
import { isAttemptDownloaded } from './reviewRows'

beforeEach(async () => {
  await resetDevice()
  await prepareReview()
})

const counts = async () =>
  (
    await selectRecords(sql`
      select (select count(*) from Questions) as questions, (select count(*) from QuestionsReview) as reviewQuestions,
        (select count(*) from QuestionChoices) as choices, count(*) as answers, count(distinct ScheduleUserID) as students
      from AssessmentTrackSubmitted`)
  )[0]

test('stores every student once, and keeps the rows when a later download fails', async () => {
  expect(await TestDownloadClicked('8108')).toBe(true)
  const first = await counts()
  expect(first).toMatchObject({ students: 4, reviewQuestions: first?.questions })
  await TestDownloadClicked('8108')
  expect(await counts()).toEqual(first)

  // The download takes its asset IDs from this table, so changing them makes the next request fail
  // while the stored answers stay untouched.
  await ExecArrOfQrys([sql`update TestReportUserDetails set AssetId = 1`])
  await expect(TestDownloadClicked('8108')).rejects.toThrow(ShownFailure)
  await setSchoolFaults([{ fault: 'offline' }])
  await expect(TestDownloadClicked('8108')).rejects.toThrow(ShownFailure)
  // The school is still offline here, yet this returns false: with no submitted attempts, the
  // download ends before any request.
  expect(await TestDownloadClicked('8109')).toBe(false)
  expect(toasts()).toEqual([
    'Server error, please try again later.',
    'No network connection please try again later',
    'No submitted schedules to download',
  ])
  expect(await counts()).toEqual(first)
})

test('a student who waits keeps the marks, gets no second set of answers, and can be opened offline', async () => {
  await fetchReviewPackage('8108', [{ studentId: '1790107', assetId: '170201701', scheduleUserId: '810807' }], 'online')
  // Gives the stored answers marks of their own, so that a second writing of this student's rows
  // would show.
  await ExecArrOfQrys([
    sql`update AssessmentTrackSubmitted set Marks = '0.25', IsEvaluated = 1`,
    sql`update TestReportUserDetails set UploadedStatus = '0' where ScheduleUserID = 810807`,
  ])
  const marks = () => selectRecords(sql`select Id, Marks from AssessmentTrackSubmitted where ScheduleUserID = 810807`)
  const before = await marks()
  expect(await isAttemptDownloaded('810807')).toBe(false)
  await TestDownloadClicked('8108')
  expect(await marks()).toEqual(before)
  expect(await isAttemptDownloaded('810807')).toBe(true)
})

// Expected rows read as text, "|", keys. In "3:1/4/1:1/3/2:1/2" the part "4" has no colon and
// joins "1" to make "1/4", while "1:1" begins the next item. In the ratios row the final "1:1"
// stays in the text, because key 1 is already taken. Labels are matched by position, so "r" is
// dropped when the text has two parts.
test.each([
  ['two options', 12, ['1', '2', '3'], 'Choice="1/ 3"', ['|1', '|3']],
  ['two blanks', 20, ['a', 'b'], `Choice="a/b" ResponseText="tiger/lion's "`, ['tiger//lion&#39;s|a//b']],
  ['a fraction in the only blank', 20, ['a'], 'Choice="a" ResponseText="1/2"', ['1/2|a']],
  ['a sequence', 180, ['1', '2'], 'ResponseText="2:B/1:A"', ['B//A|2//1']],
  ['a sequence of fractions', 180, ['1', '2', '3'], 'ResponseText="3:1/4/1:1/3/2:1/2"', ['1/4//1/3//1/2|3//1//2']],
  [
    'a sequence of ratios and addresses',
    180,
    ['1', '2'],
    'ResponseText="2:1:2/1:http://a.example/1:1"',
    ['1:2//http://a.example/1:1|2//1'],
  ],
  ['labels', 217, [], 'ResponseText="x/y" ChoiceIdent="p/q/r"', ['x//y|p//q']],
  ['an unknown type', 999, [], 'ResponseText="a/b" ChoiceIdent="c"', ['a/b|c']],
])('reads %s', (_, type, keys, attributes, expected) => {
  const rows = answerColumns(readXml(`<answer Qid="7" ObtainedMarks="1.50" ${attributes}/>`).documentElement, { type, keys }, '')
  expect(rows.map(row => `${row.ResponseText}|${row.ChoiceIdent}`)).toEqual(expected)
  // Marks pass through a number, which turns "1.50" into "1.5".
  expect(rows[0]?.Marks).toBe('1.5')
})

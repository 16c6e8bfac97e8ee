// Not used by the app.
import type { Row } from '../../../../base/schema/schema'
import { sql } from '../../../../base/sql/sql'
import { ASCIIToString } from '../../../../base/text/text'
import { DATE_TIME_FRMT_SQLITE } from '../../../../base/time/dateFormats'
import { formatDate } from '../../../../base/time/dates'
import { secondsToTime } from '../../../../base/time/times'
import { ExecArrOfQrys, selectRecords, updateRecordToTable } from '../../../../database/access'
import { type LoadedTest, ofAttempt, playerViewType } from '../../../../screens/testPlayer/PreviewTest/PreviewTest.data'
import { PREVIEW } from '../../../../screens/testPlayer/PreviewTest/previewPackage'
import { sumOf } from '../../../../ui/questions/kind'

type RecordedAnswer = Row<'AssessmentTrack'>

/**
 * Picks the test's row for the current view type only. The updates in `storeSubmission` go by the
 * id alone and so reach the rows of every view type.
 */
const ofScheduledTest = (testId: string) => sql`ScheduledUserId = ${testId} and ViewType = ${playerViewType()}`

export const updateSpentTimeToTestMetaData = (testId: string, seconds: number) =>
  updateRecordToTable('Tests_metadata', sql`SpentTime = ${secondsToTime(seconds)}`, ofScheduledTest(testId))

/**
 * Records that the upload was accepted. It is separate from `is_submitted`, which
 * `storeSubmission` sets as soon as the attempt is stored on the device.
 */
export const updateIsSubmittedToWeb = (testId: string) =>
  updateRecordToTable('Tests_metadata', sql`is_submittedToWeb = '1'`, ofScheduledTest(testId))

/**
 * Sorted by id, so that answers passed on to `storeSubmission` are copied in the order in which
 * their rows were numbered.
 */
export const recordedAnswers = (testId: string) =>
  selectRecords<RecordedAnswer>(sql`select * from AssessmentTrack where ${ofAttempt(testId)} order by Id`)

/** The maximum marks of the questions that the device scores. */
const getTotalMarks = ({ questions }: LoadedTest) => sumOf(questions.filter(({ isScored }) => isScored).map(({ maximum }) => maximum))

/** Writes the summary of an attempt, moves its answers to the submitted ones and marks the test, in one transaction. */
export function storeSubmission(test: LoadedTest, answers: readonly RecordedAnswer[], spentSeconds: number): Promise<void> {
  // Marks that are null or not numeric count as 0, so that one such row does not turn the sum into
  // NaN: "2", null and "x" give 2.
  const securedMarks = sumOf(answers.map(({ Marks }) => Number(Marks) || 0))
  // A question can have several rows, so distinct questions are counted: rows for questions 5, 5
  // and 8 give 2.
  const attempted = new Set(answers.map(({ QuestionID }) => QuestionID)).size
  // This is a piece of SQL, not a value. Each statement that contains it looks the id up when it
  // runs, which is after the new summary has been inserted, so it finds that summary.
  const reportId = sql`(select max(Id) from AssessmentReport)`
  // Copies one row inside the database, except for the response, which is decoded here first; a
  // null or empty response is passed on as it is. `ViewType` is not among the columns, and
  // `submittedAnswers` later selects the rows in which it is null.
  const copy = ({ Id, ResponseText }: RecordedAnswer) => sql`
    insert into AssessmentTrackSubmitted (QuestionID, ScheduleUserID, AttemptedDate, Marks, ChoiceID, ChoiceIdent, ResponseText, AssessmentReportID)
    select QuestionID, ScheduleUserID, AttemptedDate, Marks, ChoiceID, ChoiceIdent, ${ResponseText && ASCIIToString(ResponseText)}, ${reportId}
    from AssessmentTrack where Id = ${Id}`
  // The order matters. The summary comes first because the following statements look up its id,
  // old answers under that id go before the copies arrive, and the recorded answers are deleted
  // only after they have been copied.
  return ExecArrOfQrys([
    sql`
      insert into AssessmentReport (ScheduleUserID, TotalMarks, SecuredMarks, TotalQuestions, AttemptedQuestions, SubmittedDate, SpentTime, ViewType)
      values (${test.id}, ${getTotalMarks(test)}, ${securedMarks}, ${test.questions.length}, ${attempted},
        ${formatDate(Date.now(), DATE_TIME_FRMT_SQLITE)}, ${secondsToTime(spentSeconds)}, ${playerViewType()})`,
    // The id of a deleted summary is used again, and its answers must not pass for those of the new one.
    sql`delete from AssessmentTrackSubmitted where ScheduleUserID = ${test.id} and ViewType is null and AssessmentReportID = ${reportId}`,
    ...answers.map(copy),
    sql`delete from AssessmentTrack where ScheduleUserID = ${test.id}`,
    sql`update Tests_metadata set is_submitted = 1 where ScheduledUserId = ${test.id}`,
    sql`update CommonNotifications set is_submitted = 1 where ScUId = ${test.id}`,
  ])
}

/**
 * The highest id counts as the latest. Without a summary the result is undefined, and
 * `showResultAndLeave` then skips its popup.
 */
export async function latestSummary(testId: string): Promise<Row<'AssessmentReport'> | undefined> {
  const [summary] = await selectRecords<Row<'AssessmentReport'>>(
    sql`select * from AssessmentReport where ${ofAttempt(testId)} order by Id desc limit 1`,
  )
  return summary
}

/**
 * One row per answer, so the question's columns repeat: a question with two answers gives two
 * rows, which the upload groups again by `QuestionGUID`. The query sorts the question order as a
 * number, since as text "10" would come before "2".
 */
export type SubmittedAnswer = Pick<Row<'Questions'>, 'QuestionGUID' | 'QuestionType' | 'QuestionOrder'> &
  Pick<Row<'AssessmentTrackSubmitted'>, 'ChoiceIdent' | 'ResponseText'>

/** The answers of a submitted attempt with their questions, in the test's order. Rows with a view type are students' answers. */
export const submittedAnswers = (testId: string, reportId: string) =>
  selectRecords<SubmittedAnswer>(sql`
    select QuestionGUID, QuestionType, QuestionOrder, ChoiceIdent, ResponseText
    from Questions question join AssessmentTrackSubmitted answer on QuestionID = QId
    where AssetID = ${testId} and question.ViewType = ${PREVIEW}
      and AssessmentReportID = ${reportId} and ScheduleUserID = ${testId} and answer.ViewType is null
    order by cast(QuestionOrder as integer), answer.Id`)

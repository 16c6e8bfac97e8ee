/*
 * Reads one attempt of a test from the device's tables and writes the teacher's marks and remarks
 * back. Question, choice and answer rows are read separately and joined in memory into the object
 * that AttemptReview works on. Both kinds of write pass through one function that changes the rows
 * and the upload flag in a single transaction, so stored input is also marked as waiting. Reading
 * and writing share one condition for the answer rows, so a mark lands where the next load looks
 * for it.
 */
import { NOT_UPLOADED, TEST_SUBMITTED } from '../../../base/codes/submissionStates'
import { groupBy } from '../../../base/collections/groupBy'
import { MARKS_NOT_UPDATED } from '../../../base/marks/editRemarks'
import type { Row } from '../../../base/schema/schema'
import { type Sql, sql } from '../../../base/sql/sql'
import { ERROR_RECORD_UPDATION_FAILED } from '../../../base/text/messages'
import { ASCIIToString, StringToASCII } from '../../../base/text/text'
import { parseStoredDate } from '../../../base/time/dates'
import { hasRows, selectRecords } from '../../../database/access'
import { withErrorToast } from '../../../database/databaseFailures'
import { REVIEW, type ReviewMode } from '../../../flows/testReview/reviewRows'
import { restoreAnswer } from '../../../flows/tests/storedMarkup'
import { type ChoiceRow, questionFromRows } from '../../../flows/tests/storedQuestions'
import { transaction } from '../../../plugin/SQLite'
import { toastedFailure } from '../../../plugin/toast'
import { marksIn } from '../../../ui/questions/kind'
import type { Answer } from '../../../ui/questions/question'
import { type ReviewableQuestion, reviewable } from '../../../ui/questions/reviewable'

/** Names and remarks are in their stored form. */
export type Student = Record<'StudentID' | 'ScheduleUserID' | 'UserFullName' | 'Remarks' | 'TestName', string>

/** The students who have submitted, by name. */
export const getAllTheUsersInTestSc = (scheduleId: string) =>
  selectRecords<Student>(sql`
    select TestName, StudentID, ScheduleUserID, UserFullName, coalesce(Remarks, '') as Remarks
    from Test join TestReportUserDetails student on student.ScheduleID = Test.ScheduleId
    where Test.ScheduleId = ${scheduleId} and student.status = ${TEST_SUBMITTED} and ScheduleUserID <> ''
    group by ScheduleUserID order by UserFullName collate nocase, student.ID`)

/** Identifies the rows of one attempt. */
interface AttemptRef {
  scheduleId: string
  scheduleUserId: string
  mode: ReviewMode
}

export interface AnsweredQuestion extends ReviewableQuestion {
  id: number
  answer: Answer
  /** As stored on the device. */
  marks: number
  wordLimit: string
  wordCount: string
}

/** What the attempt's result row says. */
interface AttemptResult {
  marksSecured: number
  totalMarks: number
  submittedAt?: number
  storedRemarks: string
}

export interface StoredAttempt extends AttemptRef {
  questions: readonly AnsweredQuestion[]
  /**
   * Absent when the device has no TestReportUserDetails row for the attempt. Storing a mark or
   * remarks then rejects.
   */
  result?: AttemptResult
}

export async function loadAttempt(ref: AttemptRef): Promise<StoredAttempt> {
  const isOfSchedule = sql`ScheduleID = ${ref.scheduleId} and ViewType = ${REVIEW} and mode = ${ref.mode}`
  // The four reads do not depend on each other, so they run together. The cast puts question 10
  // after 9; compared as text, "10" would come before "9".
  const [questionRows, choiceRows, answerRows, [resultRow]] = await Promise.all([
    selectRecords<Row<'QuestionsReview'>>(sql`select * from QuestionsReview where ${isOfSchedule} order by cast(QuestionOrder as integer)`),
    selectRecords<ChoiceRow & { QuestionID: number }>(sql`select * from QuestionChoicesReview where ${isOfSchedule} order by Id`),
    selectRecords<AnswerRow>(sql`select * from AssessmentTrackSubmitted where ${answersOf(ref)} order by Id`),
    selectRecords<Row<'TestReportUserDetails'>>(sql`select * from TestReportUserDetails where ScheduleUserID = ${ref.scheduleUserId}`),
  ])
  const choices = groupBy(choiceRows, row => row.QuestionID)
  const answers = groupBy(answerRows, row => row.QuestionID)
  // QId goes through Number because the groups are keyed by the numeric QuestionID, and the text
  // "12" would not find the key 12. A question without choices or answers gets empty lists.
  const questions = questionRows.map(row => answeredQuestion(row, choices.get(Number(row.QId)) ?? [], answers.get(Number(row.QId)) ?? []))
  return { ...ref, questions, result: resultRow && resultFrom(resultRow) }
}

type AnswerRow = Pick<Row<'AssessmentTrackSubmitted'>, 'QuestionID' | 'Marks' | 'ChoiceIdent' | 'ResponseText' | 'NoOfWordsInAnswer'>

const answersOf = ({ scheduleUserId, mode }: AttemptRef) =>
  sql`ScheduleUserID = ${scheduleUserId} and ViewType = ${REVIEW} and mode = ${mode}`

/**
 * Every answer row of the question goes into the submitted answer, but the mark and the word count
 * come from the first row alone. For the mark that is enough, since storeMark writes it to each
 * row of the question.
 */
function answeredQuestion(row: Row<'QuestionsReview'>, choices: readonly ChoiceRow[], answers: readonly AnswerRow[]): AnsweredQuestion {
  const question = reviewable(questionFromRows(row, choices))
  const restored = question.isMarkedByTeacher ? restoreAnswer : ASCIIToString
  const submitted = answers.map(answer => ({ choiceIdent: answer.ChoiceIdent ?? '', responseText: restored(answer.ResponseText) }))
  return {
    ...question,
    id: Number(row.QId),
    answer: question.submitted(submitted),
    marks: marksIn(answers[0]?.Marks ?? ''),
    wordLimit: row.NoOfWordsAllowed ?? '0',
    wordCount: answers[0]?.NoOfWordsInAnswer ?? '0',
  }
}

const resultFrom = (row: Row<'TestReportUserDetails'>): AttemptResult => ({
  marksSecured: marksIn(row.MarksSecured ?? ''),
  totalMarks: marksIn(row.TotMarks ?? ''),
  submittedAt: parseStoredDate(row.SubmittedDate),
  storedRemarks: row.Remarks ?? '',
})

/** Stores the teacher's mark for a question, which need not have an answer, and makes the student wait for the upload. */
export function storeMark(ref: AttemptRef, questionId: number, marks: string): Promise<void> {
  // The insert adds a row only when the question has none, and the update then writes the mark to
  // every row there is. An unanswered essay marked "5" thus gets one new row with Marks 5. In the
  // other order the update would find no row to change.
  const isAnswer = sql`${answersOf(ref)} and QuestionID = ${questionId}`
  const hasResultRow = sql`exists (select 1 from TestReportUserDetails where ScheduleUserID = ${ref.scheduleUserId})`
  return writeAndFlag(ref, [
    sql`insert into AssessmentTrackSubmitted (QuestionID, ScheduleID, ScheduleUserID, ViewType, mode)
      select ${questionId}, ${ref.scheduleId}, ${ref.scheduleUserId}, ${REVIEW}, ${ref.mode}
      where ${hasResultRow} and not exists (select 1 from AssessmentTrackSubmitted where ${isAnswer})`,
    sql`update AssessmentTrackSubmitted set Marks = ${marks}, IsEvaluated = 1 where ${isAnswer} and ${hasResultRow}`,
  ])
}

/**
 * The text is encoded here and decoded again in the constructor of AttemptReview. RemarksWaiting
 * tells that the remarks changed, which UploadedStatus alone does not, since a mark sets that too.
 */
export const storeRemarks = (ref: AttemptRef, remarks: string) =>
  writeAndFlag(ref, [
    sql`update TestReportUserDetails set Remarks = ${StringToASCII(remarks)}, RemarksWaiting = 1 where ScheduleUserID = ${ref.scheduleUserId}`,
  ])

/** Rejects, after a toast, if there is no result row: without its flag nothing would ever be sent. */
async function writeAndFlag({ scheduleUserId }: AttemptRef, statements: readonly Sql[]): Promise<void> {
  // It runs first, so its returned IDs are the first entry of the transaction's result. An empty
  // entry means that no result row exists, and leads to the rejection.
  const flag = sql`update TestReportUserDetails set UploadedStatus = ${NOT_UPLOADED} where ScheduleUserID = ${scheduleUserId} returning ID`
  const [flagged] = await withErrorToast(ERROR_RECORD_UPDATION_FAILED, () => transaction([flag, ...statements]))
  if (!flagged?.length) throw toastedFailure(MARKS_NOT_UPDATED)
}

export const doRemarksWait = ({ scheduleUserId }: AttemptRef) =>
  hasRows(sql`TestReportUserDetails where ScheduleUserID = ${scheduleUserId} and RemarksWaiting = 1`)

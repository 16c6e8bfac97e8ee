// The results of a quiz in class: their download, and the stored rows.
import { NOTATTEMPTEDSTUDENTS, TEST_COMPLETED } from '../../../base/codes/submissionStates'
import { groupBy } from '../../../base/collections/groupBy'
import { ShownFailure } from '../../../base/failure'
import { forgetQuiz, isOnDevices } from '../../../base/liveClass/launchedQuizzes'
import type { LaunchedQuiz } from '../../../base/liveClass/startedClasses'
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { SERVER_ERROR } from '../../../base/text/messages'
import { ASCIIToString } from '../../../base/text/text'
import { selectRecords, updateRecordToTable } from '../../../database/access'
import { progressBar } from '../../../frame/lifecycle/progressBar'
import { fetchSchedules } from '../../reports/fetchSchedules'
import { TestDownloadClicked } from '../../testReview/reviewDownload'
import { REVIEW } from '../../testReview/reviewRows'
import { questionFromRows } from '../../tests/storedQuestions'
import type { GivenAnswer } from './classification'

/** Downloads a quiz's report and its students' answers. Unless they are stored, a toast has said why, and earlier answers stay. */
export function sendTestWSForInClassQuiz(scheduleId: string): Promise<'stored' | 'nothingToDownload' | 'failed'> {
  const course = { classSectionId: store.get('ClassSectionId'), subjectId: store.get('subjectId') }
  const bar = new progressBar(0, 100, 'Please wait while review data is being downloaded')
  return bar.showDuring(async () => {
    try {
      bar.setProgressBar(10)
      if (!(await fetchSchedules(course, { extent: 'one', kind: 'test', scheduleId }, { refusalMessage: SERVER_ERROR }))) return 'failed'
      bar.setProgressBar(80)
      if (!(await TestDownloadClicked(scheduleId))) return 'nothingToDownload'
      bar.setProgressBar(90)
      return 'stored'
    } catch (error) {
      if (error instanceof ShownFailure) return 'failed'
      throw error
    }
  })
}

async function storeCompletion({ scheduleDetailId, resourceId, stageCode }: LaunchedQuiz): Promise<void> {
  await updateRecordToTable(
    'LessonResources',
    sql`inclassQuizStatus = ${TEST_COMPLETED}`,
    sql`ScheduleDetailId = ${scheduleDetailId} and resid = ${resourceId} and ifnull(code, '') = ${stageCode}`,
  )
  store.set('inclassQuizStatus', TEST_COMPLETED)
}

/** Downloads the results of a quiz that is over. The device then forgets the quiz, unless results may still come. */
export async function fetchFinalResults(quiz: LaunchedQuiz) {
  const outcome = await sendTestWSForInClassQuiz(quiz.scheduleId)
  if (outcome === 'stored') await storeCompletion(quiz)
  // A quiz that has ended without a submission may be launched anew.
  if (outcome === 'stored' || (outcome === 'nothingToDownload' && !isOnDevices(quiz))) forgetQuiz(quiz)
  return outcome
}

type StudentRow = Pick<
  Row<'TestReportUserDetails'>,
  'ScheduleUserID' | 'UserFullName' | 'MarksSecured' | 'TotMarks' | 'ResultStat' | 'status'
> & {
  /** What the report said when the student's answers were downloaded. The school answers the first marks with a result, too. */
  resultAtDownload: string | null
}

/** Reads one row for each student of the quiz, by name. */
export const readQuizStudents = (scheduleId: string) =>
  selectRecords<StudentRow>(sql`
    select ScheduleUserID, UserFullName, MarksSecured, TotMarks, ResultStat, status,
      ifnull((select ResultStat from ReviewCopyState copy where copy.ScheduleUserID = student.ScheduleUserID), ResultStat) as resultAtDownload
    from TestReportUserDetails student
    where ScheduleID = ${scheduleId} group by ScheduleUserID order by UserFullName collate nocase`)

type AnswerRow = Pick<
  Row<'AssessmentTrackSubmitted'>,
  'QuestionID' | 'ScheduleUserID' | 'Marks' | 'ResponseText' | 'ChoiceID' | 'IsEvaluated'
>

/** Reads every question of the quiz with all students and their answers to it. */
export async function readAnsweredQuestions(scheduleId: string) {
  const isReviewed = sql`ScheduleID = ${scheduleId} and ViewType = ${REVIEW}`
  const [questions, choices, packaged, answers, students] = await Promise.all([
    selectRecords<Row<'Questions'>>(sql`select * from Questions where ScheduleID = ${scheduleId} group by QId order by min(rowid)`),
    selectRecords<Row<'QuestionChoices'>>(sql`select * from QuestionChoices where ${isReviewed} order by rowid`),
    selectRecords<Row<'inClassQuestions'>>(sql`select QId, EssayMark from inClassQuestions where ScheduleID = ${scheduleId}`),
    selectRecords<AnswerRow>(sql`
      select QuestionID, ScheduleUserID, Marks, ResponseText, ChoiceID, IsEvaluated from AssessmentTrackSubmitted where ${isReviewed}`),
    readQuizStudents(scheduleId),
  ])
  const choicesOf = groupBy(choices, ({ QuestionID }) => Number(QuestionID))
  const essayMarks = new Map(packaged.map(({ QId, EssayMark }) => [QId, EssayMark]))
  const given = new Map(answers.map(row => [`${row.QuestionID}/${row.ScheduleUserID}`, row]))
  return questions.map(row => ({
    question: questionFromRows({ ...row, EssayMark: essayMarks.get(row.QId) ?? null }, choicesOf.get(Number(row.QId)) ?? []),
    students: students.map(({ ScheduleUserID, UserFullName, resultAtDownload }) => {
      const answer = given.get(`${row.QId}/${ScheduleUserID}`)
      return { name: ASCIIToString(UserFullName), answer: answer && givenAnswer(answer, resultAtDownload) }
    }),
  }))
}

const givenAnswer = ({ Marks, ResponseText, ChoiceID, IsEvaluated }: AnswerRow, result: string | null): GivenAnswer => ({
  marks: String(Marks ?? ''),
  responseText: ASCIIToString(ResponseText),
  choiceKeys: String(ChoiceID ?? ''),
  // Without a result, only the marks from this device are sure to be the teacher's.
  isMarked: result !== NOTATTEMPTEDSTUDENTS || Boolean(IsEvaluated),
})

import { isMarkedByTeacher } from '../../base/codes/questionTypes'
import { DOWNLOADED_TEST_REVIEW, ONLINE_TEST_REVIEW } from '../../base/codes/submissionStates'
import { groupBy } from '../../base/collections/groupBy'
import { isRemovable, waitingStudentIds } from '../../base/marks/waiting'
import { rowsInsertion } from '../../base/sql/insertion'
import { type Sql, sql } from '../../base/sql/sql'
import { SERVER_ERROR } from '../../base/text/messages'
import { attributeOf, elementsOf, markupAttributeOf, xml } from '../../base/wire/xml'
import { selectRecords } from '../../database/access'
import { deleteFilesOf, writeRowsAndDeleteFiles } from '../../webservice/replyFiles'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp, zippedReplyOptions } from '../../webservice/zip'
import { copyRequestTime, copyStateInsertion } from '../reports/reviewCopyState'
import { choiceColumns, packageFolder, questionColumns } from '../tests/packageReader'
import { type AnsweredQuestion, answerColumns } from './answerReader'
import { REVIEW, type ReviewMode } from './reviewRows'

export interface WantedAttempt {
  studentId: string
  assetId: string
  scheduleUserId: string
}

/** The columns that all rows of a package share. */
interface Scope {
  ScheduleID: string
  ViewType: typeof REVIEW
  mode: ReviewMode
}

/**
 * Fetches the questions of a schedule with the answers of these attempts, and stores them in one transaction. Fetched for the
 * screen, they replace the answers that were fetched for it before; downloaded, those of the same attempts. Rejects after a
 * toast, and then leaves all rows as they were.
 */
export async function fetchReviewPackage(scheduleId: string, attempts: readonly WantedAttempt[], mode: ReviewMode): Promise<void> {
  // The uploader may deliver these students' marks while the reply, with their older ones, is on its way.
  const waiting = await selectRecords<{ id: string }>(waitingStudentIds)
  const requestedAt = await copyRequestTime()
  const content = await requestPackage(attempts, mode)
  const scope: Scope = { ScheduleID: scheduleId, ViewType: REVIEW, mode }
  try {
    const spared = waiting.map(({ id }) => id)
    const statements = [...questionStatements(content, scope), ...answerStatements(content, scope, attempts, { spared, requestedAt })]
    await writeRowsAndDeleteFiles(statements, { isDeletedLater: true })
  } finally {
    // The folder stays if the new rows name a file in it.
    void deleteFilesOf(content)
  }
}

async function requestPackage(attempts: readonly WantedAttempt[], mode: ReviewMode): Promise<Element> {
  const elements = attempts.map(
    ({ studentId, assetId, scheduleUserId }) =>
      xml`<TestReview userid="${studentId}" assetids="${assetId}" scheduleuserids="${scheduleUserId}"></TestReview>`,
  )
  const isZipRequired = mode === ONLINE_TEST_REVIEW ? 1 : undefined
  const reply = await sendGeneralWebServiceRequest(xml`<TestReviews>${elements}</TestReviews>`, { isZipRequired })
  return hndlWSResp(reply, { ...zippedReplyOptions, keepFilesFor: 'QuestionsReview', refusalMessage: SERVER_ERROR })
}

/** A download also fills the general tables of questions, which the summary of a quiz in class reads. */
function questionStatements(content: Element, scope: Scope): Sql[] {
  const folder = packageFolder(content)
  const questions = elementsOf(content, 'Question').map(question => ({
    ...questionColumns(question, folder),
    ...scope,
    AssetID: attributeOf(question, 'AssetID'),
    NoOfWordsAllowed: (isMarkedByTeacher(typeOf(question)) && attributeOf(question, 'NoOfWordsAllowed')) || '0',
  }))
  const choices = elementsOf(content, 'QuestionChoice').map(choice => ({ ...choiceColumns(choice, folder), ...scope }))
  const isReplaced = sql`ScheduleID = ${scope.ScheduleID} and mode = ${scope.mode}`
  const forReview = [
    sql`delete from QuestionsReview where ${isReplaced}`,
    sql`delete from QuestionChoicesReview where ${isReplaced}`,
    ...rowsInsertion('QuestionsReview', questions),
    ...rowsInsertion('QuestionChoicesReview', choices),
  ]
  if (scope.mode === ONLINE_TEST_REVIEW) return forReview
  return [
    ...forReview,
    sql`delete from Questions where ScheduleID = ${scope.ScheduleID}`,
    sql`delete from QuestionChoices where ScheduleID = ${scope.ScheduleID}`,
    ...rowsInsertion('Questions', questions),
    ...rowsInsertion('QuestionChoices', choices),
  ]
}

/** The answers of a student who waits, or is `spared`, stay and get no second set. A download makes them count as downloaded. */
function answerStatements(
  content: Element,
  scope: Scope,
  attempts: readonly WantedAttempt[],
  { spared, requestedAt }: { spared: readonly string[]; requestedAt: string },
): Sql[] {
  const isDownload = scope.mode === DOWNLOADED_TEST_REVIEW
  const isOfSchedule = sql`ScheduleID = ${scope.ScheduleID} and ViewType = ${REVIEW}`
  const isReplaced = isDownload
    ? sql`${isOfSchedule} and ScheduleUserID in (${attempts.map(({ scheduleUserId }) => scheduleUserId)})`
    : sql`${isOfSchedule} and mode = ${scope.mode}`
  const questions = answeredQuestions(content)

  function insertAnswers(test: Element): Sql[] {
    const ScheduleUserID = attributeOf(test, 'ScheduleUserID')
    const rows = elementsOf(test, 'answer').flatMap(answer => {
      const writtenText = isDownload ? answer.textContent : markupAttributeOf(answer, 'ResponseText')
      return answerColumns(answer, questions.get(attributeOf(answer, 'Qid')), writtenText)
    })
    const hasRows = sql`exists (select 1 from AssessmentTrackSubmitted where ${isOfSchedule} and ScheduleUserID = ${ScheduleUserID})`
    const inserts = rowsInsertion(
      'AssessmentTrackSubmitted',
      rows.map(row => ({ ...row, ...scope, ScheduleUserID })),
    )
    return [
      copyStateInsertion('test', [ScheduleUserID], requestedAt, sql`not ${hasRows}`),
      ...inserts.map(insert => sql`${insert} where not ${hasRows}`),
    ]
  }

  return [
    sql`delete from AssessmentTrackSubmitted
      where ${isReplaced} and ${isRemovable('AssessmentTrackSubmitted')} and cast(ScheduleUserID as text) not in (${spared})`,
    sql`update AssessmentTrackSubmitted set mode = ${scope.mode} where ${isReplaced}`,
    ...(questions.size ? elementsOf(content, 'test').flatMap(insertAnswers) : []),
  ]
}

const typeOf = (question: Element) => Number(attributeOf(question, 'QuestionType'))

/** By question id. Of two questions with one id, the first counts. */
function answeredQuestions(content: Element): Map<string, AnsweredQuestion> {
  const choices = groupBy(elementsOf(content, 'QuestionChoice'), choice => attributeOf(choice, 'QuestionId'))
  const keysOf = (id: string) => (choices.get(id) ?? []).flatMap(choice => attributeOf(choice, 'ChoiceOrder').split('//'))
  const entries = elementsOf(content, 'Question').map((question): [string, AnsweredQuestion] => {
    const id = attributeOf(question, 'Qid')
    return [id, { type: typeOf(question), keys: keysOf(id) }]
  })
  return new Map(entries.reverse())
}

// Not used by the app.
import { type QuestionMark, readUserResponses, userResponsesRequest } from '../../../base/marks/userResponses'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { SERVER_ERROR } from '../../../base/text/messages'
import { ASCIIToString } from '../../../base/text/text'
import { attributeOf, elementsOf, type Xml, xml } from '../../../base/wire/xml'
import { ExecArrOfQrys } from '../../../database/access'
import { marksIn } from '../../../ui/questions/kind'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { hndlWSResp, zippedReplyOptions } from '../../../webservice/zip'

/**
 * One essay question with its answer, as read from the reply. Word counts and marks stay text;
 * only the maximum becomes a number.
 */
export interface Essay {
  id: string
  /** Markup from outside, like the answer. */
  question: string
  answer: string
  maximum: number
  wordsAllowed: string
  wordsInAnswer: string
  marksAtSchool: string
}

/**
 * Reads the student, class, subject and attempt from the store, so these must be set before the
 * call. A reply without questions gives an empty array, which the caller has to handle.
 */
export async function fetchEssays(): Promise<Essay[]> {
  const content = await send(
    xml`<ReviewTests><ReviewTest userid="${store.get('StudentID')}" ClassSectionId="${store.get('ClassSectionId')}" SubjectId="${store.get('subjectId')}" TopicId="0" ScheduleUserId="${store.get('ScheduleUserId')}" type="essaytype"/></ReviewTests>`,
  )
  return elementsOf(content, 'Question').map(element => ({
    id: attributeOf(element, 'QID'),
    question: markupOf(element, 'QuestionText'),
    answer: markupOf(element, 'AnswerText'),
    maximum: marksIn(attributeOf(element, 'MaxMarks')),
    wordsAllowed: attributeOf(element, 'NoOfWordsAllowed'),
    wordsInAnswer: attributeOf(element, 'NoOfWordsInAnswer'),
    marksAtSchool: attributeOf(element, 'ObtainedMarks'),
  }))
}

/** Some markup comes escaped, and some as elements of the reply. */
function markupOf(question: Element, name: string): string {
  const [text] = elementsOf(question, name)
  // With child elements the inner markup is taken, to keep its tags. Otherwise the text content
  // is, which undoes the escaping: `&lt;b&gt;` becomes `<b>`. A missing element ends as empty
  // text.
  const markup = text?.childElementCount ? text.innerHTML : text?.textContent
  return ASCIIToString((markup ?? '').replace('<![CDATA[', '').replace(']]>', ''))
}

/**
 * Sends all the marks in one request. The attempt is read from the store once, so that the request
 * and the reading of its reply cannot differ in it.
 */
export async function sendMarks(marks: readonly QuestionMark[]) {
  const scheduleUserId = store.get('ScheduleUserId')
  return readUserResponses(scheduleUserId, await send(userResponsesRequest(scheduleUserId, marks)))
}

/**
 * Both requests go through here, so they share the reading of zipped replies and the failure
 * messages.
 */
async function send(operation: Xml): Promise<Element> {
  const reply = await sendGeneralWebServiceRequest(operation)
  return hndlWSResp(reply, {
    ...zippedReplyOptions,
    exceptionMessage: 'Network is not available please try again later',
    refusalMessage: SERVER_ERROR,
  })
}

/** Moves the stored total by what the accepted marks changed. Stored answers follow, or a later upload would bring the old marks back. */
export function updateTotalMarksToDb(accepted: readonly QuestionMark[], difference: number, result: string): Promise<void> {
  // Shared by the statements below, so that the total and the answers change for the same attempt.
  const isOfAttempt = sql`ScheduleUserID = ${store.get('ScheduleUserId')}`
  // The difference is added to the total, so marks that did not change keep their share. A stored
  // 7.5 and a difference of 2 give '9.50', and a missing total counts as 0.
  return ExecArrOfQrys([
    sql`update TestReportUserDetails set MarksSecured = format('%.2f', coalesce(MarksSecured, 0) + ${difference}), ResultStat = ${result} where ${isOfAttempt}`,
    ...accepted.map(
      ({ questionId, marks }) =>
        sql`update AssessmentTrackSubmitted set Marks = ${marks}, IsEvaluated = 2 where ${isOfAttempt} and QuestionID = ${questionId}`,
    ),
  ])
}

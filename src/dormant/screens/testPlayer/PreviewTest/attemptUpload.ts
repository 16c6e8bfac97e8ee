/*
 * Sends the stored answers of a submitted attempt to the platform as XML and shows the result once
 * they are accepted. The rows come from the local database, are grouped by question and become one
 * element per question with its responses inside. The status in the reply steers the rest: only
 * "S001" marks the test as uploaded and leads on to the result and out of the player. The attempt
 * must already have been stored, with its summary's id in the key `testReportID`, because the
 * answers are looked up by that id.
 */
import { FILL_IN_THE_BLANKS_QUESTION } from '../../../../base/codes/questionTypes'
import { TEST_REVERSESYNC_WEB_SERVICE_METHOD } from '../../../../base/codes/serverMethods'
import { groupBy } from '../../../../base/collections/groupBy'
import { store } from '../../../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../../../base/text/messages'
import { textOf, Xml, xml } from '../../../../base/wire/xml'
import { busy } from '../../../../frame/lifecycle/busy'
import { CustomMessage, toastedFailure } from '../../../../plugin/toast'
import { SEPARATOR } from '../../../../ui/questions/kind'
import { recordedTexts } from '../../../../ui/questions/kinds/typedTexts'
import { invokeAsyncWebService } from '../../../../webservice/transport'
import { type SubmittedAnswer, submittedAnswers, updateIsSubmittedToWeb } from './attempt.data'
import { showResultAndLeave } from './attemptResult'
import type { Attempt } from './testAttempt'

/** Uploads the attempt that was submitted last. Not used by the app. */
export async function selectTestToSubmit(attempt: Attempt): Promise<void> {
  // Set before the upload, so it holds whatever the platform replies.
  store.set('TestStatus', 'Submitted')
  const status = await busy(() => upload(attempt))
  if (status === 'E001') CustomMessage('Test Not Submitted')
  // With any other status the test stays unmarked and the player stays open.
  if (status !== 'S001') return
  await updateIsSubmittedToWeb(attempt.test.id)
  CustomMessage('Test Submitted Successfully')
  await showResultAndLeave(attempt.test.id)
}

/** Sends the answers and returns the platform's status. */
async function upload({ test, clock }: Attempt): Promise<string> {
  // Both ids are needed: a test can have several submitted attempts, and the report id selects one
  // of them.
  const answers = await submittedAnswers(test.id, store.get('testReportID'))
  const reply = await invokeAsyncWebService(TEST_REVERSESYNC_WEB_SERVICE_METHOD, [
    { name: 'ScheduleUserID', value: xml`${test.id}`, hasSpaceBefore: true },
    { name: 'timespent', value: xml`${Math.floor(clock.currentTime / 60)}`, hasSpaceBefore: true },
    { name: 'XMLPath', value: createTestResponseXML(test.id, answers) },
  ])
  // Checked before the document is read, so a failed call ends here and is not taken for a status.
  if (reply.exception) throw toastedFailure(ERROR_NETWORK_NOT_AVAILABLE)
  return textOf(reply.document, 'UploadTestXMLResult')
}

function createTestResponseXML(testId: string, answers: readonly SubmittedAnswer[]): Xml {
  // Several answer rows of one question must end up in one element: rows for g1, g1 and g2 give
  // two elements, the first with the responses of both its rows.
  const byQuestion = groupBy(answers, ({ QuestionGUID }) => QuestionGUID)
  const questions = [...byQuestion].map(([guid, rows]) => questionElement(testId, guid, rows))
  // Inside CDATA the receiver's parser takes the inner markup as character data, so the parameter
  // arrives as one string of XML instead of nested elements.
  return new Xml(`<![CDATA[${xml`<rootNode>${questions}</rootNode>`}]]>`)
}

/** The platform expects these fixed numbers, whatever time the attempt took. */
function questionElement(testId: string, guid: string | null, rows: readonly SubmittedAnswer[]): Xml {
  const sections = xml`<Sections AS="${testId}" TimeRemaining="-1"><Section ID="${testId}" TimeSpent="12"/></Sections>`
  const responses = xml`<UR qid="${guid}" isDel="0" CurrQtn="0" PrevQtn="3" TimeSpent="12" IsMarked="0">${rows.flatMap(responsesOf)}</UR>`
  // All rows of a group belong to the same question, so the first one supplies the question's
  // order; a null order becomes empty text.
  return xml`<UserTestResponseData SUDID="${testId}" Attempt="0" IsClosed="0" IsSubmitted="1" IsResubmit="0" TimeSpent="29" TimeRemaining="10771" QuestionNo="${rows[0]?.QuestionOrder ?? ''}" QuestionGUID="${guid}" ErrorMessage="">${sections}${responses}</UserTestResponseData>`
}

/** One response for each blank, or one for the whole row. */
function responsesOf({ QuestionGUID, QuestionType, ChoiceIdent, ResponseText }: SubmittedAnswer): Xml[] {
  // Outside fill-in questions, the question's own id labels the response and the recorded choice
  // is its content.
  if (QuestionType !== FILL_IN_THE_BLANKS_QUESTION) return [xml`<R cid="${QuestionGUID}">${ChoiceIdent}</R>`]
  // For blanks, `ChoiceIdent` holds the keys of all blanks in one text, joined by the separator.
  const keys = (ChoiceIdent ?? '').split(SEPARATOR)
  // The lists are empty, so they tell `recordedTexts` no more than how many blanks there are.
  const texts = recordedTexts(
    ResponseText ?? '',
    keys.map(() => []),
  )
  // Keys and texts are paired by position, and a blank without a text still gets a response: keys
  // k1 and k2 with the single text "sun" give "sun" for k1 and an empty one for k2.
  return keys.map((key, index) => xml`<R cid="${key}">${texts[index] ?? ''}</R>`)
}

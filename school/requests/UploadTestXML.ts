/*
 * Checks an uploaded attempt without storing it. The handler finds the test by ScheduleUserID, and
 * answeredQuestionsIn parses the nested XML and returns the question guids, which must all occur
 * in that test. A malformed document is refused with an error, while a wrong test or question
 * gives E001.
 */
import { handler } from '../handler'
import { Refusal } from '../Refusal'
import { attributesAndText, childrenOf, elements, text } from '../soap/readers'
import { plain } from '../soap/replies'
import { anyText, anything, id, wholeNumberOrNothing } from '../soap/values'
import { readXml } from '../soap/xml'
import { testsOf } from '../world/testCatalogue'

const reads = elements({ ScheduleUserID: text(id), timespent: text(wholeNumberOrNothing), XMLPath: text(anyText) })

const readResponse = attributesAndText({ cid: anyText }, anything)

/** A teacher's own attempt at a test. It is accepted if it answers questions of that test, and not kept. */
export default handler({ reads }, ({ ScheduleUserID, XMLPath }, { world }) => {
  const test = testsOf(world).find(each => each.id === ScheduleUserID)
  const isOfTest = (guid: string | null) => test?.questions.some(question => question.guid === guid)
  // The check for the test is needed because every is true for an empty list: a document without
  // answers would otherwise pass for an unknown test.
  return plain(answeredQuestionsIn(XMLPath).every(isOfTest) && test ? 'S001' : 'E001')
})

function answeredQuestionsIn(document: string): (string | null)[] {
  const root = readXml(document, 'XMLPath')
  if (root.localName !== 'rootNode') throw new Refusal('XMLPath is to hold rootNode')
  return childrenOf(root).map(answer => {
    // Position matters: Sections must be the first child and UR the second.
    const [sections, responses] = childrenOf(answer)
    if (answer.localName !== 'UserTestResponseData' || sections?.localName !== 'Sections' || responses?.localName !== 'UR') {
      throw new Refusal('rootNode is to hold UserTestResponseData with Sections and UR')
    }
    // Called only for the reader's checks; the values read are dropped.
    childrenOf(responses).forEach(readResponse)
    return answer.getAttribute('QuestionGUID')
  })
}

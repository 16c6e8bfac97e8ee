/*
 * Writes the instructions that a student reads before a test, as markup fitted to the test's own
 * settings. The handler finds the test by id, and `instructionsOf` builds the text from its time
 * limit, hints, negative marks and total score.
 */
import { totalScoreOf } from '../../assessments/assessmentFacts'
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { json, status } from '../../soap/replies'
import { id } from '../../soap/values'
import { xml } from '../../soap/xml'
import { allowsHints, testsOf } from '../../world/testCatalogue'
import type { Test } from '../../world/types/testTypes'

/** `assessmentId` holds the test's asset id. A test without questions has no instructions. */
export default handler(
  { reads: child('Instructions', attributes({ assessmentId: id })), isZipRequired: 0 },
  ({ assessmentId }, { world }) => {
    const test = testsOf(world).find(each => each.id === assessmentId)
    if (!test) return status('E001', 'There is no such test')
    // `Buffer.from` encodes the text as UTF-8, so the Hindi words survive the base64 form. A
    // reader must decode it as UTF-8 again.
    const instructionXML = Buffer.from(instructionsOf(test).text).toString('base64')
    return json({ instructions: test.questions.length ? [{ instructionXML }] : [] })
  },
)

function instructionsOf(test: Test) {
  const { minutes, questions } = test
  // Two rules appear only where they apply. A test of 30 minutes with hints and no negative marks
  // gets four rules: reading, time, moving and hints. Zero or missing minutes mean no limit.
  const rules = [
    'Read each question to its end before you answer.',
    minutes ? `You have ${minutes} minutes.` : 'There is no time limit.',
    'Use "Previous" and "Next" to move between the questions.',
    ...(allowsHints(test) ? ['Some questions have hints. Try without them first.'] : []),
    ...(questions.some(({ negativeMarks }) => negativeMarks) ? ['A wrong answer can cost marks, so do not guess.'] : []),
  ]
  return xml`
    <p>Questions: <b>${questions.length}</b> · Maximum marks: <b>${totalScoreOf(test)}</b></p>
    <ol>${rules.map(rule => xml`<li>${rule}</li>`)}</ol>
    <p>All the best! शुभकामनाएँ!</p>`
}

/*
 * Finds the attempts of the requested students and sends the test's questions once, followed by
 * one element of answers for each student. Questions and answers are kept apart, so the questions
 * and their files are not repeated for a whole class.
 */
import { handler } from '../../handler'
import { packedQuestions } from '../../questions/questionElements'
import { answerElement, reviewChoicesOf } from '../../review/reviewElements'
import { findAttempt } from '../../review/reviewedAttempt'
import { attributes, children } from '../../soap/readers'
import { status, zip } from '../../soap/replies'
import { id } from '../../soap/values'
import { xml } from '../../soap/xml'

const reads = children('TestReview', attributes({ userid: id, assetids: id, scheduleuserids: id }))

/** Packs a test's questions with the answers of one student or of many. Students whom the test no longer has are left out. */
export default handler({ reads, isZipRequired: [1, undefined] }, (asked, school) => {
  const attempts = asked.flatMap(({ userid, assetids, scheduleuserids }) => {
    const attempt = findAttempt(school, scheduleuserids, userid)
    // An attempt at another test than the one named in its row is dropped in the same way as one
    // that is not found.
    return attempt?.test.id === assetids ? [attempt] : []
  })
  const [first] = attempts
  if (!first) return status('E001', 'There is no such attempt')
  // The first attempt stands for the test here, and its entry id also labels the questions in the
  // reply.
  const { elements, files } = packedQuestions(first.test, reviewChoicesOf)
  const tests = attempts.map(
    ({ entry, test }) =>
      xml`<test ScheduleUserID="${entry.id}">${test.questions.map(question => answerElement(question, entry, school.now))}</test>`,
  )
  return zip(
    xml`<Schedule><QuestionsAndChoices ScheduleUserID="${first.entry.id}">${elements}<Preferences/></QuestionsAndChoices>${tests}</Schedule>`,
    files,
  )
})

/*
 * Finds one attempt by its entry and user, keeps the questions that have a word limit, and sends
 * each with its answer, its marks and its word count in a zip.
 */
import { handler } from '../../handler'
import { cdata } from '../../questions/questionElements'
import { answerTo } from '../../review/reviewElements'
import { findAttempt } from '../../review/reviewedAttempt'
import { attributes, child } from '../../soap/readers'
import { status, zip } from '../../soap/replies'
import { exactly, id } from '../../soap/values'
import { xml } from '../../soap/xml'

const reads = child(
  'ReviewTest',
  attributes({ userid: id, ClassSectionId: id, SubjectId: id, TopicId: exactly('0'), ScheduleUserId: id, type: exactly('essaytype') }),
)

/** Lists the written answers of one attempt. The reply brings no media files. */
export default handler({ reads }, ({ userid, ScheduleUserId }, school) => {
  const attempt = findAttempt(school, ScheduleUserId, userid)
  if (!attempt) return status('E001', 'There is no such attempt')
  const questions = attempt.test.questions.flatMap(question => {
    // The empty array makes `flatMap` drop the question. The test also tells the type checker that
    // `wordLimit` exists below.
    if (!('wordLimit' in question)) return []
    const { text, marks, wordCount } = answerTo(question, attempt.entry, school.now)
    return xml`<Question QID="${question.id}" MaxMarks="${question.marks}" NoOfWordsAllowed="${question.wordLimit}"
      NoOfWordsInAnswer="${wordCount}" ObtainedMarks="${marks}">
      <QuestionText>${cdata(withoutMedia(question.text))}</QuestionText><AnswerText>${cdata(text)}</AnswerText></Question>`
  })
  return zip(xml`<Questions>${questions}</Questions>`)
})

/**
 * Takes out the tags alone, so any text between an opening and a closing video tag stays. The lazy
 * match ends at the first closing bracket; a greedy one would also swallow the text between two
 * images on a line.
 */
const withoutMedia = (markup: string) => markup.replace(/<(img|video|audio).*?>|<\/(video|audio)>/g, '')

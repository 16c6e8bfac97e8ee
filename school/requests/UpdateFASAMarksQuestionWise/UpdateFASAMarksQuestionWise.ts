/*
 * Sets a student's marks for one question of a paper test. The entry is found first, then the
 * question within its test, and only marks that pass the checks are written.
 */
import { outcome, paperEntry } from '../../assessments/paperMarks'
import { handler } from '../../handler'
import { maximumOf } from '../../questions/choices'
import { changeEntry } from '../../schedules/scheduleStore'
import { attributes, child } from '../../soap/readers'
import { decimal, exactly, id, wholeNumber } from '../../soap/values'

const reads = child(
  'UpdateFASAMarksQuestionWise',
  attributes({
    studentId: id,
    userId: id,
    scheduleUserId: id,
    questionId: id,
    obtainedScore: decimal,
    maxMarks: wholeNumber,
    attempted: exactly('1'),
  }),
)

/** Saves the marks for one question. From then on the student's total is the sum of such marks. */
export default handler({ reads, isZipRequired: 0 }, (asked, school) => {
  const found = paperEntry(school, asked.scheduleUserId, asked.studentId)
  const question = found.assessment.test.questions.find(each => each.id === asked.questionId)
  const marks = Number(asked.obtainedScore)
  // Marks equal to the question's maximum are still accepted.
  if (!question || marks > maximumOf(question) || school.refusedEntries.includes(found.entry.id)) return outcome(false)
  // A total entered as a whole takes precedence over marks by question, so it is cleared here; the
  // marks of other questions are kept.
  changeEntry(school, found, { marks: undefined, questionMarks: { ...found.entry.questionMarks, [question.id]: marks } })
  return outcome(true)
})

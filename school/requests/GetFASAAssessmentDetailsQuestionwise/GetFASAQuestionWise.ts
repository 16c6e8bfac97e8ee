/*
 * Answers with one row per question of the test to which a student's entry belongs. paperEntry
 * finds the entry and its assessment from the two ids, and the student's own fields are repeated
 * in each row.
 */
import { flag, listOrBlank } from '../../assessments/assessmentFacts'
import { paperEntry, studentFields } from '../../assessments/paperMarks'
import { handler } from '../../handler'
import { maximumOf } from '../../questions/choices'
import { attributes, child } from '../../soap/readers'
import { json } from '../../soap/replies'
import { id } from '../../soap/values'

const reads = child('GetFASAQuestionWise', attributes({ studentId: id, scheduleUserId: id }))

/** The questions of a term test with one student's marks. */
export default handler({ reads, isZipRequired: 0 }, (asked, school) => {
  const found = paperEntry(school, asked.scheduleUserId, asked.studentId)
  const { questionMarks } = found.entry
  // A question without a mark and one marked 0 both show a score of 0, but only the second counts
  // as attempted, because the flag tests whether the key exists. The text is sent as Base64 of its
  // UTF-8 bytes.
  const questions = found.assessment.test.questions.map(question => ({
    ...studentFields(school, found),
    questionId: question.id,
    questionText: Buffer.from(question.text).toString('base64'),
    maxScore: maximumOf(question).toFixed(2),
    obtainedScore: String(questionMarks[question.id] ?? 0),
    attempted: flag(question.id in questionMarks),
  }))
  return json({ questionWise: listOrBlank(questions) })
})

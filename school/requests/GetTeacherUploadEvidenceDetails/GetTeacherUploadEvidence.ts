/*
 * Answers with one row for each student of a section in a test, made of the shared studentFields,
 * the answer sheet and a flag for question marks. Sheets are looked up by the id of the student's
 * entry.
 */
import { flag, listOrBlank } from '../../assessments/assessmentFacts'
import { answerSheets, assessmentValues, hasQuestionMarks, studentFields, studentsOfSection } from '../../assessments/paperMarks'
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { json } from '../../soap/replies'
import { id } from '../../soap/values'

const reads = child('GetTeacherUploadEvidence', attributes({ ...assessmentValues, sectionId: id }))

/** A section's students in a term test, with their answer sheets. */
export default handler({ reads, isZipRequired: 0 }, (asked, school) => {
  const students = studentsOfSection(school, asked).map(found => {
    const sheet = answerSheets(school).get(found.entry.id)
    // The sheet is spread last, so its values replace the blank ones. Without a sheet the spread
    // adds nothing, and both paths stay empty.
    const evidence = { isUploaded: sheet ? 1 : 0, href: '', filePath: '', ...sheet }
    return { ...studentFields(school, found), ...evidence, qAttempted: flag(hasQuestionMarks(found.entry)) }
  })
  return json({ studentDetails: listOrBlank(students) })
})

/*
 * Answers with one row for each student that studentsOfSection finds for the requested test and
 * section. A row consists of the shared studentFields and a flag that tells whether the entry has
 * marks for questions.
 */
import { flag, listOrBlank } from '../../assessments/assessmentFacts'
import { assessmentValues, hasQuestionMarks, studentFields, studentsOfSection } from '../../assessments/paperMarks'
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { json } from '../../soap/replies'
import { exactly, id } from '../../soap/values'

/**
 * GetTeacherUploadEvidence.ts spreads the same assessmentValues into its reader, so a change to
 * them alters both requests.
 */
const reads = child('GetFASAForStudent', attributes({ ...assessmentValues, sectionId: id, isQuestionWise: exactly('0') }))

/** The totals of a section's students in a term test. */
export default handler({ reads, isZipRequired: 0 }, (asked, school) => {
  const students = studentsOfSection(school, asked).map(found => ({
    ...studentFields(school, found),
    questionAttempted: flag(hasQuestionMarks(found.entry)),
  }))
  return json({ studentWise: listOrBlank(students) })
})

/*
 * Finds the schedule entry that the upload names, checks it, and stores the file's reference under
 * the entry's id. The outcome tells the client whether it was stored.
 */
import { answerSheets, outcome, paperEntry } from '../../assessments/paperMarks'
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { anyText, anything, id } from '../../soap/values'

const reads = child(
  'PenAndPaperFileSubmit',
  attributes({ UserId: id, AssessmentID: id, ScheduleUserId: id, Href: anything, Path: anyText }),
)

/** Records an uploaded file as a student's answer sheet, in place of an earlier one. */
export default handler({ reads, isZipRequired: 0 }, (asked, school) => {
  const { assessment, entry } = paperEntry(school, asked.ScheduleUserId)
  // The entry must belong to the named assessment; otherwise, or if the school refuses the entry,
  // nothing is stored.
  const isAccepted = assessment.id === asked.AssessmentID && !school.refusedEntries.includes(entry.id)
  if (isAccepted) answerSheets(school).set(entry.id, { href: asked.Href, filePath: asked.Path })
  return outcome(isAccepted)
})

import type { Change } from '../changes'
import { Refusal } from '../Refusal'
import { changeEntry, findEntry } from '../schedules/scheduleStore'

/** A colleague gives a student other `marks` for the question `questionId` of a test. */
const questionMark: Change = (school, { scheduleUserId, questionId, marks }) => {
  const found = findEntry(school, String(scheduleUserId))
  if (!found) throw new Refusal('No student has this scheduleUserId')
  changeEntry(school, found, { questionMarks: { ...found.entry.questionMarks, [String(questionId)]: Number(marks) } })
}

export default questionMark

import type { Change } from '../changes'
import { Refusal } from '../Refusal'
import { changeEntry, findEntry } from '../schedules/scheduleStore'

/** A colleague chooses the level `levelId` for a student on the rubric `rubricId`. */
const level: Change = (school, { scheduleUserId, rubricId, levelId }) => {
  const found = findEntry(school, String(scheduleUserId))
  if (!found) throw new Refusal('No student has this scheduleUserId')
  changeEntry(school, found, { grades: { ...found.entry.grades, [String(rubricId)]: String(levelId) } })
}

export default level

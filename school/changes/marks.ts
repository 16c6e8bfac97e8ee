/*
 * Looks up a student's entry and passes on only the fields the request names; an unknown id is
 * refused before anything changes.
 */
import type { Change } from '../changes'
import { Refusal } from '../Refusal'
import { changeEntry, findEntry } from '../schedules/scheduleStore'

/** A colleague gives a student other `marks` or `remarks`. */
const marks: Change = (school, { scheduleUserId, marks, remarks }) => {
  const found = findEntry(school, String(scheduleUserId))
  if (!found) throw new Refusal('No student has this scheduleUserId')
  // An omitted field must stay out of the patch, since `Number(undefined)` would be NaN.
  changeEntry(school, found, {
    ...(marks !== undefined && { marks: Number(marks) }),
    ...(remarks !== undefined && { remarks: String(remarks) }),
  })
}

export default marks

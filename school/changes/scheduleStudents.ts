/*
 * Replaces a schedule's students with those of its own section whose ids are listed.
 */
import type { Change } from '../changes'
import { Refusal } from '../Refusal'
import { schedulesOf, setStudents } from '../schedules/scheduleStore'
import { rosterOf } from '../world/find'

/** A colleague gives the schedule with this `scheduleId` exactly the students in `studentIds`. */
const scheduleStudents: Change = (school, { scheduleId, studentIds }) => {
  const schedule = schedulesOf(school).find(({ id }) => id === String(scheduleId))
  if (!schedule || !Array.isArray(studentIds)) throw new Refusal('Name a schedule and its students')
  const { students } = rosterOf(school.world, schedule.sectionId)
  // Filtering the roster keeps its order and ignores duplicates and ids from other sections; ids
  // must be strings, as `includes` converts nothing.
  setStudents(
    school,
    schedule,
    students.filter(({ id }) => studentIds.includes(id)),
  )
}

export default scheduleStudents

/*
 * Appends a student to a section's roster by building a new world around it.
 */
import type { Change } from '../changes'
import { rosterOf } from '../world/find'

/** A student called `name` joins the section `sectionId`. */
const newStudent: Change = (school, { sectionId, name }) => {
  const joined = rosterOf(school.world, String(sectionId))
  // The id is the section's id plus the next place in two digits: after nine students, section
  // 17901 gets 1790110.
  const student = { id: `${joined.sectionId}${String(joined.students.length + 1).padStart(2, '0')}`, name: String(name) }
  school.changeWorld(world => ({
    ...world,
    rosters: world.rosters.map(roster => (roster === joined ? { ...roster, students: [...roster.students, student] } : roster)),
  }))
}

export default newStudent

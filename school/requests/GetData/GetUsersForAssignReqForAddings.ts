/*
 * Zips a section's students for one schedule, flagging those who already have it. The list comes
 * from the section's roster and not from the schedule's entries, so students without the schedule
 * appear too, with Selected as 0.
 */
import { requestedSchedule, scheduleValues } from '../../assigning/requestedSchedule'
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { status, zip } from '../../soap/replies'
import { xml } from '../../soap/xml'
import { rosterOf } from '../../world/find'

const reads = child('GetUsersForAssignReqForAdding', attributes(scheduleValues))

/** Lists a section's students, and marks those who have the schedule. */
export default handler({ reads }, (asked, school) => {
  const { course, schedule } = requestedSchedule(school, asked)
  if (!schedule) return status('E001', 'There is no such schedule')
  // Ids are compared, not student objects. A schedule without entries gives an empty set, and then
  // nobody is selected.
  const assigned = new Set(schedule.entries.map(({ student }) => student.id))
  const users = rosterOf(school.world, course.sectionId).students.map(
    ({ id, name }) => xml`<User Id="${id}" Name="${name}" Selected="${assigned.has(id) ? 1 : 0}"/>`,
  )
  return zip(xml`
    <Teacher UserId="${course.teacherId}"><ClassSection id="${course.sectionId}"><Subject Id="${course.subjectId}">
      <Schedule ScheduleId="${schedule.id}">${users}</Schedule>
    </Subject></ClassSection></Teacher>`)
})

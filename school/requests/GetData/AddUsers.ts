import { addUserDocument, addUserRefusal } from '../../assigning/addUserReply'
import { studentsOf } from '../../assigning/recipients'
import { requestedSchedule, scheduleValues } from '../../assigning/requestedSchedule'
import { handler } from '../../handler'
import { setStudents } from '../../schedules/scheduleStore'
import { attributes, child } from '../../soap/readers'
import { zip } from '../../soap/replies'
import { exactly, idList } from '../../soap/values'
import type { Schedule } from '../../world/types/scheduleTypes'
import type { Student } from '../../world/types/studentTypes'

const GRACE_MS = 30 * 60_000

const reads = child('AddUser', attributes({ ...scheduleValues, UserIds: idList, Type: exactly('Test') }))

/** Gives a test schedule exactly the listed students. Those who stay keep their entries. */
export default handler({ reads }, (asked, school) => {
  const { course, schedule } = requestedSchedule(school, asked)
  const students = studentsOf(school.world, course.sectionId, asked.UserIds)
  if (!schedule || !allowsChange(schedule, students, school.now)) return zip(addUserRefusal(course, 'E001'))
  return zip(addUserDocument(school, course, [setStudents(school, schedule, students)]))
})

/** Once a test has started nobody can be removed, and students can be added for half an hour. */
function allowsChange({ start, end, entries }: Schedule, students: readonly Student[], now: number): boolean {
  const keepsAll = entries.every(({ student }) => students.some(({ id }) => id === student.id))
  return now <= start || (keepsAll && now <= Math.min(start + GRACE_MS, end))
}

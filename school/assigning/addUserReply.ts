// The document that answers `Assign` and `AddUsers`. It repeats the ids that were asked for.
import type { School } from '../handler'
import type { Course } from '../schedules/course'
import { reportElement } from '../schedules/reportElements'
import { type Xml, xml } from '../soap/xml'
import type { Schedule } from '../world/types/scheduleTypes'

/** Confirms the schedules. */
export const addUserDocument = ({ now }: School, course: Course, schedules: readonly Schedule[]) =>
  addUser(
    course,
    'S001',
    schedules.map(schedule => (schedule.item.kind === 'resource' ? sharedResource(schedule) : reportElement(schedule, now))),
  )

/** "S999" says that the students have the work already. */
export const addUserRefusal = (course: Course, status: string) => addUser(course, status, [])

const addUser = ({ teacherId, sectionId, subjectId }: Course, status: string, reports: readonly Xml[]) => xml`
  <Teacher UserId="${teacherId}"><ClassSection id="${sectionId}"><Subject Id="${subjectId}">
    <AddUsers><AddUser Status="${status}">${reports}</AddUser></AddUsers>
  </Subject></ClassSection></Teacher>`

function sharedResource({ id, entries }: Schedule): Xml {
  const students = entries.map(
    entry => xml`<UserDetails StudentID="${entry.student.id}" ScheduleUserID="${entry.id}" UserFullName="${entry.student.name}"/>`,
  )
  return xml`<LearningResReport LearningResId="${id}">${students}</LearningResReport>`
}

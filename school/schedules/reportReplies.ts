import { handler, type School } from '../handler'
import { attributes, child } from '../soap/readers'
import { type Reply, zip } from '../soap/replies'
import { exactly, id } from '../soap/values'
import { xml } from '../soap/xml'
import type { Schedule, ScheduleKind } from '../world/types/scheduleTypes'
import { belongsTo, type Course } from './course'
import { reportElement } from './reportElements'
import { schedulesOf } from './scheduleStore'

const courseValues = { userid: id, classSectionId: id, subjectId: id }
export const allSchedules = { ...courseValues, Status: exactly('all'), DaysCount: exactly('0') }
export const pendingSchedules = { ...courseValues, Status: exactly('pending'), DaysCount: exactly('10') }

export const courseIn = (asked: Record<keyof typeof courseValues, string>): Course => ({
  teacherId: asked.userid,
  sectionId: asked.classSectionId,
  subjectId: asked.subjectId,
})

/** Reports the wanted schedules of a course. The reply repeats the ids that were asked for, even when it holds no schedule. */
export function reportReply(school: School, course: Course, isWanted: (schedule: Schedule) => boolean): Reply {
  const schedules = schedulesOf(school).filter(belongsTo(school, course)).filter(isWanted)
  const reports = schedules.map(schedule => reportElement(schedule, school.now))
  return zip(xml`<ClassSection id="${course.sectionId}"><Subject id="${course.subjectId}">${reports}</Subject></ClassSection>`)
}

/** The handler of a request for all schedules of these kinds. */
export const allOfKinds = (element: string, kinds: readonly ScheduleKind[]) =>
  handler({ reads: child(element, attributes(allSchedules)) }, (asked, school) =>
    reportReply(school, courseIn(asked), ({ item }) => kinds.includes(item.kind)),
  )

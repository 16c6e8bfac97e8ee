import type { School } from '../handler'
import { Refusal } from '../Refusal'
import { belongsTo } from '../schedules/course'
import { schedulesOf } from '../schedules/scheduleStore'
import { id } from '../soap/values'
import type { ScheduleKind } from '../world/types/scheduleTypes'

export const scheduleValues = { UserId: id, ClassSectionId: id, SubjectId: id, ScheduleId: id }

/** Finds the schedule that a request names. It is undefined once withdrawn; one of another course or kind is refused. */
export function requestedSchedule(school: School, asked: Record<keyof typeof scheduleValues, string>, kind: ScheduleKind = 'test') {
  const course = { teacherId: asked.UserId, sectionId: asked.ClassSectionId, subjectId: asked.SubjectId }
  const isOfCourse = belongsTo(school, course)
  const schedule = schedulesOf(school).find(each => each.id === asked.ScheduleId)
  if (schedule && !(isOfCourse(schedule) && schedule.item.kind === kind)) throw new Refusal(`The schedule is no ${kind} of this course`)
  return { course, schedule }
}

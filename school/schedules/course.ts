import type { School } from '../handler'
import { Refusal } from '../Refusal'
import { teacherOf } from '../world/find'
import type { Schedule } from '../world/types/scheduleTypes'
import type { World } from '../world/world'

/** A teacher's subject in a section, as a request names it. `subjectId` is the id of the subject or of its plan. */
export interface Course {
  teacherId: string
  sectionId: string
  subjectId: string
}

export function classOfSection({ classes }: World, sectionId: string) {
  const schoolClass = classes.find(({ sections }) => sections.some(({ id }) => id === sectionId))
  if (!schoolClass) throw new Refusal('The school has no section of this id')
  return schoolClass
}

/** Finds a section's subject by its own id or that of its plan. */
export function planOf(world: World, sectionId: string, subjectId: string) {
  const plan = classOfSection(world, sectionId).subjects.find(each => [each.id, each.subjectId].includes(subjectId))
  if (!plan) throw new Refusal('The section has no subject of this id')
  return plan
}

/** Returns a test of whether a schedule belongs to the course. Refuses a course that does not exist. */
export function belongsTo({ world }: School, { teacherId, sectionId, subjectId }: Course): (schedule: Schedule) => boolean {
  teacherOf(world, teacherId)
  const plan = planOf(world, sectionId, subjectId)
  return schedule => schedule.teacherId === teacherId && schedule.sectionId === sectionId && schedule.planId === plan.id
}

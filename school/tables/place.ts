import type { SchoolClass, SubjectPlan } from '../world/types/classTypes'

/** A subject plan with its class, and the teacher for whom rows are built. */
export interface Place {
  userId: string
  schoolClass: SchoolClass
  plan: SubjectPlan
}

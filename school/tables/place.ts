import type { SchoolClass, SubjectPlan } from '../world/types/classTypes'

/** What is taught where, and to whom its rows go. */
export interface Place {
  userId: string
  schoolClass: SchoolClass
  plan: SubjectPlan
}

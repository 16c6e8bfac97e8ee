import type { SchoolClass, SubjectPlan } from '../world/types/classTypes'

/** A subject plan with its class, and the teacher for whom rows are built. */
export interface Place {
  userId: string
  schoolClass: SchoolClass
  plan: SubjectPlan
  /** The periods of today, by the id of their lesson. Left out, no lesson names one. */
  periodIds?: ReadonlyMap<string, string>
}

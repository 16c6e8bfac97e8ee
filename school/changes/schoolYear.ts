import type { Change } from '../changes'
import type { SchoolClass } from '../world/types/classTypes'
import type { World } from '../world/world'
import { withNewSubject } from './newSubject'

/**
 * A new school year begins, while the clock stays as it is. Every subject has a new plan with the same chapters in place of last
 * year's, which the platform still lists as given up, and class VII has one subject more.
 */
const schoolYear: Change = school => school.changeWorld(world => withNewSubject(withNewPlans(world)))

const withNewPlans = (world: World): World => ({
  ...world,
  classes: world.classes.map(withPlansOfNextYear),
  activities: world.activities.map(activity => ({ ...activity, planId: planOfNextYear(activity.planId) })),
})

const withPlansOfNextYear = (schoolClass: SchoolClass): SchoolClass => ({
  ...schoolClass,
  subjects: schoolClass.subjects.map(plan => ({ ...plan, id: planOfNextYear(plan.id) })),
  formerPlanIds: [...(schoolClass.formerPlanIds ?? []), ...schoolClass.subjects.map(({ id }) => id)],
})

/** Plan 1701 is followed by 1721. */
const planOfNextYear = (id: string) => String(Number(id) + 20)

export default schoolYear

import { Refusal } from '../Refusal'
import { teacherOf } from '../world/find'
import type { World } from '../world/world'
import type { Place } from './place'
import { findPlan } from './planContent'

/** Returns the subject plan that a request names. Refuses an unknown teacher, and a plan of another class. */
export function requestedPlace(
  world: World,
  { userId, classId, planClassId }: Record<'userId' | 'classId' | 'planClassId', string>,
): Place {
  const place = findPlan(world, planClassId)
  if (place?.schoolClass.id !== classId) throw new Refusal('The class has no plan of this id')
  return { ...place, userId: teacherOf(world, userId).id }
}

/*
 * Builds one fixed subject, gives it a plan in each class of the name `CLASS`, and adds the
 * activities of that plan to the world. The step from world to world is exported, so that it can
 * follow other steps within a single change.
 */
import type { Change } from '../changes'
import { activitiesFor } from '../world/activities'
import { chapter, planFor, subject, worksheet } from '../world/build'
import type { World } from '../world/world'

const CLASS = 'VII'

const computerScience = subject(
  'Computer Science',
  '#00838f',
  chapter('How Computers Count', worksheet('Write your age in binary')),
  chapter('Step by Step', worksheet('A recipe for a robot')),
)

/** The office adds the subject "Computer Science" to class VII. */
const newSubject: Change = school => school.changeWorld(withNewSubject)

export function withNewSubject(world: World): World {
  const changed = world.classes.map(schoolClass => {
    if (schoolClass.name !== CLASS) return schoolClass
    // Ids are compared as numbers; if the highest is 1705, the new plan gets 1706.
    const last = Math.max(...schoolClass.subjects.map(({ id }) => Number(id)))
    return { ...schoolClass, subjects: [...schoolClass.subjects, planFor(schoolClass, { ...computerScience, id: String(last + 1) })] }
  })
  // Only the new subject is kept here, as passing the others too would add activities for them
  // again.
  const added = changed.filter(({ name }) => name === CLASS).map(each => ({ ...each, subjects: each.subjects.slice(-1) }))
  return { ...world, classes: changed, activities: [...world.activities, ...activitiesFor(added, {})] }
}

export default newSubject

// Quizzes and placement tests name a section by its `SectionId`, which is the class section's id with a 0 appended.
import { schedulesOfTest } from '../assessments/assessmentFacts'
import type { School } from '../handler'
import { Refusal } from '../Refusal'
import type { Section } from '../world/types/classTypes'
import type { Test } from '../world/types/testTypes'
import type { World } from '../world/world'

export const wireIdOf = ({ id }: Pick<Section, 'id'>) => `${id}0`

/** Finds a section and its class by `SectionId`. */
export function sectionWithWireId({ classes }: World, wireId: string) {
  for (const schoolClass of classes) {
    const section = schoolClass.sections.find(each => wireIdOf(each) === wireId)
    if (section) return { schoolClass, section }
  }
  throw new Refusal('The school has no section of this id')
}

/** A section has at most one schedule of a placement test. */
export const placementSchedule = (school: School, test: Test, { id }: Section) =>
  schedulesOfTest(school, test).find(({ sectionId }) => sectionId === id)

export const findPlacementTest = ({ assessments }: World, assetId: string) =>
  assessments.find(({ kind, test }) => kind === 'placement' && test.id === assetId)

/*
 * Bundles the tests of one subject plan into a single zip. Each chapter gives a test element, a
 * section element and its packed questions, and the question files of all chapters are merged into
 * one map beside the document. A plan id that isn't found ends in undefined instead of an empty
 * package.
 */
import { packedQuestions } from '../questions/questionElements'
import { zip } from '../soap/replies'
import { xml } from '../soap/xml'
import { findPlan } from '../tables/planContent'
import type { Test } from '../world/types/testTypes'
import type { World } from '../world/world'
import type { ZipContent } from '../zips'
import { testElement } from './listElements'

/** Builds the package with a subject plan's tests, their sections, questions and pictures. */
export function testMetadataPackage(world: World, planId: string): ZipContent | undefined {
  const place = findPlan(world, planId)
  if (!place) return undefined
  const { chapters } = place.plan
  // The test goes under the first concept of its chapter, or under '0' if the chapter has none.
  const tests = chapters.map(chapter => testElement({ ...chapter.test, conceptId: chapter.concepts[0]?.id ?? '0' }, chapter, place))
  const packed = chapters.map(({ test }) => packedQuestions(test))
  const sections = chapters.map(({ test }) => sectionElement(test))
  const document = xml`<Tests>${tests}</Tests><Sections>${sections}</Sections>${packed.map(({ elements }) => elements)}`
  // Files merge by name: if two chapters name the same file, the later one's content stays.
  return zip(document, Object.assign({}, ...packed.map(({ files }) => files))).zip
}

const sectionElement = ({ id, questions, minutes }: Test) => xml`
  <Section SectionId="1" AssetId="${id}" SectionName="Section A" SectionInstruction="Answer all questions."
    NumberOfQuestions="${questions.length}" SectionTime="${minutes}" SectionOrder="1"/>`

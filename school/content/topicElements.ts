/*
 * Flattens the two levels of a plan into one list, where only `parentId` keeps the hierarchy: '0'
 * for a chapter, the chapter's id for its concepts.
 */
import { xml } from '../soap/xml'
import type { Concept, SubjectPlan } from '../world/types/classTypes'

/** The `topics` element of a plan: its chapters, each followed by its concepts. */
export function topicElements(plan: SubjectPlan) {
  // `orderId` counts from 0, `orderString` from 1: index 9 gives "9" and "0010".
  const element = ({ id, title }: Concept, parentId: string, index: number) => xml`
    <topic topicId="${id}" topicName="${title}" description="" imagepath="" subjectId="${plan.subjectId}" planclasId="${plan.id}"
      parentId="${parentId}" orderId="${index}" orderString="${String(index + 1).padStart(4, '0')}"/>`
  const topics = plan.chapters.flatMap((chapter, index) => [
    element(chapter, '0', index),
    ...chapter.concepts.map((concept, position) => element(concept, chapter.id, position)),
  ])
  return xml`<topics>${topics}</topics>`
}

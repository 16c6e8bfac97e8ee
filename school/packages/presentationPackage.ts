/*
 * Turns a chapter into three slides: title, concepts and the questions of all lesson stages.
 * Without a chapter, the last two slides keep just their headings.
 */
import type { PlacedResource } from '../world/resourceFiles'
import { slideDeck } from './slideDeck'

export default async function presentationPackage({ schoolClass, plan, chapter, resource }: PlacedResource) {
  const slides = [
    { heading: resource.title, lines: [`${plan.name}, Class ${schoolClass.name}`, chapter?.title ?? ''] },
    { heading: 'Today', lines: chapter?.concepts.map(({ title }) => title) ?? [] },
    { heading: 'Talk in your group', lines: chapter?.lesson.stages.flatMap(({ questions }) => questions) ?? [] },
  ]
  return { 'slides.pptx': await slideDeck(slides) }
}

/*
 * Turns a placed resource into a one-file package. A title found in the table gets its ready-made
 * PDF through mediaFile; other titles get a generated page of numbered tasks.
 */
import type { PlacedResource } from '../world/resourceFiles'
import { mediaFile } from './mediaFile'
import { pdfDocument } from './pdfDocument'
import { exercises, exercisesOn } from './texts/exercises'

/** Devanagari needs an embedded font, so these were typeset beforehand. */
const typeset: Record<string, string> = {
  'बिल्ली में रंग भरो': 'colouring.pdf',
  'शब्द और अर्थ': 'meanings.pdf',
  'सही सर्वनाम चुनो': 'pronouns.pdf',
  शब्दरूपाणि: 'wordForms.pdf',
}

export default async function worksheetPackage(placed: PlacedResource) {
  const file = typeset[placed.resource.title]
  return { 'worksheet.pdf': file ? await mediaFile(file) : worksheet(placed) }
}

function worksheet({ schoolClass, plan, chapter, resource }: PlacedResource): Uint8Array {
  // A resource without a chapter takes its plan's name as the topic. The topic also fills the
  // general tasks, which are used when no tasks are listed under the title.
  const topic = chapter?.title ?? plan.name
  return pdfDocument({
    heading: resource.title,
    subheading: `Class ${schoolClass.name} · ${plan.name} · ${topic}`,
    colour: plan.colour,
    paragraphs: (exercises[resource.title] ?? exercisesOn(topic)).map((task, index) => `${index + 1}. ${task}`),
    answerLines: 3,
  })
}

import { Xml, xml } from '../soap/xml'
import type { Chapter, SchoolClass, SubjectPlan } from '../world/types/classTypes'
import type { Stage } from '../world/types/lessonTypes'

/** The stages that a lesson may have, by their codes. */
export const stageNames: Record<string, string> = {
  E0011: 'Warm Up',
  E0012: 'Procedure',
  E0015: 'Wrap Up',
  E0016: 'Homework',
}

/** Builds the metadata document with a lesson's stages. Their content is escaped markup. */
export const metadataDocument = (schoolClass: SchoolClass, plan: SubjectPlan, { title, concepts, lesson }: Chapter): string =>
  xml`<metadata>
    <subject>${plan.name}</subject>
    <class>${schoolClass.name}</class>
    <theme>${title}</theme>
    <noofhours>${lesson.hours}</noofhours>
    <concepts>${concepts.map(concept => xml`<concept>${concept.title}</concept>`)}</concepts>
    <keyconcept>What the children know from earlier years.</keyconcept>
    <learningobjective>${lesson.outcomes.join('. ')}</learningobjective>
    <resourcecategory>${lesson.stages.map(stageElement)}</resourcecategory>
  </metadata>`.text.replace(/\n\s*/g, '')

const stageElement = ({ code, minutes, setting, questions, description }: Stage) => {
  const asked = questions.length ? xml`<ol>${questions.map(question => xml`<li>${question}</li>`)}</ol>`.text : ''
  const name = new Xml(code)
  return xml`<${name} duration="${minutes}" classsetting="${setting}" questionsasked="${asked}">${xml`<p>${description}</p>`.text}</${name}>`
}

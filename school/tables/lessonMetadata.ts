import { Xml, xml } from '../soap/xml'
import { bullets, steps } from '../world/lessons/lessonDrafts'
import type { Chapter, SchoolClass, SubjectPlan } from '../world/types/classTypes'
import type { Lesson, Stage } from '../world/types/lessonTypes'

/** The stages that a lesson may have, by their codes. */
export const stageNames: Record<string, string> = {
  E0011: 'Warm Up',
  E0012: 'Procedure',
  E0015: 'Wrap Up',
  E0016: 'Homework',
  E0017: 'Resources Required For Next session',
}

/** The lessons of a chapter that the app receives. */
export const sentLessons = ({ lesson, furtherLessons }: Chapter) => [lesson, ...furtherLessons].filter(({ status }) => status !== 'draft')

/** Builds the metadata document with a lesson's stages. Their content is escaped markup. */
export const metadataDocument = (
  schoolClass: SchoolClass,
  plan: SubjectPlan,
  { title, concepts, plan: { objectives } }: Chapter,
  lesson: Lesson,
): string =>
  xml`<metadata>
    <subject>${plan.name}</subject>
    <class>${schoolClass.name}</class>
    <theme>${title}</theme>
    <noofhours>${lesson.duration}</noofhours>
    <concepts>${concepts.map(concept => xml`<concept>${concept.title}</concept>`)}</concepts>
    <keyconcept>${lesson.prerequisites}</keyconcept>
    <learningobjective>${objectives.length ? bullets(...objectives) : ''}</learningobjective>
    <resourcecategory>${lesson.stages.map(stageElement)}</resourcecategory>
  </metadata>`.text.replace(/\n\s*/g, '')

/** The authoring tool gives a blank stage one space as its duration. */
function stageElement({ code, minutes, setting, questions, description, commonErrors = '', teachingTip = '' }: Stage) {
  const name = new Xml(code)
  const notes = xml`CommonErrors="${commonErrors}" TeachwithExcellence="${teachingTip}"`
  const asked = questions.length ? steps(...questions) : ' '
  return xml`<${name} duration="${minutes ?? ' '}" classsetting="${setting ?? ''}" questionsasked="${asked}" ${notes}>${description}</${name}>`
}

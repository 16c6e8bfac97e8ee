/*
 * Answers with one element for each of the world's assignment types, in their stored order, under
 * a single root in a zip. Nothing in the request influences the list.
 */
import { flag } from '../../assessments/assessmentFacts'
import { handler } from '../../handler'
import { child, nothing } from '../../soap/readers'
import { zip } from '../../soap/replies'
import { xml } from '../../soap/xml'

export default handler({ reads: child('getassessmenttype', nothing), isZipRequired: 1 }, (_, { world }) => {
  const types = world.assignmentTypes.map(
    ({ id, name, isGradable }) => xml`<assessmentType id="${id}" name="${name}" isGradable="${flag(isGradable)}"/>`,
  )
  return zip(xml`<assessmentTypes>${types}</assessmentTypes>`)
})

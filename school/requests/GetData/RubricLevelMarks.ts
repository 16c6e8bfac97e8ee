/*
 * Turns the shared list of rubric levels into one inline reply, the same for every caller.
 */
import { handler } from '../../handler'
import { nothing } from '../../soap/readers'
import { inline } from '../../soap/replies'
import { xml } from '../../soap/xml'
import { rubricLevels } from '../../world/rubrics'

/** What each level of an observation's rubric counts. */
export default handler({ reads: nothing, isZipRequired: 0 }, () => {
  // Marks are written with two decimals, so a level of 3 goes out as 3.00.
  const levels = rubricLevels.map(({ id, name, marks }) => xml`<RubricLevel id="${id}" Name="${name}" Marks="${marks.toFixed(2)}"/>`)
  return inline(xml`<RubricLevelMarks>${levels}</RubricLevelMarks>`)
})

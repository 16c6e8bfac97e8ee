/*
 * Rewrites the first question of one chapter test, leaving the other questions and chapters as
 * they are.
 */
import type { Change } from '../changes'
import { Refusal } from '../Refusal'
import { chapterPlaces, withChapters } from '../world/find'

/** An editor gives the first question of a chapter's test `testId` another `text`. */
const test: Change = (school, { testId, text }) => {
  // Checked first, because the mapping below would pass over an unknown id without a word.
  if (!chapterPlaces(school.world).some(({ chapter }) => chapter.test.id === testId))
    throw new Refusal('No chapter has a test of this testId')
  school.changeWorld(world =>
    withChapters(world, chapter => {
      if (chapter.test.id !== testId) return chapter
      // Index 0 is falsy, so only the first question takes the new text.
      const questions = chapter.test.questions.map((question, index) => (index ? question : { ...question, text: String(text) }))
      return { ...chapter, test: { ...chapter.test, questions } }
    }),
  )
}

export default test

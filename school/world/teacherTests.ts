import { numberedQuestions } from './questions/drafts'
import type { Creator } from './teacherContent'
import type { Chapter } from './types/classTypes'
import type { Test } from './types/testTypes'

export type ConceptTest = Test & { conceptId: string }

/** The tests that teachers have put together from a chapter's questions: one of their own, and a shared one for each concept. */
export function teacherTests({ id, title, concepts, test }: Chapter): Record<Creator, ConceptTest[]> {
  const made = (testId: string, name: string, conceptId: string, first: number): ConceptTest => ({
    id: testId,
    title: name,
    minutes: 10,
    conceptId,
    questions: numberedQuestions(testId, test.questions.slice(first, first + 3)),
  })
  return {
    own: concepts.slice(0, 1).map(concept => made(`${id}9171`, `Quick check: ${title}`, concept.id, 0)),
    shared: concepts.map((concept, index) => made(`${id}927${index + 1}`, `${concept.title} (revision)`, concept.id, index)),
  }
}

/*
 * Describes a test as a duration plus questions that carry their own keys.
 */
import type { Question } from './testQuestionTypes'

export interface Test {
  id: string
  title: string
  minutes: number
  questions: readonly Question[]
}

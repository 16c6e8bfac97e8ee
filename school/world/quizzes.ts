/*
 * Turns a short table of drafts into complete quizzes, each with its own test of objective
 * questions and a reward in coins.
 */
import { objectiveQuestionsOn, testWithId } from './assessments'
import type { Quiz } from './types/assessmentTypes'

/**
 * Only `id` and the optional `chapterId` reach the quiz unchanged. The other fields are taken out
 * first and feed the test or the reward.
 */
interface QuizDraft extends Pick<Quiz, 'id' | 'chapterId'> {
  title: string
  minutes: number
  coins: number
  /** Titles of the chapters whose questions it takes. */
  on: string[]
}

/**
 * `chapterId` files the quiz, while `on` picks the questions: 6601 lies in 170102 but also draws
 * on "Integers". 6603 has no chapter, and its 0 minutes mean no time limit.
 */
const drafts: QuizDraft[] = [
  { id: '6601', title: 'Fractions Face-off', chapterId: '170102', minutes: 15, coins: 50, on: ['Fractions and Decimals', 'Integers'] },
  { id: '6602', title: 'Kitchen Science Challenge', chapterId: '170202', minutes: 90, coins: 100, on: ['Heat', 'Acids, Bases and Salts'] },
  { id: '6603', title: "Friday's Word Wizards", minutes: 0, coins: 20, on: ['Reported Speech', "The Kite-Maker's Secret"] },
  { id: '6604', title: 'Integer Sprint', chapterId: '170101', minutes: 10, coins: 30, on: ['Integers'] },
]

/** All are written by `teacher`; the other teachers have none. */
export const quizzes: readonly Quiz[] = drafts.map(({ title, minutes, coins, on, ...quiz }) => ({
  ...quiz,
  authorId: '501',
  test: testWithId(quiz.id, title, minutes, objectiveQuestionsOn(...on)),
  reward: { type: 'Coins', amount: coins },
}))

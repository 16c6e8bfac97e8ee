/*
 * Makes three extra tests from the question bank, two without written answers and one on paper
 * that keeps them.
 */
import { isWritten } from './items'
import { numberedQuestions } from './questions/drafts'
import { questionsOn } from './questions/questionBank'
import type { QuestionDraft } from './types/testQuestionTypes'
import type { Test } from './types/testTypes'

/**
 * The test's id is also passed on to number its questions, so each test needs an id of its own.
 */
const test = (id: string, title: string, drafts: readonly QuestionDraft[]): Test => ({
  id,
  title,
  minutes: 20,
  questions: numberedQuestions(id, drafts),
})

/**
 * Drops the questions that `isWritten` picks out. What remains depends on the bank, so a chapter
 * with written questions alone would add nothing.
 */
const automaticOn = (...chapterTitles: string[]) => questionsOn(...chapterTitles).filter(question => !isWritten(question))

/** Tests of VII Mathematics that only seeded schedules use: every chapter's own test has written answers. */
export const scheduledTests = {
  automatic: test('9800701', 'Quick check: Lines and Angles', automaticOn('Lines and Angles')),
  revision: test('9800702', 'Practice: Integers and Fractions', automaticOn('Integers', 'Fractions and Decimals')),
  onPaper: test('9800703', 'Unit test: Fractions and Angles', questionsOn('Fractions and Decimals', 'Lines and Angles')),
}

/*
 * Finds the questions for chapters by title: the groups of all subjects are merged into one table,
 * and a title that is not in it gets three general questions.
 */
import type { QuestionDraft } from '../types/testQuestionTypes'
import { essay, trueFalse, veryShortAnswer } from './drafts'
import { earlyYearsQuestions } from './earlyYearsQuestions'
import { languageQuestions } from './languageQuestions'
import { mathematicsQuestions } from './mathematicsQuestions'
import { scienceQuestions } from './scienceQuestions'
import { socialStudiesQuestions } from './socialStudiesQuestions'

/**
 * If two subjects share a title, the later spread wins. `Partial` makes a lookup possibly
 * undefined, so the fallback is needed.
 */
const byChapter: Partial<Record<string, readonly QuestionDraft[]>> = {
  ...earlyYearsQuestions,
  ...languageQuestions,
  ...mathematicsQuestions,
  ...scienceQuestions,
  ...socialStudiesQuestions,
}

/** The questions on these chapters, in their order. A chapter of the generated school gets general ones. */
export const questionsOn = (...chapterTitles: readonly string[]): QuestionDraft[] =>
  chapterTitles.flatMap(title => byChapter[title] ?? generalQuestions(title))

/**
 * The title goes into the texts unchanged, quotation marks included.
 */
const generalQuestions = (title: string) => [
  trueFalse(`We can find examples for "${title}" outside school, too.`, true),
  veryShortAnswer(`Name two things that you learnt in "${title}".`),
  essay(`Explain "${title}" to a friend who missed the lesson.`),
]

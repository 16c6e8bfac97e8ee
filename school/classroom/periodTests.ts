import { plantsQuiz } from '../world/questions/plantsQuiz'
import { teacherTests } from '../world/teacherTests'
import type { Chapter } from '../world/types/classTypes'
import type { Test } from '../world/types/testTypes'

/** The tests that a period of this chapter offers as quizzes. */
export function testsInClass(chapter: Chapter): Test[] {
  const tests = [chapter.test, ...Object.values(teacherTests(chapter)).flat()]
  return (chapter.title === 'Nutrition in Plants' ? [plantsQuiz, ...tests] : tests).slice(0, 2)
}

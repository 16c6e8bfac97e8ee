import { plantsQuiz } from '../world/questions/plantsQuiz'
import { teacherTests } from '../world/teacherTests'
import type { Chapter } from '../world/types/classTypes'
import type { Test } from '../world/types/testTypes'

/** The tests that a period of this chapter offers as quizzes. */
export const testsInClass = (chapter: Chapter): Test[] =>
  [...(chapter.title === 'Nutrition in Plants' ? [plantsQuiz] : []), chapter.test, ...Object.values(teacherTests(chapter)).flat()].slice(
    0,
    2,
  )

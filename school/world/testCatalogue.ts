/*
 * Gathers tests from chapters, teachers, assessments, quizzes and the extra ones into a single
 * list, and tells whether a test offers hints.
 */
import { plantsQuiz } from './questions/plantsQuiz'
import { teacherTests } from './teacherTests'
import type { Test } from './types/testTypes'
import type { World } from './world'

/** Every test whose questions the school hands out. */
export const testsOf = ({ classes, assessments, quizzes, extraTests }: World): Test[] => [
  ...classes
    .flatMap(({ subjects }) => subjects.flatMap(({ chapters }) => chapters))
    .flatMap(chapter => [chapter.test, ...Object.values(teacherTests(chapter)).flat()]),
  ...[...assessments, ...quizzes].map(({ test }) => test),
  plantsQuiz,
  ...extraTests,
]

/**
 * One question with hints is enough; a test without questions gives false.
 */
export const allowsHints = ({ questions }: Test) => questions.some(({ hints }) => hints)

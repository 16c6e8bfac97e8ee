import type { Test } from './testTypes'

/** A test that the school sets for a whole class. Whether it is scheduled follows from the schedules of `test.id`, its asset id. */
export type Assessment = PlacementTest | TermTest

interface ClassAssessment {
  /** `assessmentId` */
  id: string
  test: Test
  classId: string
  /** 0 for the current academic year, 1 for the one before. */
  yearsAgo: number
}

/** A class has at most one in a year. */
export interface PlacementTest extends ClassAssessment {
  kind: 'placement'
}

/** Written on paper. */
export interface TermTest extends ClassAssessment {
  kind: 'formative' | 'summative'
  subjectId: string
  /** "FA1", "SA1" … */
  typeName: string
  /** Left out where the school has recorded none. */
  details?: { syllabus: readonly string[]; period: string }
}

/** A leaderboard quiz. It is assigned once it has a schedule. */
export interface Quiz {
  /** `assessmentID` */
  id: string
  /** 0 minutes means no time limit. */
  test: Test
  authorId: string
  /** Left out for a quiz outside all subjects. */
  chapterId?: string
  reward: { type: string; amount: number }
}

import type { Evaluation } from './OfflineActivityEvaluation.data'

/** The marks of each level as the school writes them, by level id. */
export type LevelMarks = ReadonlyMap<string, string>

/** A stored score as a running total. An empty one is 0. */
export const asTotal = (score: string) => (Number(score) || 0).toFixed(2)

/**
 * Chooses a level and moves the score by the difference; levels count in whole numbers. A score that would fall below
 * zero did not come from the levels, and becomes their sum.
 */
export function withLevel(evaluation: Evaluation, rubricId: string, levelId: string, levelMarks: LevelMarks): Evaluation {
  const marksOf = (id = '') => Number.parseInt(levelMarks.get(id) ?? '', 10) || 0
  const levels = new Map(evaluation.levels).set(rubricId, levelId)
  const moved = Number(asTotal(evaluation.score)) - marksOf(evaluation.levels.get(rubricId)) + marksOf(levelId)
  const total = moved < 0 ? [...levels.values()].reduce((sum, id) => sum + marksOf(id), 0) : moved
  return { ...evaluation, levels, score: total.toFixed(2) }
}

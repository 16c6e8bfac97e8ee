import type { ChosenLevels } from '../../../base/marks/rubrics'

/** The marks of each level as the school writes them, by level id. */
export type LevelMarks = ReadonlyMap<string, string>

/** A stored score as a running total. An empty one is 0. */
export const asTotal = (score: string) => (Number(score) || 0).toFixed(2)

/**
 * Moves a score by what the chosen levels count more than those before on the same rubrics. Levels count in whole numbers. The sum of all
 * levels would undo what a colleague has added, or counts in another way.
 */
export function movedTotal(score: string, before: ChosenLevels, chosen: ChosenLevels, levelMarks: LevelMarks): string {
  const marksOf = (id = '') => Number.parseInt(levelMarks.get(id) ?? '', 10) || 0
  const differences = [...chosen].map(([rubricId, id]) => marksOf(id) - marksOf(before.get(rubricId)))
  return differences.reduce((total, difference) => total + difference, Number(asTotal(score))).toFixed(2)
}

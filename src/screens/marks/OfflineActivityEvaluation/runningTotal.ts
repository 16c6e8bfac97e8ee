import type { ChosenLevels } from '../../../base/marks/rubrics'

/** The marks of each level as the school writes them, by level id. */
export type LevelMarks = ReadonlyMap<string, string>

/** A stored score as a running total. An empty one is 0. */
export const asTotal = (score: string) => (Number(score) || 0).toFixed(2)

/** Returns the sum of the chosen levels, which count in whole numbers. */
export const totalOf = (levels: ChosenLevels, levelMarks: LevelMarks) =>
  [...levels.values()].reduce((sum, id) => sum + (Number.parseInt(levelMarks.get(id) ?? '', 10) || 0), 0).toFixed(2)

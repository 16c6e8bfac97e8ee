import type { StoredKeys } from '../../../base/store/storedKeys'
import { type Direction, NEXT } from '../../../ui/paging/previousAndNext'

export type QuestionFilter = StoredKeys['ansunansSel']

/** The positions that Previous and Next visit, given which questions are answered. */
export const visitedPositions = (answered: readonly boolean[], filter: QuestionFilter) =>
  [...answered.keys()].filter(position => filter === 'all' || answered[position] === (filter === 'answered'))

/** The nearest visited position in a direction, if there is one. */
export const positionAfterStep = (visited: readonly number[], position: number, direction: Direction) =>
  direction === NEXT ? visited.find(other => other > position) : visited.findLast(other => other < position)

/** Which of the two buttons look enabled: none while there is nothing to step between. */
export const enabledSteps = (visited: readonly number[], position: number) => ({
  hasPrevious: visited.length > 1 && visited.some(other => other < position),
  hasNext: visited.length > 1 && visited.some(other => other > position),
})

import { NO_ANSWER } from '../kind'

/** What the kinds have in common whose answers the player neither records nor scores nor waits for. */
export const nothingRecorded = {
  recorded: () => NO_ANSWER,
  toRows: () => [],
  isAttempted: () => false,
  movesThatNeedAnswer: () => [],
  score: () => undefined,
}

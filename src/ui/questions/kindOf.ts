/*
 * Chooses the code that handles a question by its type number. The chosen kind reads the question
 * at once, and callers get it together with the body it made, falling back to a notice when either
 * is lacking.
 */
import * as types from '../../base/codes/questionTypes'
import type { Kind } from './kind'
import { blanks } from './kinds/blanks'
import { labelsOnPicture } from './kinds/labelsOnPicture'
import { listsOnPicture } from './kinds/listsOnPicture'
import { manyChoices } from './kinds/manyChoices'
import { match } from './kinds/match'
import { oneChoice } from './kinds/oneChoice'
import { sequence } from './kinds/sequence'
import { trueFalse } from './kinds/trueFalse'
import { unreadable } from './kinds/unreadable'
import { written } from './kinds/written'
import type { Question } from './question'

/**
 * The satisfies clause makes a question type without an entry a compile error, while Partial keeps
 * lookups of unknown numbers possibly undefined.
 */
const kinds: Partial<Record<number, Kind<unknown>>> = {
  [types.MULTIPLE_CHOICE_QUESTION]: oneChoice,
  [types.TRUE_FALSE_QUESTION]: trueFalse,
  [types.MULTIPLE_RESPONSE_QUESTION]: manyChoices,
  [types.FILL_IN_THE_BLANKS_QUESTION]: blanks,
  [types.MATCH_THE_FOLLOWING_QUESTION]: match,
  [types.HORIZONTAL_SEQUENCING_QUESTION]: sequence,
  [types.DROP_DOWN_QUESTION]: listsOnPicture,
  [types.DRAG_AND_DROP_QUESTION]: labelsOnPicture,
  [types.ESSAY_TYPE]: written,
  [types.LONG_ANSWER]: written,
  [types.VERY_SHORT_ANSWER]: written,
  [types.SOURCE_BASED]: written,
  [types.CASE_BASED_QUESTION]: written,
} satisfies Record<types.QuestionType, unknown>

/** Finds a question's kind and lets it read the question. One of an unknown type, or one that cannot be read, shows its text and a notice. */
export function kindOf(question: Question): { kind: Kind<unknown>; body: unknown } {
  const kind = kinds[question.type]
  const body = kind?.read(question)
  // The two belong together: the body's type is unknown here, so it may be passed only to the kind
  // returned with it.
  return kind && body ? { kind, body } : { kind: unreadable, body: question }
}

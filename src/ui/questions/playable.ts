import { html } from 'lit-html'
import { keyed } from 'lit-html/directives/keyed.js'
import * as types from '../../base/codes/questionTypes'
import { type Kind, NO_ANSWER } from './kind'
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
import type { PlayableQuestion, Question } from './question'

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

/** Reads a question once and binds it to its kind. One of an unknown type, or one that cannot be read, shows its text and a notice. */
export function playable(question: Question): PlayableQuestion {
  const kind = kinds[question.type]
  const body = kind?.read(question)
  return kind && body ? bind(kind, body) : bind(unreadable, question)
}

const bind = <Body>(kind: Kind<Body>, body: Body): PlayableQuestion => ({
  maximum: kind.maximum(body),
  isScored: kind.score(body, NO_ANSWER) !== undefined,
  recorded: rows => kind.recorded(body, rows),
  toRows: answer => kind.toRows(body, answer),
  isAttempted: answer => kind.isAttempted(body, answer),
  mayLeave: (answer, move) => !kind.movesThatNeedAnswer(body).includes(move) || kind.isAttempted(body, answer),
  score: answer => kind.score(body, answer),
  // Keyed, so that no control passes its focus or scroll position on to the next question.
  draw: answering => html`${keyed(body, kind.drawToAnswer(body, answering))}`,
})

import { html } from 'lit-html'
import { keyed } from 'lit-html/directives/keyed.js'
import { NO_ANSWER } from './kind'
import { kindOf } from './kindOf'
import type { PlayableQuestion, Question } from './question'

/** Reads a question once and binds it to its kind. */
export function playable(question: Question): PlayableQuestion {
  const { kind, body } = kindOf(question)
  return {
    maximum: kind.maximum(body),
    isScored: kind.score(body, NO_ANSWER) !== undefined,
    recorded: rows => kind.recorded(body, rows),
    toRows: answer => kind.toRows(body, answer),
    isAttempted: answer => kind.isAttempted(body, answer),
    mayLeave: (answer, move) => !kind.movesThatNeedAnswer(body).includes(move) || kind.isAttempted(body, answer),
    // Keyed, so that no control passes its focus or scroll position on to the next question.
    draw: answering => html`${keyed(body, kind.drawToAnswer(body, answering))}`,
  }
}

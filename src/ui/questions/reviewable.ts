import { html, type TemplateResult } from 'lit-html'
import { keyed } from 'lit-html/directives/keyed.js'
import { isMarkedByTeacher } from '../../base/codes/questionTypes'
import type { Media } from '../markup/mediaPaths'
import { kindOf } from './kindOf'
import type { Answer, Question, SubmittedRow } from './question'
import { questionFrame } from './questionFrame'

/** A question of any type, as a review works with it. */
export interface ReviewableQuestion {
  maximum: number
  isMarkedByTeacher: boolean
  submitted(rows: readonly SubmittedRow[]): Answer
  drawForReview(answer: Answer, media: Media): TemplateResult
  /** Draws the question with its right answers, for the kinds that can show them. */
  drawKey(media: Media): TemplateResult
}

/** Reads a question of a review package once and binds it to its kind. */
export function reviewable(question: Question): ReviewableQuestion {
  const { kind, body } = kindOf(question)
  return {
    maximum: kind.maximumInReview?.(body) ?? kind.maximum(body),
    isMarkedByTeacher: isMarkedByTeacher(question.type),
    submitted: rows => kind.submitted(body, rows),
    // Keyed, so that no picture passes its scroll position on to the next question.
    drawForReview: (answer, media) => html`${keyed(body, kind.drawForReview(body, answer, media))}`,
    drawKey: media => html`${keyed(body, kind.drawKey?.(body, media) ?? questionFrame(question, media, {}))}`,
  }
}

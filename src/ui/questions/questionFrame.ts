import { html, nothing, type TemplateResult } from 'lit-html'
import { live } from 'lit-html/directives/live.js'
import type { Blank } from '../markup/blankBoxes'
import type { Media } from '../markup/mediaPaths'
import { questionMarkup } from '../markup/questionMarkup'
import type { Question } from './question'
import '../forms/selector.css'
import './question.css'

interface Parts {
  choices?: unknown
  drawBlank?(blank: Blank): TemplateResult
}

/** A question's text, and below it its choices. */
export const questionFrame = ({ id, text }: Question, media: Media, { choices, drawBlank }: Parts) => html`
  <div class="question">
    <div id="questionText">${questionMarkup(text.replaceAll('&nbsp;', ' '), media, { id: `question${id}`, drawBlank })}</div>
    ${choices ? html`<div id="questionChoice">${choices}</div>` : nothing}
  </div>`

/** A line that says how a question is answered. */
export const answerHint = (text: string) => html`<p class="answer-hint">${text}</p>`

export interface ListOption {
  key: string
  text: string
}

interface AnswerList {
  id: string
  label: string
  /** The text of the first option, which stands for no choice. */
  prompt: string
  options: readonly ListOption[]
  chosen: string
  choose(key: string): void
}

/** A drop-down list that may be left without a choice. */
export const answerList = ({ id, label, prompt, options, chosen, choose }: AnswerList) => html`
  <select
    id=${id}
    class="selector mtfRightHandSide ${chosen && 'chosen'}"
    aria-label=${label}
    @change=${({ target }: Event) => target instanceof HTMLSelectElement && choose(target.value)}
  >
    ${[{ key: '', text: prompt }, ...options].map(({ key, text }) => html`<option value=${key} .selected=${live(key === chosen)}>${text}</option>`)}
  </select>`

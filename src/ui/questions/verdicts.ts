// How a review shows what is right and wrong: always by a sign as well as by colour.
import { html, nothing } from 'lit-html'
import type { Blank } from '../markup/blankBoxes'
import { icon } from '../pictures/icons'
import './verdicts.css'

/** Undefined stands for something that the student did not pick. */
type Verdict = boolean | undefined

export function verdictClass(isRight: Verdict): string {
  if (isRight === undefined) return ''
  return isRight ? 'right' : 'wrong'
}

export function verdictSign(isRight: Verdict) {
  if (isRight === undefined) return html`<span class="verdict-sign"></span>`
  return html`<span class="verdict-sign judged" role="img" aria-label=${isRight ? 'Right' : 'Wrong'}>${icon(isRight ? 'tick' : 'close')}</span>`
}

export const judgedBlank = ({ number }: Blank, text: string, isRight: boolean) =>
  html`<span id="FIB${number}" class="judged-blank ${verdictClass(isRight)}">${text}${verdictSign(isRight)}</span>`

export const judgedZone = (content: unknown, isRight: boolean, className: string) =>
  html`<div class="judged-zone ${className}">${content ?? nothing}${verdictSign(isRight)}</div>`

import { html, nothing } from 'lit-html'
import { isDragging } from '../drag/pickAndPlace'
import { icon } from '../pictures/icons'
import './previousAndNext.css'

export const PREVIOUS = 0
export const NEXT = 1
export type Direction = typeof PREVIOUS | typeof NEXT

interface Props {
  hasPrevious: boolean
  hasNext: boolean
  /** Also called by a dimmed button: the page keeps the move within its bounds, and may have something to record or to say. */
  move(direction: Direction): unknown
  /** What stands between the two buttons. */
  between?: unknown
  /** The question's position, where a double tap must not skip one. */
  position?: number
}

/** The buttons that step through the questions of a page. */
export function previousAndNext({ hasPrevious, hasNext, move, between, position }: Props) {
  const button = (direction: Direction, isEnabled: boolean, content: unknown) =>
    html`<button class=${direction === NEXT ? 'main' : ''} data-position=${position ?? nothing} aria-disabled=${!isEnabled} @click=${() => isDragging() || move(direction)}>${content}</button>`
  return html`
    <nav class="previous-and-next" aria-label="Questions">
      ${button(PREVIOUS, hasPrevious, html`<span id="prevButton">${icon('back')}</span>Previous`)}
      ${between}
      ${button(NEXT, hasNext, html`Next<span id="nextButton">${icon('next')}</span>`)}
    </nav>`
}

/*
 * Lets the browser's own scrolling hold the position: arrows and dots merely scroll the list, and
 * its scroll event then updates all buttons. No index is stored, so swiping and clicking can't get
 * out of step.
 */
import { html, type TemplateResult } from 'lit-html'
import './carousel.css'

interface Card {
  name: string
  content: TemplateResult
}

/** Cards side by side: on a phone they are swiped, with a dot for each; where there is more room, arrows move them. */
export const carousel = (label: string, cards: Card[]) => html`
  <div class="carousel">
    <button class="arrow" aria-label="Previous" disabled @click=${moveBy(-1)}>‹</button>
    <ul tabindex="0" aria-label=${label} @scroll=${showPosition}>${cards.map(({ content }) => html`<li>${content}</li>`)}</ul>
    <button class="arrow" aria-label="Next" @click=${moveBy(1)}>›</button>
    <div class="dots">
      ${cards.map(({ name }, index) => html`<button aria-label=${name} aria-current=${index === 0} @click=${moveTo(index)}></button>`)}
    </div>
  </div>`

const listOf = ({ currentTarget }: Event) => (currentTarget as Element).closest('.carousel')?.querySelector('ul')

/**
 * One step is the average width of a card: with three cards and a scroll width of 900, it is 300
 * to either side.
 */
const moveBy = (direction: 1 | -1) => (event: Event) => {
  const list = listOf(event)
  list?.scrollBy({ left: (direction * list.scrollWidth) / list.children.length })
}

/**
 * With "nearest", the page doesn't move vertically if the card is already in full view.
 */
const moveTo = (index: number) => (event: Event) => listOf(event)?.children[index]?.scrollIntoView({ block: 'nearest', inline: 'center' })

function showPosition({ currentTarget }: Event): void {
  const list = currentTarget as HTMLElement
  // Relies on the order in the template: both arrows first, then the dots.
  const [previous, next, ...dots] = list.parentElement?.querySelectorAll('button') ?? []
  // Runs from 0 to 1. With three cards the middle one is at 0.5, and 0.5 * 2 gives dot 1. The
  // margins of 0.01 allow for fractions of a pixel at the ends.
  const position = list.scrollLeft / (list.scrollWidth - list.clientWidth)
  if (previous) previous.disabled = position < 0.01
  if (next) next.disabled = position > 0.99
  for (const [index, dot] of dots.entries()) dot.ariaCurrent = String(index === Math.round(position * (dots.length - 1)))
}

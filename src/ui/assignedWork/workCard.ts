/*
 * Draws pieces of work as a list of cards, each with its heading, dates, counts and a ring chart
 * of the share done. The number of remaining students is worked out once and feeds both the counts
 * and the chart, so the two agree. Cards keep no state; a tap calls the open function that came
 * with the card.
 */
import { html, nothing } from 'lit-html'
import { circleChart } from '../charts/circleChart'
import { type IconName, icon } from '../pictures/icons'
import './workCard.css'

interface Figure {
  label: string
  count: number
}

/** A scheduled piece of work and how far its students are. Optional fields are drawn only when given. */
export interface WorkCard {
  icon: IconName
  caption?: string
  title: string
  period?: { start: string; end: string }
  total: number
  done: Figure
  /** Names the rest of the students. */
  remainingLabel: string
  evaluated?: Figure
  /** Adds a button that takes the tap, which otherwise the card's text does. */
  actionLabel?: string
  open(): unknown
}

export const workCardList = (cards: readonly WorkCard[]) => html`<ul class="cards work-cards">${cards.map(workCard)}</ul>`

function workCard(card: WorkCard) {
  const { caption, title, period, total, done, remainingLabel, evaluated, actionLabel } = card
  // Called on the card, so an implementation that uses this keeps its object.
  const open = () => card.open()
  // More done than the total leaves 0: a total of 10 with 12 done does not give -2.
  const remaining = { label: remainingLabel, count: Math.max(0, total - done.count) }
  const figures = [{ label: 'Total students:', count: total }, done, remaining, ...(evaluated ? [evaluated] : [])]
  // Only one button opens the card: the title, or the one with the action's label. The latter's
  // accessible name includes the title, which tells the buttons of several cards apart.
  return html`
    <li class="card work-card">
      <header>
        ${icon(card.icon)}
        <div>
          ${caption ? html`<p>${caption}</p>` : nothing}
          <h2>${actionLabel ? title : html`<button class="card-button" @click=${open}>${title}</button>`}</h2>
        </div>
      </header>
      ${period ? html`<div class="period">${date('Start', 'clock', period.start)}${date('End', 'flag', period.end)}</div>` : nothing}
      <dl>${figures.map(({ label, count }) => html`<dt>${label}</dt> <dd>${count}</dd> `)}</dl>
      ${plotDoNutChart(done.count, remaining.count, total)}
      ${actionLabel ? html`<button class="main" aria-label="${actionLabel}: ${title}" @click=${open}>${actionLabel}</button>` : nothing}
    </li>`
}

/**
 * An empty text draws nothing, so a period may show just one of its dates.
 */
const date = (label: string, sign: IconName, text: string) =>
  text ? html`<p>${icon(sign)}<span class="visually-hidden">${label} </span>${text}</p>` : nothing

function plotDoNutChart(done: number, remaining: number, total: number) {
  // A total of 0 gives 0% instead of NaN. Each share is rounded by itself, so the two may not add
  // up to 100: 1 of 8 gives 13% and 88%.
  const share = (count: number) => `${total ? Math.round((count * 100) / total) : 0}%`
  const segments = [
    { label: 'Submitted', value: done, text: share(done), colour: '#16a380' },
    { label: 'Yet to submit', value: remaining, text: share(remaining), colour: '#d1d3d4' },
  ]
  return circleChart({ label: 'Progress', segments, hasHole: true, figure: share(done), isStatic: true })
}

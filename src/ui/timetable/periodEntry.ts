/*
 * Draws the periods of a timetable as a list of cards. Highlighting and selection are independent:
 * the first marks the entry as current and gives its action button the main style, the second sets
 * the selected and pressed states. The caller holds both and has to render again after a change.
 */
import { html, nothing } from 'lit-html'
import { type PeriodMark, statusDot } from '../lists/statusDot'
import './periodEntry.css'

export interface PeriodEntry {
  id: string
  mark: PeriodMark
  /** Class section and subject. */
  heading: string
  time: string
  /** Texts by their labels. */
  details: Record<string, string>
  isHighlighted: boolean
  isSelected: boolean
  actionLabel: string
  open(): unknown
  /** Answers a tap on the entry itself. Left out where it cannot be selected. */
  select?: () => unknown
}

export const periodList = (entries: readonly PeriodEntry[]) => html`<ul class="cards periods">${entries.map(periodEntry)}</ul>`

/**
 * The heading becomes a button only if `select` is given. It stays beside the action button, not
 * around it, so one tap never runs both. The two callbacks are passed on directly and receive the
 * click event.
 */
const periodEntry = ({ id, mark, heading, time, details, isHighlighted, isSelected, actionLabel, open, select }: PeriodEntry) => html`
  <li id=${id} class="card period-entry" aria-current=${isHighlighted ? 'time' : nothing} ?data-selected=${isSelected}>
    <header>
      ${statusDot(mark)}
      <h3>${select ? html`<button class="card-button" aria-pressed=${isSelected} @click=${select}>${heading}</button>` : heading}</h3>
    </header>
    <dl>${Object.entries(details).map(([label, text]) => html`<div><dt>${label} : </dt><dd>${text}</dd></div>`)}</dl>
    <p><span class="visually-hidden">Time : </span>${time}</p>
    <button class=${isHighlighted ? 'main' : ''} aria-label="${actionLabel}: ${heading}, ${time}" @click=${open}>${actionLabel}</button>
  </li>`

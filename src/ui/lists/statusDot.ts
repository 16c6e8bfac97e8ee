import { html } from 'lit-html'
import './statusDot.css'

const labels = { upcoming: 'Yet to start', running: 'Ongoing', marked: 'Completed', unmarked: 'Not completed' }

export type PeriodMark = keyof typeof labels

/** A coloured dot for the state of a period, named for screen readers. */
export const statusDot = (mark: PeriodMark) =>
  html`<span class="status-dot" data-mark=${mark} role="img" aria-label=${labels[mark]} title=${labels[mark]}></span>`

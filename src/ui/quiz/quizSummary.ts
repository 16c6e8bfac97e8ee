/*
 * Draws the results of a class as two cards, the average and the counts by outcome, each with a
 * circle chart and a legend. Both are worked out from the same totals, and nothing is kept between
 * calls.
 */
import { html } from 'lit-html'
import { chartLegend } from '../charts/chartParts'
import { circleChart } from '../charts/circleChart'
import './quizViews.css'

export interface QuizTotals {
  students: number
  passed: number
  failed: number
  notAttempted: number
  /** Students who handed in and have no result yet. */
  unmarked: number
  /** In percent, with at most two decimals. Missing when there are no marks to earn. */
  average?: number
}

/**
 * Shared with the question report, so that both name and colour this group alike.
 */
export const NOT_MARKED_YET = { label: 'Not Marked Yet', colour: '#8f7cc0' }

/** The results of the whole class. */
export const quizSummary = (totals: QuizTotals) => html`<div class="quiz-cards">${performance(totals)}${details(totals)}</div>`

function performance({ students, average }: QuizTotals) {
  const figure = average === undefined ? '--' : `${average}%`
  // Rounding removes the tail of the subtraction: an average of 99.99 leaves 0.01 and not
  // 0.010000000000005116. Without an average both segments are 0, so the chart does not show a
  // full remainder.
  const rest = average === undefined ? 0 : Number((100 - average).toFixed(2))
  const segments = [
    { label: 'Average performance', value: average ?? 0, text: figure, colour: 'var(--accent)' },
    { label: 'Remaining', value: rest, text: `${rest}%`, colour: 'var(--line)' },
  ]
  return html`
    <section class="card">
      <h3>Performance summary</h3>
      ${circleChart({ label: 'Performance summary', segments, hasHole: true, figure })}
      ${chartLegend([
        { label: 'Average performance of a Class', colour: 'var(--accent)', text: figure },
        { label: 'No.of Students', colour: 'transparent', text: String(students) },
      ])}
    </section>`
}

function details({ students, passed, failed, notAttempted, unmarked }: QuizTotals) {
  const segments = [
    { label: 'Passed', value: passed, colour: '#4aa974' },
    { label: 'Failed', value: failed, colour: '#e0635a' },
    { label: 'Not Attempted', value: notAttempted, colour: '#b8bfd3' },
    ...(unmarked ? [{ ...NOT_MARKED_YET, value: unmarked }] : []),
  ]
  // The total joins only the legend; as a segment it would count every student twice in the chart.
  const counts = [...segments, { label: 'No. of Students', value: students, colour: 'transparent' }]
  return html`
    <section class="card">
      <h3>Detailed summary</h3>
      ${circleChart({ label: 'Detailed summary', segments })}
      ${chartLegend(counts.map(count => ({ ...count, text: String(count.value) })))}
    </section>`
}

/*
 * Shows the counts of a schedule as one or two cards, each a circle chart with its legend. The
 * first compares done with remaining; the second appears only when results are given. Both charts
 * get raw counts, while the percentages beside them come from `share` and refer to all students.
 */
import { html } from 'lit-html'
import { chartLegend } from '../charts/chartParts'
import { circleChart } from '../charts/circleChart'
import './studentSummary.css'

interface Count {
  label: string
  count: number
}

/** The counts of a schedule. A student may belong to none of the groups, so shares can add up to less than 100. */
export interface StudentSummary {
  total: number
  /** Students who submitted or read the work. */
  done: Count
  remaining: Count
  /** Adds the pie chart of results. */
  results?: { passed: number; failed: number; notAttempted: number }
}

export const studentSummary = (summary: StudentSummary) =>
  html`<section class="student-summary" aria-label="Summary">${submissions(summary)}${results(summary)}</section>`

/**
 * Gives two decimals, so 18 of 24 is "75.00". A total of 0 gives "0.00", where the division would
 * give NaN or Infinity.
 */
const share = (count: number, total: number) => (total ? (count / total) * 100 : 0).toFixed(2)

function submissions({ total, done, remaining }: StudentSummary) {
  const groups = [
    { ...done, colour: '#a99bbe' },
    { ...remaining, colour: '#d1d3d4' },
  ]
  // The order of `groups` matters: the first segment, the work done, also supplies the figure for
  // the chart.
  const segments = groups.map(({ label, count, colour }) => ({ label, colour, value: count, text: `${share(count, total)}%` }))
  const counts = groups.map(({ label, count, colour }) => ({ label, colour, text: String(count) }))
  return html`
    <div class="card">
      ${circleChart({ label: done.label, segments, hasHole: true, figure: segments[0]?.text })}
      ${chartLegend([...counts, { label: 'Total Students', colour: 'transparent', text: String(total) }])}
    </div>`
}

function results({ total, results }: StudentSummary) {
  // lit-html renders undefined as nothing, so the second card is simply left out.
  if (!results) return undefined
  const segments = [
    { label: 'Pass', value: results.passed, colour: '#8cc63f' },
    { label: 'Fail', value: results.failed, colour: '#ff3b2c' },
    { label: 'NA', value: results.notAttempted, colour: '#ffb62b' },
  ]
  // Divides by the total and not by the sum of the three: 10, 5 and 5 of 25 students give 40.00,
  // 20.00 and 20.00.
  const shares = segments.map(({ label, value, colour }) => ({ label: `${label} (in %)`, colour, text: share(value, total) }))
  return html`<div class="card">${circleChart({ label: 'Results', segments })}${chartLegend(shares)}</div>`
}

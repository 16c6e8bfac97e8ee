/*
 * Sums up a list of students in a circle of results with a legend and a column chart of
 * classifications. Two fixed tables decide which values are counted, in which order and in which
 * colour. Counting goes by exact text, so a different spelling falls out of the charts.
 */
import { html } from 'lit-html'
import { chartLegend } from '../../../ui/charts/chartParts'
import { circleChart } from '../../../ui/charts/circleChart'
import { columnChart } from '../../../ui/charts/columnChart'
import { coral, leaf, sky, sun, violet } from '../../../ui/pictures/palette'
import type { StudentTotal } from './CumulativeReport.data'

const results = [
  { result: 'P', label: 'Pass', colour: leaf },
  { result: 'F', label: 'Fail', colour: coral },
  { result: 'NA', label: 'Not Attempted', colour: sun },
]

/**
 * `grade` is the text to match and `label` the text to show; they differ only for "Fail".
 */
const classifications = [
  { grade: 'First Class', label: 'First Class', colour: leaf },
  { grade: 'Second Class', label: 'Second Class', colour: sky },
  { grade: 'Third Class', label: 'Third Class', colour: violet },
  { grade: 'Fail', label: 'Failed', colour: coral },
  { grade: 'NA', label: 'NA', colour: sun },
]

/** The overview of a report. A student with an unknown result or grade counts only in the total. */
export const overallPerformance = (students: readonly StudentTotal[]) => html`
  <section class="card overall-performance">
    <h2>Overall Performance</h2>
    <p>Total Students: <b>${students.length}</b></p>
    ${resultShares(students)}
    <h3>Classification :</h3>
    ${drawBarChart1(students)}
  </section>`

function resultShares(students: readonly StudentTotal[]) {
  const segments = results.map(({ result, label, colour }) => {
    // The divisor is the whole list, so unknown results lower the sum of the shares. One of three
    // gives 33.33333333333333, unrounded; an empty list would give NaN.
    const percent = (students.filter(student => student.result === result).length / students.length) * 100
    return { label, colour, value: percent, text: String(percent) }
  })
  return html`<div class="result-shares">${circleChart({ label: 'Results in per cent', segments })}${chartLegend(segments)}</div>`
}

/**
 * A classification that nobody has keeps its column, with the value 0.
 */
const drawBarChart1 = (students: readonly StudentTotal[]) =>
  columnChart({
    label: 'Students by classification',
    isStatic: true,
    columns: classifications.map(({ grade, label, colour }) => ({
      label,
      segments: [{ colour, value: students.filter(student => student.grade === grade).length }],
    })),
  })

import { html, nothing, svg } from 'lit-html'
import { drawnValue, segmentLayer, sumOf } from './chartParts'
import './columnChart.css'

interface Column {
  label: string
  /** Stacked from the bottom up. `series` names a segment where a column has several. */
  segments: readonly { series?: string; value: number; colour: string }[]
}

interface ColumnChart {
  /** Names the chart for screen readers. */
  label: string
  columns: readonly Column[]
  valueAxisTitle?: string
  columnAxisTitle?: string
  /** Writes each segment's number into it. */
  showsValues?: boolean
  /** Takes neither touch nor focus. */
  isStatic?: boolean
}

/** The share of the plot's height that a line of text needs. */
const THINNEST_LABELLED_SHARE = 0.06

/** Counts as columns over a whole-number axis. Many columns scroll sideways. The CSS variable `--chart-size` sets the plot's height. */
export function columnChart(chart: ColumnChart) {
  const { top, ticks } = countAxis(Math.max(0, ...chart.columns.map(column => sumOf(column.segments))))
  const y = (tick: number) => percentOf(top - tick, top)
  return html`
    <div class="column-chart" role="group" aria-label=${chart.label}>
      ${chart.valueAxisTitle ? html`<p class="axis-title of-values">${chart.valueAxisTitle}</p>` : nothing}
      <svg class="axis" aria-hidden="true">
        ${ticks.map(tick => svg`<text x="-8" y=${y(tick)}>${tick}</text><line x2="100%" y1=${y(tick)} y2=${y(tick)} />`)}
      </svg>
      <div class="columns" style="--columns: ${chart.columns.length}">${chart.columns.map(column => columnView(column, top, chart))}</div>
      ${chart.columnAxisTitle ? html`<p class="axis-title of-columns">${chart.columnAxisTitle}</p>` : nothing}
    </div>`
}

/** An axis from 0 with about five steps and room above the highest count. */
function countAxis(highest: number): { top: number; ticks: number[] } {
  const step = highest <= 5 ? 5 : Math.floor(highest / 5)
  const top = highest <= 4 ? 5 : highest + step
  return { top, ticks: Array.from({ length: Math.floor(top / step) + 1 }, (_, index) => index * step) }
}

function columnView({ label, segments }: Column, top: number, { showsValues, isStatic }: ColumnChart) {
  const layers = segments.map(({ series, value, colour }, index) => {
    const count = drawnValue(value)
    const description = `${series ? `${series}, ` : ''}${label}: ${count}`
    if (count === 0) return html`<span class="visually-hidden">${description}</span>`
    const above = top - sumOf(segments.slice(0, index + 1))
    const shape = svg`
      <rect y=${percentOf(above, top)} width="100%" height=${percentOf(count, top)} rx="4" />
      ${showsValues ? valueLabel(count, above, top) : nothing}`
    return segmentLayer({ description, colour, shape, isStatic })
  })
  return html`<div class="column">${layers}<span class="column-label" aria-hidden="true">${label}</span></div>`
}

/** A segment's number: in its middle, or just above it where it is too thin. `above` is the part of the axis over the segment. */
const valueLabel = (count: number, above: number, top: number) =>
  count / top < THINNEST_LABELLED_SHARE
    ? svg`<text class="above" x="50%" y=${percentOf(above, top)} dy="-0.6em">${count}</text>`
    : svg`<text x="50%" y=${percentOf(above + count / 2, top)}>${count}</text>`

const percentOf = (count: number, top: number) => `${(100 * count) / top}%`

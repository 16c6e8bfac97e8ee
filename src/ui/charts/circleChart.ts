import { html, nothing, svg } from 'lit-html'
import { drawnValue, segmentLayer, sumOf } from './chartParts'
import './circleChart.css'

interface Segment {
  label: string
  value: number
  colour: string
  /** The value as it is shown and read out, such as "66.67%". Default: the number. */
  text?: string
}

interface CircleChart {
  /** Names the chart for screen readers. */
  label: string
  /** Drawn clockwise from the top, each with its share of the sum. */
  segments: readonly Segment[]
  /** Draws a ring instead of a pie. */
  hasHole?: boolean
  /** The figure in the hole. */
  figure?: string
  /** Takes neither touch nor focus; for a chart inside a button. */
  isStatic?: boolean
}

const RADIUS = 50
const HOLE_RADIUS = 37.5
const VIEW_BOX = `${-RADIUS} ${-RADIUS} ${2 * RADIUS} ${2 * RADIUS}`

/** A pie or ring chart; an empty ring when all values are 0. The CSS variable `--chart-size` sets its diameter. */
export function circleChart({ label, segments, hasHole, figure, isStatic }: CircleChart) {
  const total = sumOf(segments)
  const layers = segments.map((segment, index) => {
    const description = `${segment.label}: ${segment.text ?? drawnValue(segment.value)}`
    if (drawnValue(segment.value) === 0) return html`<span class="visually-hidden">${description}</span>`
    const from = sumOf(segments.slice(0, index)) / total
    const outline = sectorPath(from, segment.value / total, hasHole ? HOLE_RADIUS : 0)
    return segmentLayer({ description, colour: segment.colour, shape: svg`<path d=${outline} />`, viewBox: VIEW_BOX, isStatic })
  })
  return html`
    <div class="circle-chart" role="group" aria-label=${label}>
      ${total === 0 ? html`<svg class="empty-ring" viewBox=${VIEW_BOX} aria-hidden="true"><path d=${sectorPath(0, 1, HOLE_RADIUS)} /></svg>` : nothing}
      ${layers}
      ${figure ? html`<strong>${figure}</strong>` : nothing}
    </div>`
}

/** The outline of a sector; `from` and `share` are fractions of a full turn. A full circle gets no seam between its two edges. */
function sectorPath(from: number, share: number, innerRadius: number): string {
  const [middle, to] = [from + share / 2, from + share]
  // Two arcs per edge, because a single one cannot close a circle.
  const outer = `M${pointAt(from, RADIUS)} ${arcTo(middle, RADIUS, 1)} ${arcTo(to, RADIUS, 1)}`
  const inner = `${pointAt(to, innerRadius)} ${arcTo(middle, innerRadius, 0)} ${arcTo(from, innerRadius, 0)}`
  if (share < 1) return `${outer} L${inner} Z`
  return innerRadius ? `${outer} Z M${inner} Z` : `${outer} Z`
}

const arcTo = (turn: number, radius: number, clockwise: 0 | 1) => `A${radius} ${radius} 0 0 ${clockwise} ${pointAt(turn, radius)}`

function pointAt(turn: number, radius: number): string {
  const angle = turn * 2 * Math.PI
  return `${(radius * Math.sin(angle)).toFixed(3)} ${(-radius * Math.cos(angle)).toFixed(3)}`
}

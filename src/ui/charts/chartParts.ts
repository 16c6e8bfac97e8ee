import { html, nothing, type SVGTemplateResult } from 'lit-html'
import { styleMap } from 'lit-html/directives/style-map.js'
import './chartParts.css'

interface SegmentLayer {
  /** Name and value: read by screen readers, and shown while the segment is touched or focused. */
  description: string
  colour: string
  shape: SVGTemplateResult
  viewBox?: string
  isStatic?: boolean
}

/** One segment, as a layer over the whole drawing of which only the shape takes touches. Focus shows its value, so a chart has no state. */
export const segmentLayer = ({ description, colour, shape, viewBox, isStatic }: SegmentLayer) => html`
  <div class="chart-segment" role="img" aria-label=${description} tabindex=${isStatic ? nothing : 0} style=${styleMap({ '--colour': colour })}>
    <svg viewBox=${viewBox ?? nothing}>${shape}</svg>
    ${isStatic ? nothing : html`<span class="chart-tooltip">${description}</span>`}
  </div>`

/** Negative and missing values are drawn as 0. */
export const drawnValue = (value: number) => (Number.isFinite(value) ? Math.max(0, value) : 0)

export const sumOf = (segments: readonly { value: number }[]) => segments.reduce((sum, { value }) => sum + drawnValue(value), 0)

interface LegendEntry {
  label: string
  colour: string
  /** A figure behind the label. */
  text?: string
}

/** Names the colours of a chart. */
export const chartLegend = (entries: readonly LegendEntry[]) => html`
  <ul class="chart-legend">
    ${entries.map(({ label, colour, text }) => html`<li style=${styleMap({ '--colour': colour })}>${label}${text ? html` <b>${text}</b>` : nothing}</li>`)}
  </ul>`

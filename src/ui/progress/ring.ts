import { html, type TemplateResult } from 'lit-html'
import './ring.css'

/** A progress ring with `middle` inside it. Screen readers announce the label and the percentage. */
export function ring(percent: number, label: string, middle?: TemplateResult): TemplateResult {
  const share = wholePercent(percent)
  return html`
    <div class="ring" role="img" aria-label="${label}: ${share}%">
      <svg viewBox="0 0 100 100">
        <circle cx="50" cy="50" r="45" />
        <circle class="share" cx="50" cy="50" r="45" pathLength="100" stroke-dasharray="${share} 100" />
      </svg>
      ${middle}
    </div>`
}

export const wholePercent = (percent: number) => Math.min(100, Math.max(0, Math.round(percent)))

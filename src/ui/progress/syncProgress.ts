import { html } from 'lit-html'
import { keyed } from 'lit-html/directives/keyed.js'
import { logo } from '../pictures/logo'
import './syncProgress.css'

export interface SyncStage {
  /** The percentage at which this stage begins. */
  from: number
  headline: string
  status: string
}

interface SyncProgress {
  /** In ascending order, starting at 0. */
  stages: readonly SyncStage[]
  /** Omitted until the first progress report. */
  percent?: number
  note?: string
}

/** The progress view of a synchronisation. */
export function syncProgress({ stages, percent = 0, note = '' }: SyncProgress) {
  const stage = stages.findLast(({ from }) => percent >= from)
  const share = Math.min(100, Math.floor(percent))
  return html`
    <section class="sync-progress">
      ${logo}
      <h1 aria-live="polite">${stage?.headline}</h1>
      <div class="bar" role="progressbar" aria-label="Progress" aria-valuenow=${share}><span style="width: ${Math.max(1, share)}%"></span></div>
      <p class="figures"><span>${stage?.status}</span><strong>${share ? `${share}%` : ''}</strong></p>
      <p class="note">${note}</p>
      ${keyed(share, html`<p class="patience">This takes longer than usual. The network may be slow.</p>`)}
    </section>`
}

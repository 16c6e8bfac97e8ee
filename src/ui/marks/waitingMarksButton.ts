import { html, nothing } from 'lit-html'
import { icon } from '../pictures/icons'
import './waitingMarks.css'

export interface WaitingMarks {
  /** Students whose marks, remarks or levels the school does not have yet. */
  count: number
  isStorageAtRisk: boolean
  isUploading: boolean
  open(): unknown
}

/** A full-width button with the number of waiting evaluations. Draws nothing while none wait. */
export function waitingMarksButton(waiting: WaitingMarks) {
  const { count, isUploading, open } = waiting
  if (!count) return nothing
  return html`
    <button class="waiting-marks" aria-haspopup="dialog" aria-busy=${isUploading} @click=${open}>
      ${icon(isUploading ? 'sync' : 'upload')}
      <span>${count} ${count === 1 ? 'evaluation' : 'evaluations'} not sent yet <small>${hint(waiting)}</small></span>
      ${icon('next')}
    </button>`
}

function hint({ isUploading, isStorageAtRisk }: WaitingMarks): string {
  if (isUploading) return 'Uploading...'
  return isStorageAtRisk ? 'Upload soon: this browser may clear saved data' : 'Kept safe on this device'
}

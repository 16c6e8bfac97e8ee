import { html, nothing } from 'lit-html'
import { icon } from '../pictures/icons'
import './waitingMarks.css'

export interface WaitingMarks {
  /** Students whose marks, remarks or levels the school does not have yet, or did not have before `areSent`. */
  count: number
  /** The school has got them all while the page was open. */
  areSent: boolean
  isStorageAtRisk: boolean
  isUploading: boolean
  open(): unknown
}

/**
 * A full-width button with the number of waiting evaluations. Draws nothing if none wait when the page opens. Later it keeps its
 * place, whatever it says, so that nothing below it moves under the teacher's finger.
 */
export function waitingMarksButton({ count, areSent, isUploading, isStorageAtRisk, open }: WaitingMarks) {
  if (!count) return nothing
  return html`
    <button class="waiting-marks ${areSent ? 'sent' : ''}" aria-haspopup="dialog" aria-busy=${isUploading} @click=${open}>
      ${icon(isUploading ? 'sync' : 'upload')}
      <span>
        ${count} ${count === 1 ? 'evaluation' : 'evaluations'} not sent yet
        <small>
          <span>${isStorageAtRisk ? 'Upload soon: this browser may clear saved data' : 'Kept safe on this device'}</span>
          <span>Uploading...</span>
        </small>
      </span>
      ${icon('next')}
    </button>`
}

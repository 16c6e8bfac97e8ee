import { html } from 'lit-html'
import { styleMap } from 'lit-html/directives/style-map.js'
import '../dialogs/popup.css'
import './progressOverlay.css'

/** The content of the progress overlay: a bar, its percentage and a message. */
export const progressOverlay = (percent: number, message: string) => html`
  <div class="track" role="progressbar" aria-label=${message || 'Progress'} aria-valuenow=${percent}>
    <div style=${styleMap({ width: `${percent}%` })}></div>
  </div>
  <strong aria-hidden="true">${percent}%</strong>
  <p role="status">${message}</p>`

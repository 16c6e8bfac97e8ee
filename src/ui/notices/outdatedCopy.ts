/*
 * A constant template for a status message, which screen readers announce without interrupting.
 */
import { html } from 'lit-html'
import './outdatedCopy.css'

export const outdatedCopy = html`
  <p class="outdated-copy" role="status"><b>This copy is out of date.</b> Your school has a newer one.</p>`

import { html } from 'lit-html'
import { icon } from '../pictures/icons'
import './filterButton.css'

/** A floating round button that opens the external teacher web app. It stands left of the filter button, if there is one. */
export const webAppButton = (open: () => unknown) =>
  html`<button class="web-app-button" aria-label="Teacher web app" title="Teacher web app" @click=${() => open()}>${icon('globe')}</button>`

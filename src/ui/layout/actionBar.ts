import { html } from 'lit-html'
import { wayOut } from './wayOut'
import './actionBar.css'

/** The buttons that end a page's task, fixed to the bottom of the screen. `subPage` leaves room for them. */
export const actionBar = (buttons: unknown) => html`<footer class="action-bar">${buttons}</footer>`

/** The bar of a page for entering marks. Without `save` there is nothing to save, and its button is disabled. */
export const saveAndExitBar = ({ save, exit }: { save?: () => unknown; exit(): unknown }) =>
  actionBar(html`${wayOut('Exit', exit)}<button class="main" ?disabled=${!save} @click=${() => save?.()}>Save</button>`)

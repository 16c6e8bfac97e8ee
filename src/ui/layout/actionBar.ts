import { html } from 'lit-html'
import './actionBar.css'

/** The buttons that end a page's task, fixed to the bottom of the screen. `subPage` leaves room for them. */
export const actionBar = (buttons: unknown) => html`<footer class="action-bar">${buttons}</footer>`

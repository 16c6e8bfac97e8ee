import { html } from 'lit-html'
import { subPage } from '../../ui/layout/subPage'
import './sheet.css'

interface Sheet {
  title: string
  content: unknown
  close(): unknown
}

/** A page without header and menu, with a close button. */
export const sheet = ({ title, content, close }: Sheet) => html`<div class="sheet-page">${subPage({ title, close, content })}</div>`

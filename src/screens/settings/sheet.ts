import { html } from 'lit-html'
import { icon } from '../../ui/pictures/icons'
import './sheet.css'

interface Sheet {
  title: string
  content: unknown
  close(): unknown
}

/** A page without header and menu, with a close button. */
export const sheet = ({ title, content, close }: Sheet) => html`
  <div class="sheet-page">
    <header>
      <h1>${title}</h1>
      <button class="picture-button" aria-label="Close" @click=${close}>${icon('close')}</button>
    </header>
    ${content}
  </div>`

import { html, nothing } from 'lit-html'
import { live } from 'lit-html/directives/live.js'
import { icon } from '../pictures/icons'
import './searchField.css'

/** A search box that reports every change of its text. */
export function searchField({ text, change }: { text: string; change(text: string): unknown }) {
  const typed = ({ target }: Event) => target instanceof HTMLInputElement && change(target.value)
  return html`
    <div class="search-field">
      ${icon('search')}
      <input type="search" aria-label="Search" placeholder="Search" autocomplete="off" spellcheck="false" .value=${live(text)} @input=${typed} />
      ${text ? html`<button class="picture-button" aria-label="Clear search" @click=${() => change('')}>${icon('close')}</button>` : nothing}
    </div>`
}

/** Whether the text that a row shows contains the typed one, in any letter case. */
export const matchesSearch = (rowText: string, typed: string) => rowText.toLowerCase().includes(typed.toLowerCase())

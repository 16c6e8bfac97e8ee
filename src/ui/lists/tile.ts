import { html, nothing, type TemplateResult } from 'lit-html'
import { icon } from '../pictures/icons'
import { isColorDark } from '../theme/colour'
import './tile.css'

export interface Tile {
  title: string
  /** The title in the second language of the class. */
  secondTitle?: string
  /** "#1e3a8a"; empty where the school has chosen none. */
  colour: string
  picture: TemplateResult
  counts: Counts
  open(): unknown
}

export interface Counts {
  chapters?: string
  questions: string
  resources: string
}

/** A responsive grid of tiles. */
export const tileList = (tiles: readonly Tile[]) => html`<ul class="tiles">${tiles.map(tile => html`<li>${tileButton(tile)}</li>`)}</ul>`

function tileButton({ title, secondTitle, colour, picture, counts, open }: Tile) {
  // Only a hex colour may reach the style attribute, whatever the school sends.
  const tint = /^#[\da-f]{6}$/i.test(colour) ? colour : ''
  return html`
    <button class="tile ${isColorDark(tint) ? 'dark' : 'light'}" style=${tint ? `--tile: ${tint}` : nothing} @click=${open}>
      ${picture}
      <span class="about">
        <span class="title">${title}</span>
        ${secondTitle ? html`<span class="second">${secondTitle}</span>` : nothing}
        <span class="counts">${countNames.map(name => countOf(name, counts[name]))}</span>
      </span>
    </button>`
}

const countIcons = { chapters: 'book', questions: 'question', resources: 'film' } as const
const countNames = ['chapters', 'questions', 'resources'] as const

const countOf = (name: keyof Counts, count?: string) =>
  count ? html`<span role="img" title=${name} aria-label="${count} ${name}">${icon(countIcons[name])}${count}</span>` : nothing

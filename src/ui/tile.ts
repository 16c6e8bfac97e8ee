import { html, nothing, type TemplateResult } from 'lit-html'
import { isColorDark } from '../base/colour'
import { icon } from './icons'
import './tile.css'

export interface Tile {
  title: string
  /** The title in the second language of the class. */
  secondTitle?: string
  /** As "#1e3a8a"; without one the tile is plain. */
  colour: string
  picture: TemplateResult
  /** How much is in it. */
  counts: Counts
  open(): unknown
}

export interface Counts {
  chapters?: string
  questions: string
  resources: string
}

/** Tiles side by side, as many as fit. */
export const tileList = (tiles: readonly Tile[]) => html`<ul class="tiles">${tiles.map(tile => html`<li>${tileButton(tile)}</li>`)}</ul>`

const tileButton = ({ title, secondTitle, colour, picture, counts, open }: Tile) => html`
  <button class="tile ${isColorDark(colour) ? 'dark' : 'light'}" style=${tint(colour)} @click=${open}>
    ${picture}
    <span class="about">
      <span class="title">${title}</span>
      ${secondTitle ? html`<span class="second">${secondTitle}</span>` : nothing}
      <span class="counts">${countNames.map(name => countOf(name, counts[name]))}</span>
    </span>
  </button>`

/** Nothing but a plain colour gets into the style. */
const tint = (colour: string) => (/^#[\da-f]{6}$/i.test(colour) ? `--tile: ${colour}` : nothing)

const countIcons = { chapters: 'book', questions: 'question', resources: 'film' } as const
const countNames = ['chapters', 'questions', 'resources'] as const

const countOf = (name: keyof Counts, count?: string) =>
  count ? html`<span role="img" title=${name} aria-label="${count} ${name}">${icon(countIcons[name])}${count}</span>` : nothing

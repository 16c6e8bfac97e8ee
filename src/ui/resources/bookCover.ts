import { html, nothing } from 'lit-html'
import type { Look } from '../pictures/covers'
import { isColorDark } from '../theme/colour'
import './bookCover.css'

export interface BookCover {
  /** The subject, or the theme of a pre-primary class. */
  name: string
  look: Look
  className: string
  isWorkbook: boolean
  isPartB: boolean
}

/** A drawn cover: a bound book in the colour of its subject, or a ruled workbook with a spiral. */
export const bookCover = ({ name, look, className, isWorkbook, isPartB }: BookCover) => html`
  <span class="book-cover ${isWorkbook ? 'workbook' : ''} ${isColorDark(look.colour) ? 'dark' : ''}" style="--cover: ${look.colour}">
    <span class="class-name">${className}</span>
    <svg viewBox="-32 -32 64 64" aria-hidden="true"><circle class="disc" r="32" />${look.motif}</svg>
    <span class="name">${name}</span>
    <span class="kind">${isWorkbook ? 'Workbook' : 'Book'}${isPartB ? ' · Part B' : nothing}</span>
  </span>`

/** Stands in for the cover of what is neither a book nor a workbook. */
export const blankCover = html`<span class="book-cover blank"></span>`

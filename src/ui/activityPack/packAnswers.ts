/*
 * Draws the parts of a page that hold a student's answers: written text, an uploaded file and
 * tables. Each exported function that draws takes one block and the page's context, and returns a
 * lit-html template without keeping any state. In a review the boxes cannot be edited and an
 * uploaded file can be opened; otherwise the fields show their placeholders.
 */
import { html, nothing } from 'lit-html'
import { icon } from '../pictures/icons'
import type { Block, Box, Cell, Grid, PackFiles } from './pack'
import './packAnswers.css'

export interface PackContext {
  files: PackFiles
  /** A review shows a student's answers, and nothing in it is editable. */
  isReview: boolean
}

/** Prefixes an id from a pack, which could otherwise pass for one of the page's own, such as that of the marks field. */
export const packId = (id: string) => `pack-${id}`

export const writtenAnswer = ({ id, text }: Extract<Block, { kind: 'writtenAnswer' }>, { isReview }: PackContext) =>
  html`<textarea id=${packId(id)} class="pack-answer" aria-label="Answer" readonly rows="4" placeholder=${isReview ? 'No answer' : nothing} .value=${text}></textarea>`

export function answerFile({ id, name, url }: Extract<Block, { kind: 'answerFile' }>, { files, isReview }: PackContext) {
  // The id goes to whichever control stands for the upload: the field itself outside a review, the
  // View button within one. A review without a file has no element with this id.
  const controlId = packId(`fileupload${id}`)
  if (!isReview)
    return html`<input id=${controlId} class="pack-answer" aria-label="Answer file" readonly placeholder="Please Upload a file" .value=${url}>`
  return html`
    <div class="pack-answer-file">
      <input class="pack-answer" aria-label="Answer file" disabled placeholder="No file" .value=${name}>
      ${url ? html`<button id=${controlId} class="picture-button" aria-label="View ${name}" @click=${() => files.open(url)}>${icon('eye')}</button>` : nothing}
    </div>`
}

/**
 * A cell finds its heading by its position in the drawn row, so the header needs an entry for icon
 * cells too. A cell beyond the header's end gets an empty label.
 */
export const answerGrid = ({ header, rows, link }: Grid, { isReview }: PackContext) => html`
  <div class="pack-grid" tabindex="0">
    <table>
      <thead><tr>${header.map(text => html`<th scope="col">${text}</th>`)}</tr></thead>
      <tbody>${rows.map(row => html`<tr>${row.map((cell, column) => gridCell(cell, header[column] ?? '', isReview))}</tr>`)}</tbody>
    </table>
  </div>
  ${link ? html`<p class="pack-inactive-link">${icon('chart')}${link}</p>` : nothing}`

function gridCell(cell: Cell, heading: string, isReview: boolean) {
  if (cell.kind === 'caption') return html`<th scope="row">${cell.text}</th>`
  if (cell.kind === 'box') return html`<td>${box(cell, heading, isReview)}</td>`
  const isGet = cell.action === 'get'
  return html`<td class="sensor" title=${isGet ? 'Get data' : 'Save data'}>${icon(isGet ? 'download' : 'tick')}</td>`
}

/**
 * The width follows the value within limits: 2 characters give a size of 4, 12 give 12, and 60
 * give 40. The value is set as an attribute, so drawing again does not replace what has been
 * typed.
 */
const box = ({ id, value, isEditable, isNumeric }: Box, heading: string, isReview: boolean) =>
  html`<input
    id=${id ? packId(id) : nothing}
    aria-label=${heading}
    inputmode=${isNumeric ? 'decimal' : nothing}
    size=${Math.min(Math.max(value.length, 4), 40)}
    value=${value}
    ?readonly=${isReview || !isEditable}
    @beforeinput=${isNumeric ? typeValidate1 : nothing}
  >`

/** Lets only digits and "." into a cell of a number column. */
function typeValidate1(event: InputEvent): void {
  // Deletions carry no data and pass. Text that arrives in one go is refused whole if one
  // character fails, so "1,5" leaves the cell as it was.
  if (/[^\d.]/.test(event.data ?? '')) event.preventDefault()
}

/*
 * Turns the blocks of one page into lit-html templates, in their order. The kind of each block
 * picks the function that draws it, and the page's context travels along to those that need it.
 * Markup from the pack passes through one shared helper for media addresses and formulas.
 */
import { html, nothing } from 'lit-html'
import { withFormulas } from '../markup/formulas'
import { withMediaAddresses } from '../markup/mediaPaths'
import { icon } from '../pictures/icons'
import type { Block, PackPage } from './pack'
import { answerFile, answerGrid, type PackContext, writtenAnswer } from './packAnswers'
import { gallery, resourceEntries, tiles } from './packMedia'
import './packPage.css'

export const pageBody = ({ blocks }: PackPage, context: PackContext) =>
  html`<div class="pack-body">${blocks.map(block => drawBlock(block, context))}</div>`

function drawBlock(block: Block, context: PackContext): unknown {
  const { files } = context
  // Media addresses are filled in before formulas are handled. `addressOf` is passed without its
  // object, so an implementation of `PackFiles` must not rely on `this` in it.
  const fragment = (markup: string) => withFormulas(withMediaAddresses(markup, files.addressOf))
  switch (block.kind) {
    case 'text':
      return fragment(block.markup)
    case 'link':
      return html`
        <div class="pack-link">
          <button role="link" @click=${() => files.open(block.url)}>${fragment(block.nameMarkup)}${icon('outside')}</button>
          ${block.descriptionMarkup ? html`<div role="tooltip">${fragment(block.descriptionMarkup)}</div>` : nothing}
        </div>`
    case 'resource':
      return resourceEntries(block.files, files)
    case 'tiles':
      return tiles(block.files, files)
    case 'gallery':
      return gallery(block.files, files)
    // Answer blocks get the whole context, because they look different in a review. Media blocks
    // need only the files.
    case 'writtenAnswer':
      return writtenAnswer(block, context)
    case 'answerFile':
      return answerFile(block, context)
    case 'grid':
      return answerGrid(block, context)
  }
}

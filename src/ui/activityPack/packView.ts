import { html, nothing } from 'lit-html'
import { keyed } from 'lit-html/directives/keyed.js'
import { informationPopup } from '../dialogs/informationPopup'
import { tabs } from '../forms/tabs'
import { withFormulas } from '../markup/formulas'
import { withMediaAddresses } from '../markup/mediaPaths'
import { htmlDecode } from '../markup/sanitiser'
import { icon } from '../pictures/icons'
import type { Block, Pack, PackPage } from './pack'
import { answerFile, answerGrid, type PackContext, packId, writtenAnswer } from './packAnswers'
import { gallery, resourceEntries, tiles } from './packMedia'
import { type PackMove, type PackPosition, shownAt } from './packNavigation'
import './packView.css'

interface Props extends PackContext {
  pack: Pack
  position: PackPosition
  /** The elapsed time. */
  timer: unknown
  move(move: PackMove): unknown
}

/** Draws one page of a pack, with the pack's metadata, its tabs and the tab's page list. */
export function packView(props: Props) {
  const { pack, position, timer, move } = props
  const { page, highlights, listedTitles, hasNext, hasPrevious } = shownAt(pack, position)
  const entry = (title: string) =>
    html`<button aria-current=${title === position.chosenTitle} @click=${() => move({ title })}>${title}</button>`
  const highlight = (each: PackPage) =>
    html`<button @click=${() => informationPopup(each.title, pageBody(each, props))}>${icon('information')}${each.title}</button>`
  return html`
    <section id="phcontents" class="activity-pack">
      ${metadata(pack)}
      <div class="pack-tabs">${tabStrip(props)}<span class="pack-timer">${icon('clock')}${timer}</span></div>
      <div class="pack-panel">
        ${listedTitles.length ? html`<nav id="div_leftitems" aria-label="Pages">${listedTitles.map(entry)}</nav>` : nothing}
        <article>
          ${page ? keyed(page, html`<h2>${page.title}</h2>${pageBody(page, props)}`) : html`<p>There is nothing on this page.</p>`}
          ${highlights.length ? html`<div class="pack-highlights">${highlights.map(highlight)}</div>` : nothing}
          <footer>
            <button id="btnPrev" ?hidden=${!hasPrevious} @click=${() => move('previous')}>${icon('back')}Previous</button>
            <button id="btnNext" ?hidden=${!hasNext} @click=${() => move('next')}>Next${icon('next')}</button>
          </footer>
        </article>
      </div>
    </section>`
}

const METADATA_FIELDS = [
  { id: 'title', label: 'Title :', field: 'title', length: 20 },
  { id: 'duration', label: 'Duration :', field: 'duration', length: 15 },
  { id: 'class', label: 'Class :', field: 'class', length: 20 },
  { id: 'AnciSubject', label: 'Ancillary Subjects :', field: 'ancillarysubjects', length: 15 },
  { id: 'subject', label: 'Subject :', field: 'subject', length: 15 },
  { id: 'topic', label: 'Skillset :', field: 'skillset', length: 20 },
] as const

const metadata = (pack: Pack) => html`
  <dl>
    ${METADATA_FIELDS.map(({ id, label, field, length }) => {
      const value = pack.metadata[field]
      return html`<div><dt>${label}</dt><dd id=${id} title=${value}>${value.length > length ? `${value.slice(0, length)}...` : value}</dd></div>`
    })}
  </dl>`

function tabStrip({ pack, position, move }: Props) {
  const choose = (tab: number) => move({ tab })
  const items = pack.tabs.flatMap(({ id, name, isOffered }, value) => (isOffered ? [{ value, label: name, id: packId(id) }] : []))
  return tabs({ label: 'Parts of the activity', items, selected: position.tab, choose, chooseAgain: choose })
}

const pageBody = ({ blocks }: PackPage, context: PackContext) =>
  html`<div class="pack-body">${blocks.map(block => drawBlock(block, context))}</div>`

function drawBlock(block: Block, context: PackContext): unknown {
  const { files } = context
  const fragment = (markup: string) => withFormulas(withMediaAddresses(markup, files.addressOf))
  switch (block.kind) {
    case 'text':
      return fragment(block.markup)
    case 'link':
      return html`
        <div class="pack-link">
          <button role="link" @click=${() => files.open(block.url)}>${htmlDecode(block.nameMarkup)}${icon('outside')}</button>
          ${block.descriptionMarkup ? html`<div role="tooltip">${fragment(block.descriptionMarkup)}</div>` : nothing}
        </div>`
    case 'resource':
      return resourceEntries(block.files, files)
    case 'tiles':
      return tiles(block.files, files)
    case 'gallery':
      return gallery(block.files, files)
    case 'writtenAnswer':
      return writtenAnswer(block, context)
    case 'answerFile':
      return answerFile(block, context)
    case 'grid':
      return answerGrid(block, context)
  }
}

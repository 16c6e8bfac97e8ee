/*
 * Draws the current page of a pack as a lit-html template and turns taps into moves. What is shown
 * is worked out from the pack and the position on each call. The buttons change nothing here: they
 * pass a move to the caller, and the view follows once packView is called with another position.
 * The same props serve as context for page bodies, in the article as well as in pop-ups.
 */
import { html, nothing } from 'lit-html'
import { keyed } from 'lit-html/directives/keyed.js'
import { informationPopup } from '../dialogs/informationPopup'
import '../evaluation/workFacts.css'
import { tabs } from '../forms/tabs'
import { icon } from '../pictures/icons'
import type { Pack, PackPage } from './pack'
import { type PackContext, packId } from './packAnswers'
import { type PackMove, type PackPosition, shownAt } from './packNavigation'
import { pageBody } from './packPage'
import './packPanel.css'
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
  // Marked by the chosen title, not by that of the page on show, which may be missing from the
  // list. Entries with equal titles would be marked together.
  const entry = (title: string) =>
    html`<button aria-current=${title === position.chosenTitle} @click=${() => move({ title })}>${title}</button>`
  // The body is built only on the tap, from the props of the last render.
  const highlight = (each: PackPage) =>
    html`<button @click=${() => informationPopup(each.title, pageBody(each, props))}>${icon('information')}${each.title}</button>`
  // The article's content is keyed by the page object, so another page replaces the old elements
  // instead of being patched into them, and no input or playing media carries over. Reading the
  // pack anew makes new objects and so rebuilds the page even if its content is equal.
  return html`
    <section id="phcontents" class="activity-pack">
      <div class="pack-facts work-facts">${metadata(pack)}<span class="pack-timer">${icon('clock')}${timer}</span></div>
      <div class="pack-tabs" @click=${centreTappedTab}>${tabStrip(props)}</div>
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

/**
 * The const assertion keeps each field a literal type, so that it can index the metadata. The
 * length is the number of characters shown before the cut.
 */
const METADATA_FIELDS = [
  { id: 'title', label: 'Title :', field: 'title', length: 20 },
  { id: 'duration', label: 'Duration :', field: 'duration', length: 15 },
  { id: 'class', label: 'Class :', field: 'class', length: 20 },
  { id: 'AnciSubject', label: 'Ancillary Subjects :', field: 'ancillarysubjects', length: 15 },
  { id: 'subject', label: 'Subject :', field: 'subject', length: 15 },
  { id: 'topic', label: 'Skillset :', field: 'skillset', length: 20 },
] as const

/**
 * The title attribute keeps the whole value when the text is cut: a duration of 17 characters
 * shows the first 15 and three dots, one of exactly 15 stays as it is.
 */
const metadata = (pack: Pack) => html`
  <dl>
    ${METADATA_FIELDS.map(({ id, label, field, length }) => {
      const value = pack.metadata[field]
      return html`<div><dt>${label}</dt> <dd id=${id} title=${value}>${value.length > length ? `${value.slice(0, length)}...` : value}</dd></div>`
    })}
  </dl>`

/** Brings the tab's neighbours into view. */
function centreTappedTab({ target }: { target: Element }): void {
  // A tap beside the tabs finds no element with the tab role and scrolls nothing.
  target.closest('[role=tab]')?.scrollIntoView({ block: 'nearest', inline: 'center' })
}

function tabStrip({ pack, position, move }: Props) {
  const choose = (tab: number) => move({ tab })
  // The value is the index among all tabs, taken before the others are dropped, so it stays valid
  // for the pack. If the second of three tabs is not offered, the items carry 0 and 2.
  const items = pack.tabs.flatMap(({ id, name, isOffered }, value) => (isOffered ? [{ value, label: name, id: packId(id) }] : []))
  return tabs({ label: 'Parts of the activity', items, selected: position.tab, choose, chooseAgain: choose })
}

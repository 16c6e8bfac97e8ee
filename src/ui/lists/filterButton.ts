import { html } from 'lit-html'
import { type IconName, icon } from '../pictures/icons'
import './filterButton.css'

interface Choice<Id> {
  id: Id
  label: string
  icon: IconName
}

export interface FilterMenu<Id> {
  choices: readonly Choice<Id>[]
  /** The active filter. */
  selected: Id
  /** Also called when the active filter is chosen again. */
  choose(id: Id): unknown
  /** Fetches the content of the active filter again. Only set if the last request for it has failed. */
  retry?(): unknown
}

/** A floating round button that opens a list's filter choices. */
export const filterButton = <Id>({ choices, selected, choose }: FilterMenu<Id>) => html`
  <button class="filter-button" aria-label="Filter" popovertarget="filters">${icon('filter')}</button>
  <div class="filters" id="filters" popover>
    <div class="tap-cover" @click=${closeMenu}></div>
    ${choices.map(
      ({ id, label, icon: picture }) => html`
        <button aria-pressed=${id === selected} popovertarget="filters" popovertargetaction="hide" @click=${() => choose(id)}>
          ${label}<span>${icon(picture)}</span>
        </button>`,
    )}
  </div>`

const closeMenu = () => document.getElementById('filters')?.hidePopover()

import { html } from 'lit-html'
import { type IconName, icon } from '../pictures/icons'
import './filterButton.css'

interface Choice<Id> {
  id: Id
  label: string
  icon: IconName
}

interface FilterButton<Id> {
  choices: readonly Choice<Id>[]
  /** The filter in force. */
  selected: Id
  /** Also called for the filter in force. */
  choose(id: Id): unknown
}

/** A round button in the corner of the page that unfolds the filters of a list. */
export const filterButton = <Id>({ choices, selected, choose }: FilterButton<Id>) => html`
  <button class="filter-button" aria-label="Filter" popovertarget="filters">${icon('filter')}</button>
  <div class="filters" id="filters" popover>
    ${choices.map(
      ({ id, label, icon: picture }) => html`
        <button aria-pressed=${id === selected} popovertarget="filters" popovertargetaction="hide" @click=${() => choose(id)}>
          ${label}<span>${icon(picture)}</span>
        </button>`,
    )}
  </div>`

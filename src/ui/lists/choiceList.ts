import { html, nothing } from 'lit-html'
import { live } from 'lit-html/directives/live.js'
import './choiceList.css'

export interface Choice {
  id: string
  name: string
  isSelected: boolean
  /** The selection cannot be changed. */
  isFixed?: boolean
  /** A line below the name, such as "Already assigned". */
  note?: string
}

interface ChoiceList {
  heading: string
  /** A line below the heading, such as the counts. */
  summary?: unknown
  choices: readonly Choice[]
  toggle(id: string): unknown
  selectAll?: { isOn: boolean; toggle(): unknown }
  /** Shown in place of an empty list. */
  empty?: unknown
}

/** Students, groups or class sections to choose from, as check boxes. The page keeps the selection and its rules. */
export const choiceList = ({ heading, summary, choices, toggle, selectAll, empty }: ChoiceList) => html`
  <section class="choice-list" aria-label=${heading}>
    <header>
      <hgroup><h2>${heading}</h2>${summary ? html`<p>${summary}</p>` : nothing}</hgroup>
      ${selectAll && choices.length ? selectAllBox(selectAll) : nothing}
    </header>
    ${choices.length ? html`<ul>${choices.map(choice => choiceRow(choice, toggle))}</ul>` : empty}
  </section>`

const selectAllBox = ({ isOn, toggle }: Required<ChoiceList>['selectAll']) =>
  html`<label><input type="checkbox" .checked=${live(isOn)} @change=${() => toggle()} />Select All</label>`

const choiceRow = ({ id, name, isSelected, isFixed, note }: Choice, toggle: ChoiceList['toggle']) => html`
  <li>
    <label>
      <input type="checkbox" aria-label=${name} aria-description=${note ?? nothing} .checked=${live(isSelected)} ?disabled=${isFixed}
        @change=${() => toggle(id)} />
      <span>${name}${note ? html`<small>${note}</small>` : nothing}</span>
    </label>
  </li>`

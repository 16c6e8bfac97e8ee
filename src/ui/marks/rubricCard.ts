import { html, nothing, render } from 'lit-html'
import { live } from 'lit-html/directives/live.js'
import type { Rubric, RubricLevel } from '../../base/marks/rubrics'
import { openModal } from '../dialogs/modal'
import { icon } from '../pictures/icons'
import '../dialogs/popup.css'
import './rubricCard.css'

interface RubricCard {
  rubric: Rubric
  chosenId: string | undefined
  /** Where the levels' descriptions stand: below their names, or behind an information button. */
  descriptions: 'inline' | 'popup'
  /** Not called for the chosen level. */
  choose(level: RubricLevel): unknown
}

/** One rubric with its levels, of which at most one is chosen. */
export function rubricCard({ rubric, chosenId, descriptions, choose }: RubricCard) {
  const choice = (level: RubricLevel) => html`
    <label>
      <input type="radio" name="rubric-${rubric.id}" .checked=${live(level.id === chosenId)} @change=${() => choose(level)} />
      <b>${level.name}</b>
      ${descriptions === 'inline' ? html`<span>${level.description}</span>` : nothing}
    </label>`
  const information = html`
    <button class="picture-button" aria-label="About ${rubric.name}" @click=${() => showDescriptions(rubric)}>${icon('information')}</button>`
  return html`
    <section class="card rubric-card" data-descriptions=${descriptions}>
      <header><h3>${rubric.name}</h3>${descriptions === 'popup' ? information : nothing}</header>
      <div role="radiogroup" aria-label=${rubric.name}>${rubric.levels.map(choice)}</div>
    </section>`
}

/** Opens a pop-up that steps through the descriptions of the levels. */
function showDescriptions({ levels }: Rubric): void {
  function close(): void {
    // Closing first returns the focus to the control that opened it.
    dialog.close()
    dialog.remove()
  }
  const step = (label: string, picture: 'back' | 'next', position: number) => html`
    <button class="picture-button" aria-label=${label} ?disabled=${!levels[position]} @click=${() => render(view(position), dialog)}>${icon(picture)}</button>`
  const view = (position: number): ReturnType<typeof html> => html`
    <header><h2>${levels[position]?.name}</h2><button class="picture-button" aria-label="Close" @click=${close}>${icon('close')}</button></header>
    <p aria-live="polite">${levels[position]?.description}</p>
    <nav>${step('Previous level', 'back', position - 1)}${position + 1} / ${levels.length}${step('Next level', 'next', position + 1)}</nav>`
  const dialog = openModal('popup level-descriptions', view(0))
}

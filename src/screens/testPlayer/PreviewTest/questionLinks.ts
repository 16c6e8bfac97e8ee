/*
 * Shows a dialog with a numbered link to each visited question and a choice of filter. The player
 * holds all the state: the panel is built from its getters, and taps go back to its methods.
 * Choosing a filter draws the panel again, while a link closes it once the player has accepted the
 * move.
 */
import { html, render } from 'lit-html'
import { openModal } from '../../../ui/dialogs/modal'
import { icon } from '../../../ui/pictures/icons'
import type { QuestionFilter } from './questionFlow'
import type { TestPlayer } from './TestPlayer'
import '../../../ui/dialogs/popup.css'
import './questionLinks.css'

const filters: readonly [QuestionFilter, string][] = [
  ['all', 'All'],
  ['answered', 'Answered'],
  ['unanswered', 'UnAnswered'],
]

/** Opens the panel with a numbered link to each question, and the filter. Not used by the app. */
export function showNavigationLinks(player: TestPlayer): void {
  const dialog = Object.assign(openModal('popup question-links', panel()), { id: 'leftpanel3' })

  // Closing alone would leave the element and its id in the document.
  function close(): void {
    dialog.close()
    dialog.remove()
  }

  // The player must store the filter first, because the new panel reads the filter and the visited
  // positions back from it.
  function chooseFilter(filter: QuestionFilter): void {
    player.chooseFilter(filter)
    render(panel(), dialog)
  }

  // A refused move returns false, so the panel stays open.
  function panel() {
    return linksPanel(player, { close, chooseFilter, open: position => player.navigateToQuestion(position) && close() })
  }
}

interface Actions {
  close(): void
  chooseFilter(filter: QuestionFilter): void
  open(position: number): unknown
}

/**
 * The visited entries are positions in the whole test, so links keep their numbers under a filter:
 * 0, 1 and 3 show as 1, 2 and 4.
 */
function linksPanel({ test, answered, visited, position: shown, filter }: TestPlayer, { close, chooseFilter, open }: Actions) {
  const isDisabled = !test.settings.allowsSkipping || !test.questions.length
  const filterChoice = ([value, label]: (typeof filters)[number]) => html`
    <label><input type="radio" name="ansunans-view" value=${value} .checked=${value === filter} @change=${() => chooseFilter(value)} />${label}</label>`
  // Applies to questions other than the current one, whose own colour hides whether it is
  // answered.
  const lookOf = (position: number) => (answered[position] ? 'btn_green' : 'btn_gray')
  const link = (position: number) => html`
    <li>
      <button
        class=${position === shown ? 'btn_blue' : lookOf(position)}
        aria-current=${position === shown}
        data-qno=${position}
        data-answered=${Number(answered[position])}
        @click=${() => open(position)}
      >${position + 1}</button>
    </li>`
  return html`
    <header><h2>Questions</h2><button class="picture-button" aria-label="Close" @click=${close}>${icon('close')}</button></header>
    <fieldset id="ansunansContainer" aria-label="Show" ?disabled=${isDisabled}>${filters.map(filterChoice)}</fieldset>
    <fieldset id="navButtContainer" ?disabled=${isDisabled}><ol id="navigationLinks">${visited.map(link)}</ol></fieldset>`
}

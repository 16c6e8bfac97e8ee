/*
 * Shows a modal with one check box per lesson plan and turns the teacher's way out into a single
 * promise result. The cross gives 'closed', the leave button 'leave', and the main button the ids
 * ticked at that moment. The ticks are kept only in the check boxes, which are read from the
 * dialog when needed.
 */
import { html, nothing } from 'lit-html'
import { openModal } from '../dialogs/modal'
import '../dialogs/popup.css'
import { icon } from '../pictures/icons'
import './completionDialog.css'

export interface CompletionOptions {
  /** The label of the button that leaves without marking. */
  leaveLabel: string
  hasSelectAll: boolean
  canBeClosed: boolean
}

/**
 * `ticked` can be an empty array, because the main button stays enabled while no box is ticked.
 */
type Completion = 'closed' | 'leave' | { ticked: string[] }

/** Asks which lesson plans to mark complete. */
export const completionDialog = (plans: readonly { id: string; name: string }[], options: CompletionOptions) =>
  new Promise<Completion>(resolve => {
    const boxes = () => [...dialog.querySelectorAll<HTMLInputElement>('[name=plan]')]
    const tickedIds = () => boxes().flatMap(box => (box.checked ? [box.value] : []))

    function answer(completion: Completion): void {
      dialog.remove()
      resolve(completion)
    }

    // Keeps "Select all" in step both ways: with three plans, ticking the third ticks it, and
    // clearing one clears it. Setting `checked` from code fires no change event, so this does not
    // trigger itself.
    function changed({ target }: Event): void {
      const all = dialog.querySelector<HTMLInputElement>('[name=all]')
      if (!all) return
      if (target === all) for (const box of boxes()) box.checked = all.checked
      else all.checked = tickedIds().length === plans.length
    }

    const cross = html`<button class="picture-button" aria-label="Close" @click=${() => answer('closed')}>${icon('close')}</button>`
    const dialog = openModal(
      'popup completion-dialog',
      html`
        <header><h2>Complete your Class</h2>${options.canBeClosed ? cross : nothing}</header>
        <p>Please mark the below classes as complete</p>
        <div @change=${changed}>
          ${options.hasSelectAll ? html`<label><input type="checkbox" name="all" />Select all</label>` : nothing}
          ${plans.map(({ id, name }) => html`<label><input type="checkbox" name="plan" value=${id} />${name}</label>`)}
        </div>
        <footer>
          <button @click=${() => answer('leave')}>${options.leaveLabel}</button>
          <button class="main" @click=${() => answer({ ticked: tickedIds() })}>Mark As Complete</button>
        </footer>`,
    )
  })

/*
 * Shows a modal that edits a rejection draft, first the remarks and then the end, and reports the
 * outcome as a promise of a boolean. Each change runs through `edit`, which updates the draft and
 * the current step and renders the dialog again. `close` removes the dialog and settles the
 * promise.
 */
import { html, nothing, render, type TemplateResult } from 'lit-html'
import { rejectionRemarksRule } from '../../../base/marks/remarksRules'
import type { DateAndTime } from '../../../base/time/fieldTimes'
import { openModal } from '../../../ui/dialogs/modal'
import { dateTimeField } from '../../../ui/forms/dateTimeFields'
import { remarksField } from '../../../ui/marks/remarksField'
import { icon } from '../../../ui/pictures/icons'
import '../../../ui/dialogs/popup.css'
import './rejectPopup.css'

/**
 * The pop-up writes into the caller's object while the teacher types, so edits remain in it after
 * a cancel too.
 */
export interface RejectionDraft {
  remarks: string
  end: DateAndTime
}

interface Options {
  /**
   * The step to open with. Starting at 'end' skips the remarks, and the pop-up offers no way back
   * to them.
   */
  step: 'remarks' | 'end'
  hasWaitingMarks: boolean
  onProblem(message: string): unknown
}

/** Edits the draft in two steps. Resolves with false if the teacher cancels. */
export const openRejectPopup = (draft: RejectionDraft, { step, hasWaitingMarks, onProblem }: Options) =>
  new Promise<boolean>(resolve => {
    // The default for `nextStep` is evaluated at each call, so a plain field change stays on the
    // current step. "Next" passes an empty change with 'end', which moves on and leaves the draft
    // as it is.
    function edit(change: Partial<RejectionDraft>, nextStep = step): void {
      Object.assign(draft, change)
      step = nextStep
      render(view(), dialog)
    }
    function close(isConfirmed: boolean): void {
      dialog.close()
      dialog.remove()
      resolve(isConfirmed)
    }
    const footer = (label: string, proceed: () => void) =>
      html`<footer><button @click=${() => close(false)}>Cancel</button><button class="main" @click=${proceed}>${label}</button></footer>`
    const remarksStep = () => html`
      ${remarksField({ id: 'rejectRemarks', label: 'Remarks', rule: rejectionRemarksRule, value: draft.remarks, onChange: remarks => edit({ remarks }), onProblem })}
      ${footer('Next', () => edit({}, 'end'))}`
    const endStep = () => html`
      ${dateTimeField({ label: 'Ends on', dateLabel: 'End Date', timeLabel: 'End Time', value: draft.end, change: end => edit({ end }) })}
      ${hasWaitingMarks ? html`<p>This student's marks and grades that are not sent yet will be withdrawn.</p>` : nothing}
      ${footer('Reject And Reassign', () => close(true))}`
    const view = (): TemplateResult => html`
      <header><h2>Reject And Reassign</h2><button class="picture-button" aria-label="Close" @click=${() => close(false)}>${icon('close')}</button></header>
      ${step === 'remarks' ? remarksStep() : endStep()}`
    // Has to come last, because `view` and the constants it uses must exist by now. `edit` and
    // `close` refer to `dialog` before this line but run only from later events.
    const dialog = openModal('popup reject-popup', view())
  })

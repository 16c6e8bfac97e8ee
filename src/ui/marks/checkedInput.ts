import type { CheckedText } from '../../base/marks/marksAndRemarks'

/** What the marks field and the remarks field have in common. */
export interface CheckedField {
  id: string
  label: string
  /** Leaves the label to screen readers, as in a row that names the student already. */
  isLabelHidden?: boolean
  placeholder?: string
  isDisabled?: boolean
  /** The text to show. The page stores what `onChange` gives it and draws again with that. */
  value: string
  /** Receives the field's text after every change, corrections applied. */
  onChange(text: string): void
  /** Shows the message of a failed check, as a toast or an alert. */
  onProblem(message: string): unknown
}

export type TextControl = HTMLInputElement | HTMLTextAreaElement

/** A listener that receives the control itself. */
export const withControl =
  (listener: (control: TextControl) => void) =>
  ({ currentTarget }: { currentTarget: TextControl }) =>
    listener(currentTarget)

/** Puts the checked text into the control, with the caret where the teacher was typing, and tells the page. */
export function applyCheckedText(control: TextControl, { text, problem }: CheckedText, field: CheckedField): void {
  if (control.value !== text) {
    const charactersAfterCaret = control.value.length - (control.selectionEnd ?? 0)
    const caret = Math.max(0, text.length - charactersAfterCaret)
    control.value = text
    // Safari focuses a control whose selection is set.
    if (control === document.activeElement) control.setSelectionRange(caret, caret)
  }
  field.onChange(text)
  if (problem) field.onProblem(problem)
}

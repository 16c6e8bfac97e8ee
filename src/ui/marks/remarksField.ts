/*
 * Draws a text area whose input is checked against a rule at every change, with the corrected text
 * put back into the control and passed to the page. The page's next drawing then updates the count
 * and the invalid state from the stored text.
 */
import { html, nothing } from 'lit-html'
import { live } from 'lit-html/directives/live.js'
import { checkTypedRemarks, MAXIMUM_REMARKS_LENGTH, type RemarksRule, withPlainLineBreaks } from '../../base/marks/marksAndRemarks'
import { applyCheckedText, type CheckedField, type TextControl, withControl } from './checkedInput'
import '../forms/fields'
import './marksFields.css'

interface RemarksField extends CheckedField {
  rule: RemarksRule
}

/** A field for remarks that checks every change and counts the characters. Before saving, the page calls `remarksProblem`. */
export function remarksField(field: RemarksField) {
  const { id, rule } = field
  // A text area reports its line breaks as "\n". With "\r\n" kept, `live` would see a difference
  // at each drawing and set the text again, which can move the caret.
  const value = withPlainLineBreaks(field.value)
  // The last checked text, to fall back on when the next change is refused before the page has
  // drawn again.
  let previous = value

  function checkInput(control: TextControl): void {
    const checked = checkTypedRemarks(rule, control.value, previous)
    previous = checked.text
    applyCheckedText(control, checked, field)
  }

  return html`
    <div class="fields remarks-field">
      <label for=${id} class=${field.isLabelHidden ? 'visually-hidden' : ''}>${field.label}</label>
      <textarea id=${id} .value=${live(value)} rows="3" placeholder=${field.placeholder ?? nothing}
        maxlength=${rule.stopsAtMaximum ? MAXIMUM_REMARKS_LENGTH : nothing} ?disabled=${field.isDisabled}
        aria-invalid=${value.length > MAXIMUM_REMARKS_LENGTH} aria-describedby="${id}-count" @input=${withControl(checkInput)}></textarea>
      <small id="${id}-count">${value.length} / ${MAXIMUM_REMARKS_LENGTH}</small>
    </div>`
}

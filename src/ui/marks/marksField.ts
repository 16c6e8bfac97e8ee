import { html, nothing } from 'lit-html'
import { live } from 'lit-html/directives/live.js'
import { applyChecks, type MarksRule, type MaximumMarks, marksProblem } from '../../base/marks/marksAndRemarks'
import { applyCheckedText, type CheckedField, type TextControl, withControl } from './checkedInput'
import '../forms/fields'
import './marksFields.css'

interface MarksField extends CheckedField {
  rule: MarksRule
  maximum: MaximumMarks
  /** Shown behind the field, such as "/ 10". */
  suffix?: string
  /** Empties the field at a tap, ready for new marks. The old ones count, and return, unless something is typed. */
  clearsOnFocus?: boolean
}

/** Kept outside the view, because the page may draw again between focus and blur. */
const textAtFocus = new WeakMap<TextControl, string>()

/** Selects the old marks, so that typing replaces them. */
function selectAll(control: TextControl): void {
  control.select()
  // WebKit sets the caret when the tap that gave the focus ends, which would drop the selection.
  control.addEventListener('mouseup', event => event.preventDefault(), { once: true })
}

/** A field for marks that checks every change, pasted and dictated ones too. Before saving, the page calls `marksProblem`. */
export function marksField(field: MarksField) {
  const { id, rule, maximum, value, suffix, clearsOnFocus } = field
  let previous = value

  const isInvalid = (marks: string) => /\d/.test(marks) && marksProblem(rule, marks, maximum) !== undefined

  function checkInput(control: TextControl): void {
    const checked = applyChecks(rule.whileTyping, { marks: control.value, previous, maximum })
    previous = checked.text
    applyCheckedText(control, checked, field)
  }

  function startEditing(control: TextControl): void {
    textAtFocus.set(control, control.value)
    if (clearsOnFocus) control.value = ''
    selectAll(control)
  }

  function checkBlur(control: TextControl): void {
    if (clearsOnFocus) control.value ||= previous
    const checked = rule.onBlur?.({ marks: control.value, previous: textAtFocus.get(control) ?? value, maximum })
    if (checked) applyCheckedText(control, checked, field)
  }

  return html`
    <div class="fields marks-field">
      <label for=${id} class=${field.isLabelHidden ? 'visually-hidden' : ''}>${field.label}</label>
      <input id=${id} .value=${live(value)} inputmode="decimal" enterkeyhint="done" autocomplete="off"
        placeholder=${field.placeholder ?? (clearsOnFocus ? value : nothing)} maxlength=${rule.maxLength ?? nothing} ?disabled=${field.isDisabled}
        aria-invalid=${isInvalid(value)} aria-describedby=${suffix ? `${id}-suffix` : nothing}
        @focus=${withControl(startEditing)}
        @input=${withControl(checkInput)} @blur=${withControl(checkBlur)} />
      ${suffix ? html`<span id="${id}-suffix" class="suffix">${suffix}</span>` : nothing}
    </div>`
}

import { html } from 'lit-html'
import { dateField } from './dateTimeFields'

interface SettledDateField {
  label: string
  value: string
  /** Called for every value, half-typed ones too. The page only stores it. */
  change(value: string): unknown
  /** Called when the value is meant: at once for a picked day, at Enter or on leaving the field for a typed one. */
  settle(): unknown
}

const EDITING_KEY = /^(\d|Arrow(Up|Down)|Backspace|Delete)$/

/** A date field for pages that act on a new day at once. A browser reports every keystroke as a date, such as the year 0002. */
export function settledDateField({ settle, ...field }: SettledDateField) {
  function listen(event: Event): void {
    if (!(event.currentTarget instanceof HTMLElement)) return
    // Kept on the element, because it must outlive a drawing.
    const flags = event.currentTarget.classList
    const key = event instanceof KeyboardEvent && event.type === 'keydown' ? event.key : ''
    if (event.type === 'input') flags.add('is-unsettled')
    else flags.toggle('is-typing', EDITING_KEY.test(key))
    const isMeant = event.type === 'input' ? !flags.contains('is-typing') : event.type === 'focusout' || key === 'Enter'
    if (!isMeant || !flags.contains('is-unsettled')) return
    flags.remove('is-unsettled')
    settle()
  }
  return html`<div @keydown=${listen} @keyup=${listen} @input=${listen} @focusout=${listen}>${dateField(field)}</div>`
}

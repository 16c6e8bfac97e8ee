import { html } from 'lit-html'
import { selector } from './selector'
import './topicPicker.css'

export interface PickerEntry {
  /** A topic id, or the plan id of a pre-primary subject; empty for "all". */
  value: string
  title: string
  /** As the menu shows it: the title, in most lists after its number. */
  text: string
}

export interface TopicPicker {
  id: string
  label: string
  entries: readonly PickerEntry[]
  selected: PickerEntry | undefined
  disabled: boolean
}

/** The labelled menu of chapters, concepts or pre-primary subjects. */
export const topicPicker = ({ id, label, entries, selected, disabled }: TopicPicker, choose: (entry: PickerEntry) => unknown) => html`
  <div class="topic-picker">
    <label for=${id}>${label}</label>
    ${selector({ id, label, items: entries, selected, disabled, nameOf: entry => entry.text, choose })}
  </div>`

import { html, nothing } from 'lit-html'
import './tabs.css'

interface Tabs<Value> {
  /** Names the group for screen readers. */
  label: string
  items: readonly { value: Value; label: string; id?: string; count?: number }[]
  selected: Value | undefined
  /** Not called for the selected tab. */
  choose(value: Value): unknown
  /** Called for the selected tab. */
  chooseAgain?(value: Value): unknown
}

/** A row of tabs, of which one is selected. */
export const tabs = <Value>({ label, items, selected, choose, chooseAgain }: Tabs<Value>) => html`
  <div class="tabs" role="tablist" aria-label=${label} @keydown=${moveFocus}>
    ${items.map(
      ({ value, label, id, count }) => html`
        <button id=${id ?? nothing} role="tab" aria-selected=${value === selected} @click=${() => (value === selected ? chooseAgain : choose)?.(value)}>
          ${count === undefined ? nothing : html`<strong>${count}</strong>`} ${label}
        </button>`,
    )}
  </div>`

function moveFocus({ key, target }: KeyboardEvent): void {
  if (!(target instanceof Element)) return
  const neighbour = { ArrowLeft: target.previousElementSibling, ArrowRight: target.nextElementSibling }[key]
  if (neighbour instanceof HTMLElement) neighbour.focus()
}

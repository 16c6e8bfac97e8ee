/*
 * Builds native dropdowns over lists of any values. The options carry no values of their own: a
 * change is mapped back to its item by position, so options and `items` must keep the same order.
 * The optional variant puts a placeholder in front and leaves the rest to the plain one.
 */
import { html, nothing } from 'lit-html'
import { live } from 'lit-html/directives/live.js'
import './selector.css'

interface Selector<Item> {
  id?: string
  /** Accessible name for screen readers. */
  label: string
  items: readonly Item[]
  selected: Item | undefined
  disabled?: boolean
  nameOf(item: Item): string
  choose(item: Item): unknown
}

/** A dropdown in which one item is always selected. */
export function selector<Item>({ id, label, items, selected, disabled = false, nameOf, choose }: Selector<Item>) {
  const change = ({ target }: Event) => {
    const item = items[(target as HTMLSelectElement).selectedIndex]
    if (item) choose(item)
  }
  return html`
    <select id=${id ?? nothing} class="selector" aria-label=${label} ?disabled=${disabled} @change=${change}>
      ${items.map(item => html`<option .selected=${live(item === selected)}>${nameOf(item)}</option>`)}
    </select>`
}

interface OptionalSelector<Item> extends Omit<Selector<Item>, 'nameOf' | 'choose'> {
  choose(item: Item | undefined): unknown
}

/** A dropdown whose first option, its label, stands for no choice. */
export function optionalSelector<Item extends { name: string }>({ items, selected, choose, ...more }: OptionalSelector<Item>) {
  // Made anew for each drawing; `selected` falls back to this same object, so the comparison by
  // identity still finds it.
  const none = { name: more.label }
  return selector({
    ...more,
    items: [none, ...items],
    selected: selected ?? none,
    nameOf: ({ name }) => name,
    // The placeholder is not among the caller's `items`, so choosing it finds nothing and reports
    // undefined.
    choose: option => choose(items.find(item => item === option)),
  })
}

import { html, nothing } from 'lit-html'
import { guard } from 'lit-html/directives/guard.js'

interface FilteredList<Item> {
  className: string
  items: readonly Item[]
  passes(item: Item): boolean
  /** Called again only when the item is replaced. */
  row(item: Item): unknown
  /** Shown when no item passes. */
  empty: unknown
}

/** A list whose filter hides rows instead of removing them, so that a typed letter redraws nothing in a list of hundreds. */
export function filteredList<Item>({ className, items, passes, row, empty }: FilteredList<Item>) {
  const isShown = items.map(passes)
  return html`
    ${isShown.includes(true) ? nothing : empty}
    <ul class=${className}>${items.map((item, index) => html`<li ?hidden=${!isShown[index]}>${guard([item], () => row(item))}</li>`)}</ul>`
}

import { html, nothing } from 'lit-html'
import './selector.css'

interface Selector<Item> {
  id?: string
  /** For those who cannot see what it stands beside. */
  label: string
  items: readonly Item[]
  selected: Item | undefined
  nameOf(item: Item): string
  choose(item: Item): unknown
}

/** A menu in which one entry is always chosen. */
export function selector<Item>({ id, label, items, selected, nameOf, choose }: Selector<Item>) {
  const change = ({ target }: Event) => {
    const item = items[(target as HTMLSelectElement).selectedIndex]
    if (item) choose(item)
  }
  return html`
    <select id=${id ?? nothing} class="selector" aria-label=${label} @change=${change}>
      ${items.map(item => html`<option .selected=${item === selected}>${nameOf(item)}</option>`)}
    </select>`
}

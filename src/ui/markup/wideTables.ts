import { nothing, render } from 'lit-html'
import { scrollHint } from './scrollHint'
import './wideTables.css'

/** Lets each table that is too wide for its place scroll by itself, with a hint. With the focus, it scrolls by the arrow keys too. */
export function letTablesScroll(content: ParentNode): void {
  for (const table of content.querySelectorAll('table')) {
    if (table.parentElement?.closest('table')) continue
    const place = Object.assign(document.createElement('div'), { className: 'table-place' })
    const hint = document.createElement('div')
    const area = Object.assign(document.createElement('div'), { className: 'scrolling-table' })
    table.replaceWith(place)
    area.append(table)
    place.append(hint, area)
    const observer = new ResizeObserver(() => showWhetherItScrolls(area, hint))
    observer.observe(area)
    observer.observe(table)
  }
}

function showWhetherItScrolls(area: HTMLElement, hint: HTMLElement): void {
  const isTooWide = area.scrollWidth > area.clientWidth + 1
  render(isTooWide ? scrollHint('table', area.scrollWidth) : nothing, hint)
  area.role = isTooWide ? 'group' : null
  area.ariaLabel = isTooWide ? 'Table that scrolls sideways' : null
  if (isTooWide) area.tabIndex = 0
  else area.removeAttribute('tabindex')
}

import { html, render } from 'lit-html'
import { type IconName, icon } from '../pictures/icons'
import './rowMenu.css'

export interface MenuEntry {
  label: string
  icon: IconName
  disabled?: boolean
  run(): unknown
}

/** The three-dot control of a list's row. Its entries are built only when it is tapped, which keeps long lists light. */
export const rowMenuButton = (rowName: string, entries: () => readonly MenuEntry[]) => html`
  <button class="picture-button" aria-label="Actions for ${rowName}" aria-haspopup="dialog"
    @click=${({ currentTarget }: Event) => currentTarget instanceof Element && openMenu(currentTarget, rowName, entries())}>
    ${icon('more')}
  </button>`

function openMenu(anchor: Element, rowName: string, entries: readonly MenuEntry[]): void {
  const menu = Object.assign(document.createElement('dialog'), { className: 'row-menu', ariaLabel: rowName })
  const close = () => menu.close()
  const choose = (run: MenuEntry['run']) => {
    close()
    return run()
  }
  const buttons = entries.map(
    entry => html`<button ?disabled=${entry.disabled} @click=${() => choose(entry.run)}>${icon(entry.icon)}${entry.label}</button>`,
  )
  // A finger "leaves" whenever it is lifted, before its click arrives.
  render(html`<div @pointerleave=${({ pointerType }: PointerEvent) => pointerType === 'mouse' && close()}>${buttons}</div>`, menu)
  // A click targets the dialog itself only when it hits the backdrop.
  menu.addEventListener('click', ({ target }) => target === menu && close())
  menu.addEventListener('close', () => menu.remove())
  document.body.append(menu)
  menu.showModal()
  placeBeside(menu, anchor.getBoundingClientRect())
}

/** Below the control, or above it at the foot of the screen. */
function placeBeside(menu: HTMLElement, { top, bottom, right }: DOMRect): void {
  const fitsBelow = bottom + menu.offsetHeight <= innerHeight
  menu.style.top = `${fitsBelow ? bottom : Math.max(0, top - menu.offsetHeight)}px`
  menu.style.left = `${Math.max(0, right - menu.offsetWidth)}px`
}

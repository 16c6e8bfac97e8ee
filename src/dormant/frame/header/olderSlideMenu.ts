// An older menu that pushes the page aside.

const MENU_WIDTH = 240

const viewport = () => ({ width: innerWidth, height: innerHeight })

/** The button's `data-slidemenu` holds the menu's selector. The button toggles the menu, and any other link closes it. */
export function initSlideMenu(): void {
  const button = document.querySelector<HTMLElement>('[data-slidemenu]')
  const menu = button?.dataset.slidemenu && document.querySelector<HTMLElement>(button.dataset.slidemenu)
  if (!menu) return
  menu.hidden = true
  button.addEventListener('click', () => slidemenu(menu, false))
  for (const link of document.querySelectorAll('a:not([data-slidemenu])')) link.addEventListener('click', () => slidemenu(menu, true))
}

function slidemenu(menu: HTMLElement, closesOnly: boolean): void {
  const opens = !closesOnly && menu.hidden
  const width = `${opens ? MENU_WIDTH : 0}px`
  menu.hidden = !opens
  Object.assign(menu.style, { width, height: `${viewport().height}px` })
  if (opens) menu.animate({ width: ['0px', width] }, 200)
  document.getElementById('mainpage')?.style.setProperty('margin-left', width)
}

/*
 * Provides the top bar and the menu dialog of the landing page. A click on an entry submits the
 * dialog's form, which closes the dialog with the entry's value as its return value, and the close
 * event then leads to the section with that id. The entries' values must therefore equal the
 * section ids.
 */
import { html, type TemplateResult } from 'lit-html'
import { icon } from '../../../ui/pictures/icons'
import { logo } from '../../../ui/pictures/logo'

/** The names of the page's sections, by their ids. */
const names = {
  home: 'Home',
  features: 'Product Features',
  users: 'Empowering Users',
  reviews: 'Testimonials',
  questions: "FAQ's",
  contact: 'Contact Us',
}

export type SectionId = keyof typeof names

const barWith = (button: TemplateResult) => html`<header class="bar">${logo}<strong>Morning Bell</strong>${button}</header>`

export const bar = barWith(html`<button class="picture-button" aria-label="Menu" @click=${openMenu}>${icon('menu')}</button>`)

/** The menu dialog. Its form closes it and sets the chosen section as the return value. */
export const menuPanel = (sections: readonly SectionId[]) => html`
  <dialog class="menu" aria-label="Menu" @close=${showChosenSection}>
    <form method="dialog">
      ${barWith(html`<button class="picture-button" aria-label="Close menu">${icon('close')}</button>`)}
      ${sections.map(id => html`<button class="entry" value=${id}>${names[id]}</button>`)}
    </form>
  </dialog>`

function openMenu(): void {
  const menu = document.querySelector<HTMLDialogElement>('dialog.menu')
  if (!menu) return
  // The return value outlasts a closing by Escape. Without the reset, the page would jump to the
  // section chosen the time before.
  menu.returnValue = ''
  menu.showModal()
}

/**
 * After Escape the value is empty, no element is found and the page stays where it is.
 */
function showChosenSection({ target }: Event): void {
  const section = document.getElementById((target as HTMLDialogElement).returnValue)
  section?.scrollIntoView()
  // The scrolling is already done; focusing lets keyboard and screen reader go on from there.
  section?.focus({ preventScroll: true })
}

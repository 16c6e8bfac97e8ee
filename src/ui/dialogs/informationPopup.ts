import { html, type TemplateResult } from 'lit-html'
import { icon } from '../pictures/icons'
import { openModal } from './modal'
import './popup.css'

/** Opens a pop-up that asks nothing. The cross in its title bar closes it. */
export function informationPopup(title: string, content: TemplateResult): void {
  const close = () => {
    // Closing first returns the focus to the control that opened it.
    dialog.close()
    dialog.remove()
  }
  const dialog = openModal(
    'popup',
    html`<header><h2>${title}</h2><button class="picture-button" aria-label="Close" @click=${close}>${icon('close')}</button></header>${content}`,
  )
}

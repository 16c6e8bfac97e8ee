import { html, nothing } from 'lit-html'
import { icon } from '../pictures/icons'

interface Look {
  /** What the button shows in place of its label. */
  content?: unknown
  className?: string
  id?: string
  isLocked?: boolean
}

/**
 * A control that leaves the page. It works while the page waits, so that nobody has to wait for a request that hangs. It always opens
 * another page, also to begin the same one anew, and whatever the request brings then reaches nobody.
 */
export const wayOut = (label: string, leave: () => unknown, { content = label, className = '', id, isLocked = false }: Look = {}) => html`
  <button type="button" id=${id ?? nothing} class="way-out ${className}" aria-label=${label} ?disabled=${isLocked} @click=${() => leave()}>${content}</button>`

export const backButton = (back: () => unknown) => wayOut('Back', back, { content: icon('back'), className: 'picture-button back' })

export const closeButton = (close: () => unknown) => wayOut('Close', close, { content: icon('close'), className: 'picture-button' })

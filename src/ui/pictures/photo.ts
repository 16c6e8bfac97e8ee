import { html, nothing } from 'lit-html'
import { icon } from './icons'
import './photo.css'

/** A person's photo, with a placeholder icon if it is missing. */
export const photo = (address: string, alt = '') => html`<span class="photo">${icon('person')}${picture(address, alt)}</span>`

/** An image that renders nothing if its address is empty or fails to load. */
export const picture = (address: string, alt = '') =>
  address ? html`<img src=${address} alt=${alt} decoding="sync" @error=${hideIfBroken} @load=${hideIfBroken} />` : nothing

/** Hides the browser's broken-image icon. A picture that failed may load later. */
function hideIfBroken(this: HTMLElement, { type }: Event): void {
  this.hidden = type === 'error'
}

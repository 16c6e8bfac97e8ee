import { html, nothing } from 'lit-html'
import { icon } from './icons'
import './photo.css'

/** A person's photo, or a figure in its place. */
export const photo = (address: string, alt = '') => html`<span class="photo">${icon('person')}${picture(address, alt)}</span>`

/** A picture that may be missing. */
export const picture = (address: string, alt = '') =>
  address ? html`<img src=${address} alt=${alt} decoding="sync" @error=${hide} />` : nothing

/** For a file that has gone: browsers draw a torn picture in its place. */
function hide(this: HTMLElement): void {
  this.hidden = true
}

import { html, nothing } from 'lit-html'
import { store } from '../base/store'
import { icon } from '../ui/icons'
import { pictureAddress } from './headerPictures'
import './emblems.css'

// All of it comes from the store, which answers at once: no page has to wait for its header.

/** The teacher's photo, or a figure in its place. */
export const teacherPhoto = () => html`<span class="teacher-photo">${icon('person')}${picture(store.get('userImagePath'))}</span>`

export const organisationLogo = () => {
  const path = store.get('organizationLogoPath')
  return path ? html`<span class="organisation-logo">${picture(path)}</span>` : nothing
}

/** How many notifications are unread: "01" to "09", then "9+"; empty when there are none. */
export function unreadCount(): string {
  const count = store.get('notificationCount')
  if (Number(count) > 9) return '9+'
  return Number(count) > 0 ? count : ''
}

export const unreadBadge = () => {
  const count = unreadCount()
  return count ? html`<span class="unread-badge">${count}</span>` : nothing
}

const picture = (path: string) => (path ? html`<img src=${pictureAddress(path)} alt="" decoding="sync" @error=${hide} />` : nothing)

/** For a file that has gone: browsers draw a torn picture in its place. */
function hide(this: HTMLElement): void {
  this.hidden = true
}

import { html, nothing } from 'lit-html'
import { store } from '../../base/store/store'
import { photo, picture } from '../../ui/pictures/photo'
import { pictureAddress } from './headerPictures'
import './headerParts.css'

// These views read only the synchronous store, so that no page has to wait for its header.

export const teacherPhoto = () => photo(addressOf(store.get('userImagePath')))

export const organisationLogo = () => {
  const path = store.get('organizationLogoPath')
  return path ? html`<span class="organisation-logo">${picture(addressOf(path))}</span>` : nothing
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

const addressOf = (path: string) => path && pictureAddress(path)

/*
 * Draws the header bar and keeps it current. The views take the teacher's data from the store
 * alone, so showHeader can draw at once with the values last stored. refreshHeader then reads the
 * database, writes the store and draws the same bar again.
 */
import { html, render } from 'lit-html'
import { type Sql, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { SLIDEMENU_HEADING_TEXT } from '../../base/text/messages'
import { appendZeroIfSingleDigit } from '../../base/text/text'
import { selectRecords } from '../../database/access'
import { icon } from '../../ui/pictures/icons'
import { logo } from '../../ui/pictures/logo'
import { goTo } from '../navigation/destinations'
import type { Header } from './headerOptions'
import { organisationLogo, teacherPhoto, unreadBadge, unreadCount } from './headerParts'
import { cacheHeaderPictures } from './headerPictures'
import { openSlideMenu } from './slideMenu'
import './header.css'

/**
 * Draws the bar of the latest showHeader call again. Until there is one it does nothing, so
 * refreshHeader may run without a bar and still update the store.
 */
let redraw = () => {}

/** Draws the bar and the slide menu. */
export function showHeader(header: Header): void {
  const bar = document.createElement('header')
  bar.className = 'header'
  bar.inert = header.isInert === true
  document.body.prepend(bar)
  // Keeps this page's options and bar for later; rendering into the same element updates it
  // instead of adding another.
  redraw = () => render(barView(header), bar)
  redraw()
}

/**
 * One row of the query in refreshHeader, which replaces NULL in each column, so that the store
 * gets no null.
 */
interface Teacher {
  firstName: string
  photo: string
  logo: string
  unread: number
}

/** Reloads name, pictures and unread count from the database and redraws the header. */
export async function refreshHeader(): Promise<void> {
  const userId = store.get('UserID')
  const [teacher] = await selectRecords<Teacher>(sql`
    select ifnull(firstName, '') as firstName, ${pathIn(sql`UserImagePath`)} as photo, ${pathIn(sql`OrgLogoPath`)} as logo,
      ifnull((select NotificationUnReadCount from NotificationCount where UserId = ${userId}), 0) as unread
    from UserDetails where UserID = ${userId}`)
  // Without a row for the teacher, the store and the bar keep what they had.
  if (!teacher) return
  store.set('FirstName', teacher.firstName)
  store.set('userImagePath', teacher.photo)
  store.set('organizationLogoPath', teacher.logo)
  store.set('notificationCount', appendZeroIfSingleDigit(teacher.unread))
  // Comes before the thumbnails are made, so name and count do not wait for them; a picture
  // without a thumbnail loads from its file.
  redraw()
  await cacheHeaderPictures([teacher.photo, teacher.logo].filter(Boolean))
}

/** Selects a path column, treating NULL and the text "null" as empty. */
const pathIn = (column: Sql) => sql`ifnull(nullif(${column}, 'null'), '')`

/**
 * With isReduced, home and profile are disabled, while the bell can still be pressed but shows no
 * count.
 */
const barView = (header: Header) => html`
  <button aria-label=${SLIDEMENU_HEADING_TEXT} @click=${() => openSlideMenu(header)}>${icon('menu')}</button>
  <button class="home" aria-label="Morning Bell, home" ?disabled=${header.isReduced} @click=${() => goTo('home')}>
    ${logo}<span>Morning Bell</span>
  </button>
  <button aria-label=${bellLabel(header)} @click=${() => goTo('notifications')}>
    ${icon('bell')}${header.isReduced ? '' : unreadBadge()}
  </button>
  <button class="profile" aria-label=${profileLabel()} ?disabled=${header.isReduced} @click=${() => goTo('profile')}>
    <span class="name">${store.get('FirstName')}</span>${teacherPhoto()}
  </button>
  ${organisationLogo()}`

/** Contains the name that a tablet shows, so that voice control finds the button by it. */
const profileLabel = () => [store.get('FirstName'), 'My profile'].filter(Boolean).join(', ')

/**
 * The label takes the place of the button's content for screen readers, so it has to repeat the
 * badge: "05" gives "Notifications, 05 unread".
 */
const bellLabel = ({ isReduced }: Header) => (unreadCount() && !isReduced ? `Notifications, ${unreadCount()} unread` : 'Notifications')

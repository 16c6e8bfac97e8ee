/*
 * Shows the slide menu in one dialog element that is created when the module loads and reused for
 * later openings. `openSlideMenu` renders the view into it, shows it as a modal and renders again
 * once the database has answered with the sync time. The header options decide which entries
 * appear. The buttons built by `link` and `entry` run their action through `closing`, and leaving
 * the app goes through `confirmExit` first.
 */
import { html, nothing, render } from 'lit-html'
import { isZORVThemeRequired } from '../../base/settings/configuration'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import {
  CONFIRM_APP_EXIT,
  SLIDE_MENU_HOME,
  SLIDE_MENU_LOGOUT,
  SLIDE_MENU_REPORT,
  SLIDE_MENU_SYNC,
  SLIDEMENU_HEADING_TEXT,
} from '../../base/text/messages'
import { DATE_TIME_FRMT_DISPLAY_12HOURS_DISPLAY } from '../../base/time/dateFormats'
import { formatDeviceDate } from '../../base/time/dates'
import { selectRecords } from '../../database/access'
import { closeApplication } from '../../plugin/app'
import { askToConfirm } from '../../plugin/dialogs'
import { type IconName, icon } from '../../ui/pictures/icons'
import { type DestinationName, goTo, isCurrentPage, redirectToReportsPage, redirectToTimetable } from '../navigation/destinations'
import { confirmLeaving } from '../navigation/unsavedInput'
import type { Header } from './headerOptions'
import { teacherPhoto, unreadBadge } from './headerParts'
import './slideMenu.css'

/** Minimum leftward swipe that closes the menu. */
const SWIPE_DISTANCE_PX = 60

const menu = document.createElement('dialog')
menu.className = 'slide-menu'
menu.ariaLabel = SLIDEMENU_HEADING_TEXT
closeOnBackdropOrSwipe()

/**
 * Draws before it asks the database, so that the menu opens at once with an empty time. If the
 * query rejects, the menu stays open and the returned promise rejects.
 */
export async function openSlideMenu(header: Header): Promise<void> {
  const draw = (lastSyncTime: string) => render(menuView(header, lastSyncTime), menu)
  draw('')
  // `showModal` throws for a dialog outside the document, so this comes first. Appending a dialog
  // that is already there just moves it.
  document.body.append(menu)
  menu.showModal()
  draw(await lastSyncTimeDisplay())
}

function closeOnBackdropOrSwipe(): void {
  // A click targets the dialog itself only when it hits the backdrop.
  menu.addEventListener('click', ({ target }) => target === menu && menu.close())
  let start = 0
  menu.addEventListener('touchstart', ({ touches: [finger] }) => {
    start = finger?.clientX ?? 0
  })
  // A lifted finger is no longer in `touches`, hence `changedTouches`. From x = 200 to 130 is 70
  // and closes the menu; to 140 is exactly 60 and does not.
  menu.addEventListener('touchend', ({ changedTouches: [finger] }) => {
    if (finger && start - finger.clientX > SWIPE_DISTANCE_PX) menu.close()
  })
}

/**
 * A reduced header disables the home button and drops notifications and modules. `sync` runs only
 * after `confirmLeaving` has resolved.
 */
const menuView = ({ sync, isReduced }: Header, lastSyncTime: string) => html`
  <div class="sheet">
    <header>${teacherPhoto()}<h2>Hello ${store.get('FirstName')}</h2></header>
    <nav>
      ${link('home', 'home', SLIDE_MENU_HOME, { isDisabled: isReduced })}
      ${isReduced ? nothing : link('notifications', 'bell', 'Notifications')}
      ${sync ? entry('sync', SLIDE_MENU_SYNC, () => confirmLeaving().then(sync)) : nothing}
      ${isReduced ? nothing : linksToModules()}
      ${entry('leave', SLIDE_MENU_LOGOUT, confirmExit)}
    </nav>
    <footer>Last Sync Time<strong>${lastSyncTime}</strong></footer>
  </div>`

/** Pages that only the classic theme leads to. */
const classicLinks = () => [
  link('timetable', 'calendar', 'Timetable', { open: redirectToTimetable }),
  link('assignWork', 'send', 'Assign Work'),
  link('classReports', 'group', 'Class Reports', { open: redirectToReportsPage }),
]

const linksToModules = () => [
  isZORVThemeRequired ? nothing : classicLinks(),
  link('learningTools', 'globe', 'Learning Tools'),
  link('assessments', 'checklist', 'Assessments'),
  link('onlineClassroom', 'screen', 'Online Classroom'),
  link('leaderboardQuiz', 'trophy', 'Leaderboard Quiz'),
  link('reports', 'chart', SLIDE_MENU_REPORT),
  link('settings', 'sliders', 'Settings'),
]

/**
 * `destination` sets the current-page mark and the badge even where `open` replaces the plain
 * `goTo`.
 */
const link = (
  destination: DestinationName,
  picture: IconName,
  label: string,
  { isDisabled = false, open = () => goTo(destination) } = {},
) => html`
  <button ?disabled=${isDisabled} aria-current=${isCurrentPage(destination) ? 'page' : nothing} @click=${closing(open)}>
    ${icon(picture)}${label}${destination === 'notifications' ? unreadBadge() : nothing}
  </button>`

const entry = (picture: IconName, label: string, act: () => unknown) =>
  html`<button @click=${closing(act)}>${icon(picture)}${label}</button>`

/** Wraps a handler so that the menu closes before it runs. */
const closing = (act: () => unknown) => () => {
  menu.close()
  return act()
}

/**
 * A refusal ends it here, and a rejection from `confirmLeaving` also keeps the app open.
 */
async function confirmExit(): Promise<void> {
  if (!(await askToConfirm(CONFIRM_APP_EXIT))) return
  await confirmLeaving()
  await closeApplication()
}

async function lastSyncTimeDisplay(): Promise<string> {
  const [activity] = await selectRecords<{ LastSyncTime: string | null }>(sql`
    select LastSyncTime from UserActivity where UserID = ${store.get('UserID')}`)
  // No row gives NaN and a null column gives 0. Both are falsy and lead to 'Not yet'.
  const time = Number(activity?.LastSyncTime)
  return time ? formatDeviceDate(new Date(time), DATE_TIME_FRMT_DISPLAY_12HOURS_DISPLAY) : 'Not yet'
}

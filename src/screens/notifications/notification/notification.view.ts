/*
 * Draws the notification list from the state it is handed and reports clicks, ticks and date
 * changes through callbacks, keeping no state itself. With no rows it shows a placeholder chosen
 * by the loading state; otherwise it shows the counts, the rows and, while more exist, an end
 * marker that loads the next page when it comes into sight. Rows are redrawn selectively, so what
 * a row shows must depend on its notification and its tick alone.
 */
import { html, nothing } from 'lit-html'
import { guard } from 'lit-html/directives/guard.js'
import { live } from 'lit-html/directives/live.js'
import { repeat } from 'lit-html/directives/repeat.js'
import { ASCIIToString } from '../../../base/text/text'
import type { DateRange } from '../../../flows/notifications/notificationRequests'
import type { StoredNotification } from '../../../flows/notifications/storedNotifications'
import { legendButton } from '../../../ui/dialogs/legendPopup'
import { settledDateField } from '../../../ui/forms/settledDateField'
import { subPage } from '../../../ui/layout/subPage'
import { unavailableList } from '../../../ui/lists/unavailableList'
import { whenInSight } from '../../../ui/lists/whenInSight'
import { plainMarkup } from '../../../ui/markup/markup'
import { emptyState } from '../../../ui/notices/notice'
import { originLabel, originSign, prioritySign } from '../../../ui/notifications/notificationSigns'
import { icon } from '../../../ui/pictures/icons'
import type { NotificationPages } from './notificationPages'
import { isAboutAssignedWork } from './notificationRoutes'
import './notification.css'

interface Props {
  list: Pick<NotificationPages, 'notifications' | 'counts' | 'state' | 'hasMore'>
  fields: DateRange
  selectedIds: ReadonlySet<string>
  setField(which: keyof DateRange, day: string): void
  /**
   * `changed` tells which date to empty if the range is refused.
   */
  applyRange(changed: keyof DateRange): unknown
  select(notifications: readonly StoredNotification[], isSelected: boolean): void
  deleteSelected(): unknown
  open(notification: StoredNotification): unknown
  loadMore(): unknown
  retry(): unknown
  close(): unknown
}

export const notificationView = (props: Props) =>
  subPage({
    title: 'Notifications',
    back: props.close,
    actions: legendButton([false, true].map(isSystem => ({ sign: originSign(isSystem), label: originLabel(isSystem) }))),
    controls: html`<div class="notification-range">${dayField('start', 'Start Date', props)}${dayField('end', 'End Date', props)}</div>`,
    content: props.list.notifications.length ? listView(props) : placeholder(props),
  })

/**
 * A change merely stores the day, while settling starts the check and the load.
 */
const dayField = (which: keyof DateRange, label: string, { fields, setField, applyRange }: Props) =>
  settledDateField({ label, value: fields[which], change: day => setField(which, day), settle: () => applyRange(which) })

/**
 * Nothing is drawn before the first answer, so the screen doesn't claim an empty range too early.
 */
function placeholder({ list, retry }: Props) {
  if (list.state === 'loading') return nothing
  if (list.state === 'failed') return unavailableList(() => retry())
  return emptyState({ picture: icon('bell'), title: 'No notifications', text: 'There are none between these dates.' })
}

/**
 * `guard` compares the notification by identity, which works because a row that is read again
 * arrives as a new object. Ticking one row of thirty thus builds one entry anew. Anything else an
 * entry came to show would have to join the guard's list, or it would go stale.
 */
function listView(props: Props) {
  const { list, selectedIds } = props
  return html`
    <div>
      ${counterBar(props)}
      <ul class="notification-list">
        ${repeat(
          list.notifications,
          ({ id }) => id,
          each => guard([each, selectedIds.has(each.id)], () => entry(each, props)),
        )}
      </ul>
    </div>
    ${list.hasMore ? listEnd(props) : nothing}`
}

function counterBar({ list, selectedIds, select, deleteSelected }: Props) {
  // System notifications cannot be ticked. With 25 in the range, 10 loaded and 4 of those from the
  // system, "Select all" ticks 6, although the total reads 25.
  const selectable = list.notifications.filter(({ isSystem }) => !isSystem)
  const areAllSelected = selectable.every(({ id }) => selectedIds.has(id))
  // `live` compares with the box's actual state, which the user's click has changed behind the
  // template's back. When another page brings unticked rows, the box clears again.
  const selection = html`
    <button class="picture-button" aria-label="Delete" @click=${() => deleteSelected()}>${icon('bin')}</button>
    <label>Select all<input type="checkbox" .checked=${live(areAllSelected)} @change=${() => select(selectable, !areAllSelected)} /></label>`
  return html`
    <div class="notification-counts">
      <p><span>Total: <b>${list.counts.total}</b></span> <span>Unread: <b>${list.counts.unread}</b></span></p>
      ${selectable.length ? selection : nothing}
    </div>`
}

function entry(notification: StoredNotification, { selectedIds, select, open }: Props) {
  const { id, isSystem, isRead, title, message, sender, priority, sentTime } = notification
  const isSelected = selectedIds.has(id)
  // The handler inverts the tick as it was drawn, so the entry must be redrawn whenever its
  // selection changes. The label holds no text; the subject's id gives the box its name.
  const checkBox = html`
    <label>
      <input type="checkbox" aria-labelledby="notification-${id}" .checked=${isSelected} @change=${() => select([notification], !isSelected)} />
    </label>`
  // The box stands outside the button, so ticking doesn't open the notification.
  return html`
    <li ?data-unread=${!isRead}>
      <button @click=${() => open(notification)}>
        ${originSign(isSystem)}
        <span class="subject" id="notification-${id}">${plainMarkup(ASCIIToString(isAboutAssignedWork(notification) ? message : title))}</span>
        <span class="facts"><span>${sender}</span><span>${sentTime}</span>${prioritySign(priority)}</span>
        ${isRead ? nothing : html`<span class="visually-hidden">Unread</span>`}
      </button>
      ${isSystem ? nothing : checkBox}
    </li>`
}

/**
 * After a failure the sight trigger gives way to a button, so a broken connection isn't asked
 * again by mere redrawing.
 */
const listEnd = ({ list, loadMore, retry }: Props) =>
  list.state === 'failed'
    ? html`<p class="notification-end">More could not be loaded. <button @click=${() => retry()}>Try again</button></p>`
    : html`<p class="notification-end" ${whenInSight(loadMore)}>Loading...</p>`

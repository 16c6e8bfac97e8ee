// The count bubbles and pop-up lists of the older header's three buttons. The caller supplies counts and rows.
import { html, nothing } from 'lit-html'
import {
  TASKTODO_ACTIVITY_TYPE,
  TASKTODO_ASSIGNMENT_TYPE,
  TASKTODO_LESSON_TYPE,
  TASKTODO_TEST_TYPE,
} from '../../../base/codes/contentKinds'
import { sql } from '../../../base/sql/sql'
import { TOOLTIP_VIEWALL_TEXT } from '../../../base/text/messages'
import { appendZeroIfSingleDigit } from '../../../base/text/text'
import { updateRecordToTable } from '../../../database/access'
import { type IconName, icon } from '../../../ui/pictures/icons'
import {
  ALERT_COURSE_NOT_STARTED,
  ALERT_PROVIDE_FEEDBACK,
  ALERT_TEST_NOT_TAKEN,
  APPHDR_HEADER_ALERT,
  APPHDR_HEADER_NOTIF,
  APPHDR_HEADER_TASKS,
  TASKTODO_TREAD_TYPE,
} from '../../base/codes/headerCodes'
import type { HeaderRefresh } from './headerRefresh'

interface HeaderRow {
  /**
   * Selects the row to mark as read, and makes the element ids of the list item and its button
   * unique within one list.
   */
  id: number
  /** An alert's `AType`, otherwise the `assettypename`. */
  kind: string | number
  heading: string
}

/**
 * Looked up by an alert's kind; a kind that is not here gets no picture.
 */
const alertIcons: Partial<Record<string, IconName>> = {
  [ALERT_COURSE_NOT_STARTED]: 'clock',
  [ALERT_TEST_NOT_TAKEN]: 'flag',
  [ALERT_PROVIDE_FEEDBACK]: 'speech',
}
const taskIcons: Partial<Record<string, IconName>> = {
  [TASKTODO_LESSON_TYPE]: 'book',
  [TASKTODO_ASSIGNMENT_TYPE]: 'document',
  [TASKTODO_ACTIVITY_TYPE]: 'search',
}
const TEST_ICON = 'checklist'

/**
 * Everything in which the three buttons differ, by header code. headerBubble reads one entry and
 * needs no cases of its own, so another button would take an entry here.
 */
const headers = {
  [APPHDR_HEADER_NOTIF]: {
    label: 'Notifications',
    page: 'notification',
    buttonClass: 'tooltip_notification',
    listClass: 'NotificationPopupListULID',
    itemClass: 'notif_popup',
    linkPrefix: 'Notif',
    viewAllId: 'notifViewAllBtn',
    // The comparison is strict, so the kind must have the same type as the constant, not just the
    // same digits.
    iconOf: ({ kind }: HeaderRow) => (kind === TASKTODO_TEST_TYPE ? TEST_ICON : undefined),
    markRead: (id: number) => updateRecordToTable('Notification', sql`NRead = 1`, sql`Id = ${id}`),
  },
  [APPHDR_HEADER_ALERT]: {
    label: 'Alerts',
    page: 'alert',
    buttonClass: 'tooltip_alerts',
    listClass: 'AlertPopupListULID',
    itemClass: 'alert_popup',
    linkPrefix: 'Alert',
    viewAllId: 'alertViewAllBtn',
    iconOf: ({ kind }: HeaderRow) => alertIcons[kind],
    markRead: (id: number) => updateRecordToTable('Alerts', sql`NARead = 1`, sql`Id = ${id}`),
  },
  [APPHDR_HEADER_TASKS]: {
    label: 'Tasks',
    page: 'tasktodo',
    buttonClass: 'tooltip_tasks',
    listClass: 'TaskToDoPopupListULID',
    itemClass: 'tasktodo_popup',
    linkPrefix: 'TaskToDo',
    viewAllId: 'notifViewAllBtn',
    // Tests have no entry in taskIcons and get their picture from this fallback, as does any
    // unknown kind.
    iconOf: ({ kind }: HeaderRow) => taskIcons[kind] ?? TEST_ICON,
    markRead: (id: number) => updateRecordToTable('CommonNotifications', sql`TRead = ${TASKTODO_TREAD_TYPE}`, sql`Id = ${id}`),
  },
}

/**
 * What the buttons need from the page: the refresh that runs the count steps, and a way to open
 * another page.
 */
interface HeaderPage {
  refresh: HeaderRefresh
  openPage(name: string): unknown
}

/** With a count the button opens its pop-up list, otherwise its page. */
export function headerBubble(number: keyof typeof headers, count: number, rows: readonly HeaderRow[], { refresh, openPage }: HeaderPage) {
  // The count and the rows are independent. A count of 3 with no rows still gives a pop-up, but
  // its list is empty and lacks the button to view all.
  const { label, page, buttonClass, listClass, itemClass, linkPrefix, viewAllId, iconOf, markRead } = headers[number]
  const open = () => openPage(page)
  // Zero and negative counts both end here, without a bubble.
  if (count <= 0) return html`<button class=${buttonClass} @click=${open}>${label}</button>`

  function item(row: HeaderRow) {
    const picture = iconOf(row)
    // The mark is stored first, or it would be lost with the page.
    async function read() {
      // If this write fails, the count step does not run and the page does not open.
      await markRead(row.id)
      // Runs the count step of this button while the page is still shown. For the notifications it
      // runs those of alerts and tasks as well.
      refresh.displaySpecifiedHeaders(number)
      open()
    }
    // The heading opens the page and leaves the row unread; only the second button marks it.
    return html`<li id="listItem${row.id}" class=${itemClass}>
      <button @click=${open}>${picture ? icon(picture) : nothing}${row.heading}</button>
      <button id="${linkPrefix}ItemLnk${row.id}" class="${linkPrefix}ReadMoreLink" @click=${read}>Read</button>
    </li>`
  }
  const viewAll = html`<li id="readmore_li" class=${itemClass}><button id=${viewAllId} @click=${open}>${TOOLTIP_VIEWALL_TEXT}</button></li>`
  // The browser opens and closes the list by itself through the details element, so no state is
  // kept here. A count of 5 goes through appendZeroIfSingleDigit and shows as 05.
  return html`<details class=${buttonClass}>
    <summary>${label} <span id="bubble">${appendZeroIfSingleDigit(count)}</span></summary>
    <ul id="header_icon_dropdown" class=${listClass}>${rows.map(item)}${rows.length ? viewAll : nothing}</ul>
  </details>`
}

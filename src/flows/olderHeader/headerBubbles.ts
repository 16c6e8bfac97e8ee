// The count bubbles and pop-up lists of the older header's three buttons. The caller supplies counts and rows.
import { html, nothing } from 'lit-html'
import { TASKTODO_ACTIVITY_TYPE, TASKTODO_ASSIGNMENT_TYPE, TASKTODO_LESSON_TYPE, TASKTODO_TEST_TYPE } from '../../base/codes/contentKinds'
import {
  ALERT_COURSE_NOT_STARTED,
  ALERT_PROVIDE_FEEDBACK,
  ALERT_TEST_NOT_TAKEN,
  APPHDR_HEADER_ALERT,
  APPHDR_HEADER_NOTIF,
  APPHDR_HEADER_TASKS,
} from '../../base/codes/headerCodes'
import { sql } from '../../base/sql/sql'
import { TOOLTIP_VIEWALL_TEXT } from '../../base/text/messages'
import { appendZeroIfSingleDigit } from '../../base/text/text'
import { updateRecordToTable } from '../../database/access'

interface HeaderRow {
  /**
   * The table's own Id column, by which markRead finds the row.
   */
  id: number
  /** An alert's `AType`, otherwise the `assettypename`. */
  kind: string | number
  /**
   * lit-html inserts it as text, so a heading with markup shows its tags as characters.
   */
  heading: string
}

/**
 * An alert kind without an entry gives undefined, which lit-html renders as nothing. Numbers and
 * strings find the same entry, because object keys are strings.
 */
const alertIcons: Record<string, string> = {
  [ALERT_COURSE_NOT_STARTED]: '⏳',
  [ALERT_TEST_NOT_TAKEN]: '❗',
  [ALERT_PROVIDE_FEEDBACK]: '💬',
}
/**
 * Tests are not listed here: the lookup for tasks falls back to TEST_ICON, which any other
 * unlisted kind gets as well.
 */
const taskIcons: Record<string, string> = { [TASKTODO_LESSON_TYPE]: '📖', [TASKTODO_ASSIGNMENT_TYPE]: '📎', [TASKTODO_ACTIVITY_TYPE]: '🧪' }
const TEST_ICON = '📝'

/**
 * All that differs between the three buttons. headerBubble picks an entry by its number, so a
 * further button needs only an entry here. Each markRead writes to a table and column of its own.
 */
const headers = {
  [APPHDR_HEADER_NOTIF]: {
    label: 'Notifications',
    page: 'notification',
    buttonClass: 'tooltip_notification',
    // Strict comparison: a kind of another type than the constant, such as 3 against '3', gets no
    // icon.
    icon: ({ kind }: HeaderRow) => (kind === TASKTODO_TEST_TYPE ? TEST_ICON : undefined),
    markRead: (id: number) => updateRecordToTable('Notification', sql`NRead = 1`, sql`Id = ${id}`),
  },
  [APPHDR_HEADER_ALERT]: {
    label: 'Alerts',
    page: 'alert',
    buttonClass: 'tooltip_alerts',
    icon: ({ kind }: HeaderRow) => alertIcons[kind],
    markRead: (id: number) => updateRecordToTable('Alerts', sql`NARead = 1`, sql`Id = ${id}`),
  },
  [APPHDR_HEADER_TASKS]: {
    label: 'Tasks',
    page: 'tasktodo',
    buttonClass: 'tooltip_tasks',
    icon: ({ kind }: HeaderRow) => taskIcons[kind] ?? TEST_ICON,
    markRead: (id: number) => updateRecordToTable('CommonNotifications', sql`TRead = 1`, sql`Id = ${id}`),
  },
}

/** With a count the button opens its pop-up list, otherwise its page. */
export function headerBubble(number: keyof typeof headers, count: number, rows: readonly HeaderRow[], openPage: (name: string) => void) {
  const { label, page, buttonClass, icon, markRead } = headers[number]
  const open = () => openPage(page)
  // The count decides, not the rows: with a count but no rows, the bubble appears above an empty
  // list.
  if (count <= 0) return html`<button class=${buttonClass} @click=${open}>${label}</button>`

  // The mark is stored first, or it would be lost with the page.
  const item = (row: HeaderRow) => html`<li>
    <button @click=${open}><span aria-hidden="true">${icon(row)}</span>${row.heading}</button>
    <button @click=${() => markRead(row.id).then(open)}>Read</button>
  </li>`
  const viewAll = html`<li><button @click=${open}>${TOOLTIP_VIEWALL_TEXT}</button></li>`
  // The browser opens and closes a details element by itself, so the pop-up needs no state or
  // handler. A count of 1 is shown as 01.
  return html`<details class=${buttonClass}>
    <summary>${label} <span class="bubble">${appendZeroIfSingleDigit(count)}</span></summary>
    <ul>${rows.map(item)}${rows.length ? viewAll : nothing}</ul>
  </details>`
}

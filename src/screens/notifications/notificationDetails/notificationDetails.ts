/*
 * Shows one stored notification in full and reports it to the school as read. The view works with
 * or without a notification: until one is passed it holds just the title and the back button. Once
 * the page is ready, the row is looked up by the `notificationId` in the store, the view is drawn
 * again with it, and the read request goes out last.
 */
import { html, nothing } from 'lit-html'
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { sendNotificationReadWsRequest } from '../../../flows/notifications/notificationRequests'
import { type StoredNotification, selectNotifications } from '../../../flows/notifications/storedNotifications'
import { draw, page } from '../../../frame/lifecycle/page'
import { returnTo } from '../../../frame/navigation/navigation'
import { subPage } from '../../../ui/layout/subPage'
import { withFormulas } from '../../../ui/markup/formulas'
import { plainMarkup } from '../../../ui/markup/markup'
import { originSign, prioritySign } from '../../../ui/notifications/notificationSigns'
import './notificationDetails.css'

const NOTIFICATION_TYPE_WELCOME = 12

page('notificationDetails', {
  header: {},
  view,
  async ready() {
    // Set before the first await, so it holds even when the notification is not found.
    store.set('redirectTo', 'notificationDetails')
    const [notification] = await selectNotifications([store.get('notificationId')])
    // An unknown id gives an empty list, so `notification` is undefined: nothing more is drawn and
    // no read request is sent.
    if (!notification) return
    draw(view(notification))
    // Awaited after the drawing, so the text can be read while the request is still running.
    await sendNotificationReadWsRequest(notification)
  },
})

function view(notification?: StoredNotification) {
  return subPage({ title: 'Notification Details', back: () => returnTo('notification'), content: notification && details(notification) })
}

/**
 * A system message carries neither the origin sign nor the "Subject : " label. The message is
 * decoded before formulas are looked for in it, whereas the title goes to `plainMarkup` as stored.
 */
function details({ type, isSystem, sender, priority, sentTime, title, message }: StoredNotification) {
  const text = withFormulas(ASCIIToString(message))
  return html`
    <article class="card notification-details">
      <header>
        ${isSystem ? nothing : originSign(isSystem)}
        <p><b>${sender}</b><span>${sentTime}</span></p>
        ${prioritySign(priority)}
      </header>
      <h2>${isSystem ? nothing : html`<span class="label">Subject : </span>`}${plainMarkup(title)}</h2>
      ${type === NOTIFICATION_TYPE_WELCOME ? welcomeLetter(store.get('UserFullName'), text) : text}
    </article>`
}

/**
 * `message` arrives as rendered content, not as a string, so it is placed between the paragraphs
 * as it is. The name comes from the store, not from the notification.
 */
const welcomeLetter = (teacherName: string, message: unknown) => html`
  <p>Dear ${teacherName},</p>
  ${message}
  <p>Through your login id you will be able to plan your sessions, access learning resources, create and assign assessments, share notifications and generate reports.</p>
  <p>We wish you have a pleasant experience using the Brisel Velmonta - Learning Management System.</p>`

/*
 * Marks one notification as read in the school's inbox and replies with empty content.
 */
import { handler } from '../../handler'
import { findNotification, inbox, namingValues } from '../../notifications/inbox'
import { attributes, child } from '../../soap/readers'
import { inline, status } from '../../soap/replies'
import { exactly } from '../../soap/values'
import { xml } from '../../soap/xml'

const reads = child('Notification', attributes({ ...namingValues, isRead: exactly('1') }))

export default handler({ reads, isZipRequired: 0 }, (asked, school) => {
  const notification = findNotification(school, asked)
  if (!notification) return status('E001', 'No such notification')
  // A copy replaces the stored notification under the same id, so its other fields stay and
  // repeating the request changes nothing.
  inbox(school).set(notification.id, { ...notification, isRead: true })
  return inline(xml``)
})

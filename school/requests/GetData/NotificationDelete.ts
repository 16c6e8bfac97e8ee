/*
 * Removes one notification from the school's inbox and replies with empty content.
 */
import { handler } from '../../handler'
import { findNotification, inbox, namingValues } from '../../notifications/inbox'
import { attributes, child } from '../../soap/readers'
import { inline, status } from '../../soap/replies'
import { xml } from '../../soap/xml'

const reads = child('Notification', attributes(namingValues))

/** Only what a person sent can be deleted. */
export default handler({ reads, isZipRequired: 0 }, (asked, school) => {
  const notification = findNotification(school, asked)
  // The optional chaining lets one test cover both a notification that was not found and one
  // without a sender.
  if (!notification?.sender) return status('E001', 'The notification cannot be deleted')
  inbox(school).delete(notification.id)
  return inline(xml``)
})

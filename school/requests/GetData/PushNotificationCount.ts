/*
 * Reports a user's total and unread notification counts for a badge.
 */
import { handler } from '../../handler'
import { badgeCountsOf } from '../../notifications/inbox'
import { attributes, child } from '../../soap/readers'
import { inline } from '../../soap/replies'
import { id } from '../../soap/values'
import { xml } from '../../soap/xml'

const reads = child('Notification', attributes({ userId: id }))

export default handler({ reads, isZipRequired: 0 }, ({ userId }, school) => {
  const counts = badgeCountsOf(school, userId)
  // Having no counts is different from counts of zero: the reply is then empty, without even the
  // outer PushNotificationsCount element.
  if (!counts) return inline(xml``)
  const count = xml`<Count notificationTotalCount="${counts.total}" notificationUnReadCount="${counts.unread}"/>`
  return inline(xml`<PushNotificationsCount>${count}</PushNotificationsCount>`)
})

import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { inline } from '../../soap/replies'
import { id } from '../../soap/values'
import { xml } from '../../soap/xml'
import { teacherOf } from '../../world/find'

const reads = child('Notification', attributes({ userId: id }))

export default handler({ reads, isZipRequired: 0 }, ({ userId }, { world }) => {
  const { notifications } = teacherOf(world, userId)
  if (!notifications) return inline(xml``)
  const count = xml`<Count notificationTotalCount="${notifications.total}" notificationUnReadCount="${notifications.unread}"/>`
  return inline(xml`<PushNotificationsCount>${count}</PushNotificationsCount>`)
})

import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { attributeOf, elementsOf, xml } from '../../base/wire/xml'
import { insertRecordsToTable, updateRecordToTable } from '../../database/access'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp } from '../../webservice/zip'
import { refreshHeader } from './header'

/** Fetches and stores the teacher's notification counts. They stay unchanged if the request fails. */
export async function sendNotificationCountRequest(): Promise<void> {
  const reply = await sendGeneralWebServiceRequest(
    xml`<PushNotificationCount><Notification userId="${store.get('UserID')}"></Notification></PushNotificationCount>`,
    { isZipRequired: 0 },
  )
  await readNotificationCountXml(await hndlWSResp(reply))
  void updateNotificationCountToUI()
}

async function readNotificationCountXml(data: Element): Promise<void> {
  const [count] = elementsOf(data, 'PushNotificationsCount').flatMap(counts => elementsOf(counts, 'Count'))
  if (!count) return
  await insertRecordsToTable(
    'NotificationCount',
    ['UserId', 'NotificationTotalCount', 'NotificationUnReadCount'],
    [[store.get('UserID'), Number(attributeOf(count, 'notificationTotalCount')), Number(attributeOf(count, 'notificationUnReadCount'))]],
  )
}

/** Stores the counts after the teacher has read or deleted notifications, and updates the badges. */
export async function updateNotificationCountToDBandUI(total = 0, unread = 0): Promise<void> {
  await updateRecordToTable(
    'NotificationCount',
    sql`NotificationTotalCount = ${total}, NotificationUnReadCount = ${unread}`,
    sql`UserId = ${store.get('UserID')}`,
  )
  void updateNotificationCountToUI()
}

/** Shows the stored count on the bell and in the menu. */
export const updateNotificationCountToUI = refreshHeader

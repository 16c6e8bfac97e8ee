import { singleScheduleRequest } from '../../base/marks/reportRequests'
import { store } from '../../base/store/store'
import { NETWORK_LOST } from '../../base/text/messages'
import { type Xml, xml } from '../../base/wire/xml'
import { ExecArrOfQrys } from '../../database/access'
import { sendNotificationCountRequest } from '../../frame/header/notificationCount'
import { requireNetwork } from '../../frame/navigation/requireNetwork'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp, isRequestFailure, RefusedReply, zippedReplyOptions } from '../../webservice/zip'
import { forgetAcceptedMarks } from '../reports/reportStatements'
import { storeReportReply } from '../reports/storeReportReply'
import { insertNotificationData, removeNotification, type StoredNotification, storeAsRead } from './storedNotifications'

/** First and last day, as "2027-03-05". */
export interface DateRange {
  start: string
  end: string
}

/** Resolves with undefined after a refusal, or a failure that the teacher has been shown. */
const unlessFailed = <Result>(work: () => Promise<Result>): Promise<Result | undefined> =>
  work().catch(error => {
    if (isRequestFailure(error)) return undefined
    throw error
  })

/** Whether the school answered, be it with a refusal. If not, the teacher has been shown why. */
const isAnswered = (work: () => Promise<unknown>): Promise<boolean> =>
  work().then(
    () => true,
    error => {
      if (isRequestFailure(error)) return error instanceof RefusedReply
      throw error
    },
  )

const request = async (operation: Xml) => hndlWSResp(await sendGeneralWebServiceRequest(operation, { isZipRequired: 0 }))

/** Fetches and stores one page of a range. Returns the ids on it, or undefined after a failure. */
export const sendNotificationWsRequest = ({ start, end }: DateRange, pageNumber: number, pageSize: number) =>
  unlessFailed(async () => {
    const wanted = xml`startDate="${start} 00:00:00" endDate="${end} 00:00:00" pageNumber="${pageNumber}" itemInPage="${pageSize}"`
    const notification = xml`<Notification notificationId="0" userId="${store.get('UserID')}" ${wanted} role="Teacher"/>`
    return insertNotificationData(await request(xml`<PushNotifications>${notification}</PushNotifications>`))
  })

/** Asks the school for the badge's counts. After a failure the stored ones stay. */
export const refreshBadge = () => unlessFailed(sendNotificationCountRequest)

const naming = ({ id }: StoredNotification) => xml`userId="${store.get('UserID')}" notificationId="${id}"`
const typeAndRole = ({ isAutoSubmit }: StoredNotification) => xml`notificationTypes="${isAutoSubmit}" role="Teacher"`

/** Marks an unread notification as read, at the school and then here. After a failure it stays unread. Returns whether the line answers. */
export async function sendNotificationReadWsRequest(notification: StoredNotification): Promise<boolean> {
  if (notification.isRead) return true
  const operation = xml`<NotificationRead><Notification ${naming(notification)} isRead="1" ${typeAndRole(notification)}/></NotificationRead>`
  const reply = await sendGeneralWebServiceRequest(operation, { isZipRequired: 0 })
  await unlessFailed(async () => {
    await hndlWSResp(reply)
    await storeAsRead(notification)
  })
  return !reply.isUnreached
}

/** Deletes a notification at the school and then here. Returns true, or undefined after a failure. */
export const iterateDeleteNotification = (notification: StoredNotification) =>
  unlessFailed(async () => {
    await requireNetwork(NETWORK_LOST)
    await request(xml`<NotificationDelete><Notification ${naming(notification)} ${typeAndRole(notification)}/></NotificationDelete>`)
    await removeNotification(notification)
    return true
  })

/**
 * Fetches and stores the schedule of the tapped notification, if this class section has it. Other schedules and marks that wait
 * stay as they are. Returns whether the school answered.
 */
export const sendNotificationAssignWsRequest = (classSectionId: string) =>
  isAnswered(async () => {
    const course = { userId: store.get('UserID'), classSectionId, subjectId: store.get('subjectId') }
    const type = store.get('assetTypeName')
    await ExecArrOfQrys(forgetAcceptedMarks())
    const reply = await sendGeneralWebServiceRequest(singleScheduleRequest(course, type, store.get('scheduleDetailId')), {
      isZipRequired: 1,
    })
    const content = await hndlWSResp(reply, zippedReplyOptions)
    await storeReportReply(content, course, { extent: 'one', kind: type === 'Test' ? 'test' : 'resource' }, { sparesAccepted: true })
  })

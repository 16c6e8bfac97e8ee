/*
 * Turns the notifications, alerts and tasks of a reply into table rows, stores them and lets the
 * header run its count steps. Each kind has a function that maps one element to one row, with
 * dates converted to the stored format. The date conversion at the end stands apart from this
 * path.
 */
import { rowsInsertion } from '../../../base/sql/insertion'
import { store } from '../../../base/store/store'
import { appendZeroIfSingleDigit } from '../../../base/text/text'
import { DATE_TIME_FRMT_SQLITE } from '../../../base/time/dateFormats'
import { formatDeviceDate, formatWebServiceDate } from '../../../base/time/dates'
import { elementsOf, textOf } from '../../../base/wire/xml'
import { ExecArrOfQrys } from '../../../database/access'
import {
  APPHDR_HEADER_ALERT,
  APPHDR_HEADER_NOTIF,
  APPHDR_HEADER_TASKS,
  NOTIFICATION_NOTREAD_TYPE,
  TASKTODO_NOTADDTOCALENDAR_TYPE,
  TASKTODO_NOTREAD_TYPE,
} from '../../base/codes/headerCodes'
import type { HeaderRefresh } from './headerRefresh'

/** Stores each section in a transaction of its own, so that a failing one does not stop the others, and then runs its count step. */
export async function readAppHeaderXmlFileData(content: Element, refresh: HeaderRefresh): Promise<void> {
  // Collects the items from every list of that name. An item without any text is dropped, since it
  // would become a row of empty values.
  const items = (list: string, item: string) =>
    elementsOf(content, list)
      .flatMap(parent => elementsOf(parent, item))
      .filter(({ textContent }) => textContent)
  const sections = [
    { header: APPHDR_HEADER_NOTIF, inserts: rowsInsertion('Notification', items('NotificationList', 'Notification').map(notificationRow)) },
    { header: APPHDR_HEADER_ALERT, inserts: rowsInsertion('Alerts', items('AlertList', 'Alert').map(alertRow)) },
    { header: APPHDR_HEADER_TASKS, inserts: rowsInsertion('TaskToDo', items('TaskToDoList', 'Task').map(taskRow)) },
  ]
  // The sections run side by side, and the count steps follow in the order in which the writes
  // finish. A failed write skips its own count step and rejects the whole call, while the other
  // sections carry on.
  await Promise.all(sections.map(({ header, inserts }) => ExecArrOfQrys(inserts).then(() => refresh.runCountStep(header))))
}

const storedDate = (item: Element, name: string) => formatWebServiceDate(textOf(item, name).trim(), DATE_TIME_FRMT_SQLITE)

/**
 * The time is that of storing, by the device clock, and each row starts as unread.
 */
const notificationRow = (item: Element) => ({
  UserId: store.get('UserID'),
  AssetId: textOf(item, 'AssetID'),
  NType: Number(textOf(item, 'NotificationTypeID')),
  Nheading: textOf(item, 'Nheading'),
  Ndetails: textOf(item, 'NDetails'),
  NRead: NOTIFICATION_NOTREAD_TYPE,
  NDateTime: formatDeviceDate(Date.now(), DATE_TIME_FRMT_SQLITE),
})

/**
 * Only the exact text "True" marks an alert as read, so "true" or an empty value gives 0. Number
 * turns an empty type id into 0 as well.
 */
const alertRow = (item: Element) => ({
  UserId: Number(store.get('UserID')),
  AType: Number(textOf(item, 'AlertTypeID')),
  Aheading: textOf(item, 'Aheading'),
  AlertDetails: textOf(item, 'ADetails'),
  AStartDate: storedDate(item, 'AStartDate'),
  AEndDate: storedDate(item, 'AEndDate'),
  NARead: textOf(item, 'ARead') === 'True' ? 1 : 0,
  ARetrieveDate: formatDeviceDate(Date.now(), 'yyyy/M/d H:m:s'),
})

/**
 * The read and calendar codes are stored as text. The retrieve date comes from the reply here,
 * whereas alerts take it from the device clock.
 */
const taskRow = (item: Element) => ({
  UserId: store.get('UserID'),
  TaskHeading: textOf(item, 'TaskHeading'),
  TStartDate: storedDate(item, 'TStartDate'),
  TEndDate: storedDate(item, 'TEndDate'),
  TaskDescription: textOf(item, 'TaskDescription'),
  TaskType: textOf(item, 'TaskTypeID'),
  TRead: String(TASKTODO_NOTREAD_TYPE),
  TTDRetrieveDate: storedDate(item, 'TTDRetrieveDate'),
  SyncToCalendar: String(TASKTODO_NOTADDTOCALENDAR_TYPE),
})

/** Turns "3/5/2013 9:7:2 PM" into "2013-03-05 09:07:02 PM". */
export function convertAppHeaderDateTimeFormat(text: string): string {
  // Expects three parts with single spaces between them: date, time and AM or PM.
  const [date = '', time = '', marker] = text.trim().split(' ')
  // The month comes first in the input, so "3/5/2013" gives 03, 05 and 2013, put together below
  // with the year in front.
  const [month, day, year] = date.split('/').map(appendZeroIfSingleDigit)
  // Each part of the time is padded, 9:7:2 to 09:07:02. The hour stays on the twelve-hour clock,
  // so the marker must be kept.
  return `${year}-${month}-${day} ${time.split(':').map(appendZeroIfSingleDigit).join(':')} ${marker}`
}

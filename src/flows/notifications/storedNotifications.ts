// The signed-in teacher's rows of `Notification`.
import type { ColumnName, Row } from '../../base/schema/schema'
import { rowsInsertion } from '../../base/sql/insertion'
import { name, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ASCIIToString, StringToASCII } from '../../base/text/text'
import { DATE_TIME_FRMT_DISPLAY_WITHOUT_SECONDS_WITH_MM } from '../../base/time/dateFormats'
import { formatWebServiceDate } from '../../base/time/dates'
import { attributeOf, elementsOf } from '../../base/wire/xml'
import { deleteRecordsFromTable, ExecArrOfQrys, selectRecords } from '../../database/access'
import { updateNotificationCountToDBandUI } from '../../frame/header/notificationCount'

/**
 * A snapshot that notificationFrom builds from a row. storeAsRead and removeNotification change
 * the tables but not this object, so a holder must select again to see the new status and counts.
 */
export interface StoredNotification {
  id: string
  type: number
  /** "1" when the system made it; requests repeat this value. */
  isAutoSubmit: string
  isSystem: boolean
  isRead: boolean
  isQuiz: boolean
  /** Title and message are markup from outside, un-escaped once. */
  title: string
  message: string
  sender: string
  priority: string
  /**
   * Already formatted for display, so it does not serve for sorting or date arithmetic.
   */
  sentTime: string
  work: Record<'assetTypeName' | 'planClassId' | 'subjectId' | 'scheduleId' | 'scheduleDetailId', string>
  /** The counts of the whole date range that it was fetched with. */
  range: { total: number; unread: number }
}

/**
 * A function, so that the UserID is read from the store whenever a query is built and the
 * condition follows the teacher who is signed in at that moment.
 */
const ofTeacher = () => sql`UserId = ${store.get('UserID')}`
const withId = (id: string) => sql`${ofTeacher()} and NotificationId = ${id}`

/** Returns the notifications with these ids, or all, in the order in which they were first stored. */
export async function selectNotifications(ids?: readonly string[]): Promise<StoredNotification[]> {
  // An empty array still counts as given and takes the first branch, so it does not mean "all".
  // The second branch leaves out rows of this table that have no NotificationId.
  const wanted = ids ? sql`NotificationId in (${ids})` : sql`NotificationId is not null`
  const rows = await selectRecords<Row<'Notification'>>(sql`select * from Notification where ${ofTeacher()} and ${wanted} order by Id`)
  return rows.map(notificationFrom)
}

/**
 * Turns nulls into plain values: texts become '', while a null type or count becomes 0 through
 * Number. ASCIIToString undoes the StringToASCII with which replacedColumns stored the title and
 * message.
 */
const notificationFrom = (row: Row<'Notification'>): StoredNotification => ({
  id: row.NotificationId ?? '',
  type: Number(row.Type),
  isAutoSubmit: row.isAutoSubmit ?? '',
  isSystem: row.isAutoSubmit === '1',
  isRead: row.ReadStatus === 'True',
  // The column is declared as an integer, but holds the platform's text.
  isQuiz: String(row.isLBQ) === 'True',
  title: ASCIIToString(row.Title),
  message: ASCIIToString(row.Message),
  sender: `${row.sendersFirstName ?? ''} ${row.sendersLastName ?? ''}`,
  priority: row.Priority ?? '',
  sentTime: formatWebServiceDate(row.SentTime, DATE_TIME_FRMT_DISPLAY_WITHOUT_SECONDS_WITH_MM),
  work: {
    assetTypeName: row.assetTypeName ?? '',
    planClassId: String(row.planClassId ?? ''),
    subjectId: String(row.subjectId ?? ''),
    scheduleId: String(row.scheduleId ?? ''),
    scheduleDetailId: String(row.scheduleDetailId ?? ''),
  },
  range: { total: Number(row.totalCount), unread: Number(row.readCount) },
})

/**
 * The teacher is the only condition, so rows without a NotificationId, which selectNotifications
 * leaves out, are deleted too.
 */
export const clearNotifications = () => deleteRecordsFromTable('Notification', ofTeacher())

/** Stores one page in one transaction, and returns its ids. A notification that comes again keeps its row, and so its place. */
export async function insertNotificationData(content: Element): Promise<string[]> {
  const [page] = elementsOf(content, 'PushNotifications')
  // A reply without a page counts as an empty one. The caller can tell this [] from the undefined
  // that stands for a failed request.
  if (!page) return []
  // Keyed by id, so that an id that is repeated within the page is stored once: 7, 3, 7 gives the
  // ids 7 and 3, with the content of the last 7 in the place of the first.
  const elements = new Map(elementsOf(page, 'Notification').map(element => [attributeOf(element, 'notificationId'), element]))
  const ids = [...elements.keys()]
  // Has to be read before the writes, since it decides which elements are inserted and which only
  // update their row.
  const existingNotifications = new Set((await selectNotifications(ids)).map(({ id }) => id))
  const added = [...elements].filter(([id]) => !existingNotifications.has(id))
  const repeated = [...elements].filter(([id]) => existingNotifications.has(id))
  // New rows go in with both sets of columns, in the page's order. Known rows get only the
  // replaced columns, so their Id, by which selectNotifications sorts, stays the same.
  await ExecArrOfQrys([
    ...rowsInsertion(
      'Notification',
      added.map(([, element]) => ({ ...keptColumns(element), ...replacedColumns(element, page) })),
    ),
    ...repeated.map(([id, element]) => sql`update Notification set ${assignments(replacedColumns(element, page))} where ${withId(id)}`),
  ])
  return ids
}

type Columns = Partial<Record<ColumnName<'Notification'>, string>>

/**
 * Builds one "column = value" piece for each entry. The cast is needed because Object.entries
 * types its keys as plain strings.
 */
const assignments = (columns: Columns) => Object.entries(columns).map(([column, value]) => sql`${name(column as keyof Columns)} = ${value}`)

// The misspelt names here and below are the platform's.
function keptColumns(element: Element): Columns {
  // Written on insertion only. A notification stored with type 2 that comes again with type 9
  // therefore keeps type 2.
  const value = (attribute: string) => attributeOf(element, attribute)
  return {
    UserId: store.get('UserID'),
    NotificationId: value('notificationId'),
    Type: value('notificaitonType'),
    isAutoSubmit: value('isAutoSubmit'),
    AssetId: value('notificaitonAssetId'),
    sendersFirstName: value('notificationInitiatorFirstName'),
    sendersLastName: value('notificationInitiatorLastName'),
    subjectId: value('subjectId') || '0',
    themeId: value('themeId') || '0',
    chapterId: value('chapterId') || '0',
    conceptId: value('conceptId') || '0',
    planClassId: value('planClassId'),
    scheduleId: value('scheduleId'),
    scheduleDetailId: value('scheduleDetailId'),
    assetTypeId: value('assetTypeId'),
    assetTypeName: value('assetTypeName'),
    isLBQ: value('isLBQ'),
  }
}

/**
 * Used for the insertion and for the update, so the school's latest read status, texts and times
 * win over the stored ones. The page's counts are copied to each of its rows: totalCount="2"
 * readCount="1" puts 2 and 1 on both rows of a page of two.
 */
function replacedColumns(element: Element, page: Element): Columns {
  const value = (attribute: string) => attributeOf(element, attribute)
  return {
    StartTime: value('notificationStartDate'),
    EndTime: value('notificationEndDate'),
    CreatedTime: value('notificationCreatedDate'),
    SentTime: value('notificationSentDate'),
    ReadStatus: value('notificationReadStatus'),
    Priority: value('notificaitonPriority'),
    Message: StringToASCII(value('notificationMessage')),
    Title: StringToASCII(value('notificationTitle')),
    Catergory: value('notificationCategory'),
    ScheduleUserId: value('scheduleUserId') || '0',
    InitiatorName: value('notificationInitiatorName'),
    totalCount: attributeOf(page, 'totalCount'),
    // Despite its name, the number of unread notifications.
    readCount: attributeOf(page, 'readCount'),
  }
}

/**
 * Expects a notification that was unread, since the counts drop by one without a check of the row.
 * sendNotificationReadWsRequest returns early for one that is read, and calls this only after the
 * school has accepted the change.
 */
export async function storeAsRead({ id }: StoredNotification): Promise<void> {
  // Each row carries a copy of its range's counts, so the second statement covers all rows of the
  // teacher and not just this one. max keeps a count of 0 from becoming -1.
  await ExecArrOfQrys([
    sql`update Notification set ReadStatus = 'True' where ${withId(id)}`,
    sql`update Notification set readCount = max(readCount - 1, 0) where ${ofTeacher()}`,
  ])
  await lowerBadge({ total: 0, unread: 1 })
}

export async function removeNotification({ id, isRead }: StoredNotification): Promise<void> {
  // Only an unread notification lowers the unread count. From 10 in total and 4 unread, deleting
  // an unread one leaves 9 and 3, deleting a read one 9 and 4.
  const unread = isRead ? 0 : 1
  await ExecArrOfQrys([
    sql`delete from Notification where ${withId(id)}`,
    sql`update Notification set totalCount = totalCount - 1, readCount = max(readCount - ${unread}, 0) where ${ofTeacher()}`,
  ])
  await lowerBadge({ total: 1, unread })
}

/**
 * The badge's counts are kept in NotificationCount, apart from those on the notification rows, so
 * both callers lower them in this separate step after their own writes.
 */
async function lowerBadge(by: { total: number; unread: number }): Promise<void> {
  // With two arguments, max works on a single row and stops at 0. The select only computes the new
  // counts; updateNotificationCountToDBandUI takes them from there.
  const [counts] = await selectRecords<typeof by>(sql`
    select max(NotificationTotalCount - ${by.total}, 0) as total, max(NotificationUnReadCount - ${by.unread}, 0) as unread
    from NotificationCount where ${ofTeacher()}`)
  // Without a stored count for this teacher there is nothing to lower, and the badge is left
  // alone.
  if (counts) await updateNotificationCountToDBandUI(counts.total, counts.unread)
}

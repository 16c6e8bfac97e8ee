import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { DATE_TIME_FRMT_CONTENT_USAGE } from '../../base/time/dateFormats'
import { formatDeviceDate } from '../../base/time/dates'
import { insertRecordsToTable, updateRecordToTable } from '../../database/access'
import { GetCurrentDeviceTime } from '../../plugin/time'

/** What a book counts as read if its player is never closed. */
const PROVISIONAL_MS = 60_000

const usageTime = (instant: number) => formatDeviceDate(instant, DATE_TIME_FRMT_CONTENT_USAGE)

/** Writes the usage record of a book that is about to open, with a provisional end. */
export async function startReadingTime(userId: string, scheduleUserId: string, assetId: string): Promise<void> {
  const { currentDeviceTime } = await GetCurrentDeviceTime()
  const trackingStartTime = usageTime(currentDeviceTime)
  const interval = { trackingStartTime, trackingEndTime: usageTime(currentDeviceTime + PROVISIONAL_MS), endtime: 'Update' }
  store.set('ebookStartTime', trackingStartTime)
  await insertRecordsToTable(
    'ContentUsageTracking',
    ['UserID', 'scheduleUserID', 'assetID', 'trackedTime'],
    [[userId, scheduleUserId, assetId, JSON.stringify([interval])]],
  )
}

/** Ends the record of the book that was opened last. Records of books that were never closed keep their minute. */
export async function updateEbookEndTime(): Promise<void> {
  const { currentDeviceTime } = await GetCurrentDeviceTime()
  const trackingStartTime = store.get('ebookStartTime')
  const trackedTime = JSON.stringify([{ trackingStartTime, trackingEndTime: usageTime(currentDeviceTime) }])
  await updateRecordToTable(
    'ContentUsageTracking',
    sql`trackedTime = ${trackedTime}`,
    sql`trackedTime like ${`[{"trackingStartTime":"${trackingStartTime}"%"Update"}]`}`,
  )
}

/** Releases the records of books that were never closed for the upload, each with its one minute. Call it while no book is open. */
export const endAbandonedReadingTimes = () =>
  updateRecordToTable(
    'ContentUsageTracking',
    sql`trackedTime = json_remove(trackedTime, '$[0].endtime')`,
    sql`trackedTime like '%"Update"}]' and json_valid(trackedTime)`,
  )

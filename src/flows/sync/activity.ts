import type { Row } from '../../base/schema/schema'
import { MAXIMUM_APP_IDLE_TIME_WITHOUT_SYNC_TO_SERVER_IN_DAYS, SYNC_TO_SERVER_FREQUENCY_IN_DAYS } from '../../base/settings/syncLimits'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { endsWithin } from '../../base/time/endsWithin'
import { daysToMillis } from '../../base/time/times'
import { selectRecords, updateRecordToTable } from '../../database/access'
import { getCurrentServerTimeInMillis } from '../../frame/clock/serverClock'
import { transaction } from '../../plugin/SQLite'
import { sync } from '../../plugin/synchronisation'
import { fetchServerTime, GetCurrentDeviceTime } from '../../plugin/time'

/** Stores the time of the last activity: the server's time if given, else the device's. */
export async function logServerTimeAsLastUserActvityTimeToDB(serverTime?: number): Promise<void> {
  await insertTimeToDatabase(serverTime ?? (await GetCurrentDeviceTime()).currentDeviceTime)
}

export const logLastUserActvityTimeToDB = () => logServerTimeAsLastUserActvityTimeToDB()

/** Stores the present time as that of the last activity. A synchronisation begins with this, since its end takes that time as its own. */
export const logActivityNow = async () => logServerTimeAsLastUserActvityTimeToDB(await getCurrentServerTimeInMillis())

/** Never rejects: pages do this on their own account, so a full device must not complain of it at each. */
const insertTimeToDatabase = (time: number) =>
  transaction([
    sql`insert into UserActivity (UserID, LastActivityTime) values (${store.get('UserID')}, ${time})
      on conflict (UserID) do update set LastActivityTime = excluded.LastActivityTime`,
  ]).catch(error => console.info('The time of the last activity is not recorded:', error))

/** Records that everything has been synchronised up to the last activity. */
export const updateSyncTimeToDatabase = () =>
  updateRecordToTable('UserActivity', sql`LastSyncTime = LastActivityTime`, sql`UserID = ${store.get('UserID')}`)

const CLOCK_TIMEOUT_MS = 3000

/**
 * Like `updateSyncTimeToDatabase`, at the present time. It asks the school first: on a phone that has slept the measured time stood still,
 * and the request at its awakening may have been lost.
 */
export async function logEndOfSync(): Promise<void> {
  await endsWithin(CLOCK_TIMEOUT_MS, fetchServerTime())
  await logActivityNow()
  await updateSyncTimeToDatabase()
}

/** Whether a synchronisation is overdue and must be demanded. After the shorter interval it starts a silent one instead. */
export async function checkSyncTimeReached(now: number): Promise<boolean> {
  const [activity] = await selectRecords<Row<'UserActivity'>>(sql`select * from UserActivity where UserID = ${store.get('UserID')}`)
  const lastSync = Number.parseInt(activity?.LastSyncTime ?? '', 10)
  if (Number.isNaN(lastSync)) return true
  const idleTime = now - lastSync
  if (idleTime >= daysToMillis(MAXIMUM_APP_IDLE_TIME_WITHOUT_SYNC_TO_SERVER_IN_DAYS)) return true
  if (idleTime >= daysToMillis(SYNC_TO_SERVER_FREQUENCY_IN_DAYS)) {
    await logActivityNow()
    sync(['All'], 0).catch(() => {})
  }
  return false
}

/*
 * Tests how a teacher's last activity and last synchronisation are noted, and what
 * `checkSyncTimeReached` makes of the time between them. Each test starts with an empty device,
 * one teacher in the store and a replaced `Sync`, whose calls show whether a download was started.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { Row } from '../../base/schema/schema'
import { DEVICE_FULL } from '../../base/sql/databaseAnswer'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { daysToMillis } from '../../base/time/times'
import { selectRecords } from '../../database/access'
import { services } from '../../device/services'
import { emptyDevice, fillTables, toasts } from '../../testing/device'
import {
  checkSyncTimeReached,
  logLastUserActvityTimeToDB,
  logServerTimeAsLastUserActvityTimeToDB,
  updateSyncTimeToDatabase,
} from './activity'

const sync = vi.spyOn(services.Downloader, 'Sync')

beforeEach(async () => {
  await emptyDevice()
  store.set('UserID', 501)
  // Clears the calls of the previous test, then lets `Sync` resolve without downloading anything.
  sync.mockReset().mockResolvedValue()
})

const activities = () => selectRecords<Row<'UserActivity'>>(sql`select * from UserActivity`)

test('notes the last activity of each teacher, and that all of it has been synchronised', async () => {
  await logServerTimeAsLastUserActvityTimeToDB(1000)
  await updateSyncTimeToDatabase()
  await logServerTimeAsLastUserActvityTimeToDB(3000)
  // The synchronisation time is the activity of 1000 that was noted when it was updated. The later
  // activity of 3000 leaves it alone, and the teacher still has a single row.
  expect(await activities()).toMatchObject([{ UserID: 501, LastActivityTime: '3000', LastSyncTime: '1000' }])
  const before = Date.now()
  await logLastUserActvityTimeToDB()
  expect(Number((await activities())[0]?.LastActivityTime)).toBeGreaterThan(before - 5000)
})

test('a full device does not complain that it cannot note the activity', async () => {
  // Only the next transaction fails, so the look at the table afterwards works normally.
  vi.spyOn(services.SQLite, 'transaction').mockResolvedValueOnce({ failure: { code: 13, message: DEVICE_FULL } })
  await logServerTimeAsLastUserActvityTimeToDB(1000)
  expect(await activities()).toEqual([])
  expect(toasts()).toEqual([])
})

const synchronised = 1_709_610_000_000
const [twoDays, fifteenDays] = [daysToMillis(2), daysToMillis(15)]

// Both limits belong to the later state: exactly two days is already renewed, and exactly fifteen
// days is already due. A negative idle time counts as fresh.
test.each([
  ['at once', 0, 'fresh'],
  ['when the clock was set back', -twoDays, 'fresh'],
  ['shortly before two days', twoDays - 1, 'fresh'],
  ['after two days', twoDays, 'renewed'],
  ['shortly before fifteen days', fifteenDays - 1, 'renewed'],
  ['after fifteen days', fifteenDays, 'due'],
])('%s, the data is %s', async (_, idleTime, state) => {
  await fillTables({
    UserActivity: [{ UserID: 501, LastSyncTime: String(synchronised) }],
  })
  // Renewed data also returns false; only data that is due returns true.
  expect(await checkSyncTimeReached(synchronised + idleTime)).toBe(state === 'due')
  // The nesting stands for one call with one argument, the array `[['All'], 0]`. Fresh and due
  // data must start no download here.
  expect(sync.mock.calls).toEqual(state === 'renewed' ? [[[['All'], 0]]] : [])
})

test.each([[undefined], [''], [null]])('a teacher with the last synchronisation %j needs one', async LastSyncTime => {
  // For `undefined` no row is stored at all, which differs from a row whose time is empty or null.
  if (LastSyncTime !== undefined) await fillTables({ UserActivity: [{ UserID: 501, LastActivityTime: '1000', LastSyncTime }] })
  expect(await checkSyncTimeReached(1000)).toBe(true)
  expect(sync).not.toHaveBeenCalled()
})

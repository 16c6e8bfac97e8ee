/*
 * Checks how the teacher's notification counts reach the NotificationCount table, from the
 * school's reply and from reading within the app. Each test prepares the stored row, sets the
 * teacher in the store and compares the whole table afterwards, so a duplicate or a change to
 * another teacher's row would show.
 */
import { beforeEach, expect, test } from 'vitest'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { selectRecords } from '../../database/access'
import { emptyDevice, fillTables, setSchoolFaults, toasts } from '../../testing/device'
import { sendNotificationCountRequest, updateNotificationCountToDBandUI } from './notificationCount'

beforeEach(async () => {
  // Lifts the fault that the offline test sets, which would otherwise reach later tests.
  await setSchoolFaults([])
  await emptyDevice()
})

const counts = () =>
  selectRecords(sql`select UserId, NotificationTotalCount as total, NotificationUnReadCount as unread from NotificationCount`)

const earlier = { UserId: '501', NotificationTotalCount: 3, NotificationUnReadCount: 2 }

test.each([
  ['501', [{ UserId: '501', total: 30, unread: 12 }]],
  ['502', [{ UserId: '502', total: 0, unread: 0 }]],
  ['503', []],
])('keeps what the school counts for teacher %s, once', async (teacher, stored) => {
  store.set('UserID', teacher)
  // With a row already there, the insert has to replace it; a second row for the same teacher
  // would fail the comparison.
  if (stored.length) await fillTables({ NotificationCount: [{ ...earlier, UserId: teacher }] })
  await sendNotificationCountRequest()
  expect(await counts()).toEqual(stored)
})

test('without an answer the counts stay, and the caller learns of the failure', async () => {
  store.set('UserID', '501')
  await fillTables({ NotificationCount: [earlier] })
  await setSchoolFaults([{ fault: 'offline' }])
  await expect(sendNotificationCountRequest()).rejects.toThrow('No network connection')
  expect(toasts()).toEqual(['No network connection please try again later'])
  expect(await counts()).toEqual([{ UserId: '501', total: 3, unread: 2 }])
})

test('reading changes only the own counts, and only where there are any', async () => {
  await fillTables({ NotificationCount: [earlier] })
  store.set('UserID', '502')
  // Teacher 502 has no row, so the update matches nothing and must not create one either.
  await updateNotificationCountToDBandUI(9, 9)
  expect(await counts()).toEqual([{ UserId: '501', total: 3, unread: 2 }])
  store.set('UserID', '501')
  // Both counts default to 0 when left out.
  await updateNotificationCountToDBandUI()
  expect(await counts()).toEqual([{ UserId: '501', total: 0, unread: 0 }])
})

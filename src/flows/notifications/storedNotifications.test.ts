/*
 * Runs pages of notification XML through insertNotificationData and reads them back with
 * selectNotifications, on a device emptied before each test with teacher 501 signed in.
 */
import { beforeEach, expect, test } from 'vitest'
import { store } from '../../base/store/store'
import { readXml } from '../../base/wire/xml'
import { emptyDevice, fillTables } from '../../testing/device'
import { insertNotificationData, selectNotifications } from './storedNotifications'

beforeEach(async () => {
  await emptyDevice()
  store.set('UserID', '501')
})

/**
 * Passes the Data root, because insertNotificationData looks for PushNotifications inside the
 * element it gets.
 */
const storePage = (entries: string) =>
  insertNotificationData(
    readXml(`<Data><PushNotifications totalCount="2" readCount="1">${entries}</PushNotifications></Data>`).documentElement,
  )

test('a notification that comes again keeps its place and type, and takes the new title and status', async () => {
  await storePage('<Notification notificationId="7" notificaitonType="2" notificationTitle="Old"/><Notification notificationId="3"/>')
  // The second page brings only 7. Had its row been deleted and inserted again, 7 would now be
  // listed after 3.
  await storePage(`<Notification notificationId="7" notificaitonType="9" notificationTitle="It's new" notificationReadStatus="True"/>`)
  expect(await selectNotifications()).toMatchObject([{ id: '7', type: 2, title: "It's new", isRead: true }, { id: '3' }])
})

test("the older header's rows are not listed", async () => {
  await fillTables({ Notification: [{ UserId: '501', Nheading: 'Older' }] })
  expect(await selectNotifications()).toEqual([])
})

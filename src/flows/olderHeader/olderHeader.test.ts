/*
 * Follows the older header from the school's reply to its buttons: callAppHeaderWebService fills
 * the three tables, headerBubble is rendered into a detached element and clicked, and one server
 * time is converted. Each test starts on an emptied device with teacher 501 signed in.
 */
import { render } from 'lit-html'
import { beforeEach, expect, test } from 'vitest'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { selectRecords } from '../../database/access'
import { emptyDevice, fillTables } from '../../testing/device'
import { headerBubble } from './headerBubbles'
import { convertAppHeaderDateTimeFormat } from './headerRows'
import { callAppHeaderWebService } from './headerUpdates'

beforeEach(async () => {
  await emptyDevice()
  store.set('UserID', '501')
})

test('stores the three sections, and nothing twice that it says it holds', async () => {
  await callAppHeaderWebService('501', '', '', '')
  // Sends back the times that the first call left in the store. toMatchObject also compares the
  // length of an array, so a row stored twice would fail the checks below.
  await callAppHeaderWebService('501', '9001', store.get('alertDateTimeInvokeWebservice'), store.get('taskToDodateTimeInvokeWebservice'))
  const date = expect.stringMatching(/^\d{4}\/\d\d\/\d\d \d\d:\d\d:\d\d$/)
  expect(await selectRecords(sql`select * from Notification`)).toMatchObject([{ Nheading: "Today's test", NRead: 0, NDateTime: date }])
  expect(await selectRecords(sql`select * from Alerts`)).toMatchObject([{ UserId: 501, AType: 2, NARead: 1, AEndDate: date }])
  expect(await selectRecords(sql`select * from TaskToDo`)).toMatchObject([{ TaskType: '3', TRead: '0', TStartDate: date }])
})

test('"Read" marks its row and opens the page', async () => {
  await fillTables({
    Alerts: [
      { Id: 4, NARead: 0 },
      { Id: 5, NARead: 0 },
    ],
  })
  const box = document.createElement('div')
  const opened: string[] = []
  render(
    headerBubble(2, 1, [{ id: 4, kind: 4, heading: '<b>Late</b>' }], name => opened.push(name)),
    box,
  )
  const buttons = [...box.querySelectorAll('button')]
  expect(box.querySelector('.bubble')?.textContent).toBe('01')
  expect(buttons.map(({ textContent }) => textContent)).toEqual(['<b>Late</b>', 'Read', 'View All'])
  // The second button is "Read". It opens the page only after its update has finished, hence the
  // poll on the next line.
  buttons[1]?.click()
  await expect.poll(() => opened).toEqual(['alert'])
  // Row 5 must stay unread, which shows that the update is limited to the clicked row's Id.
  expect(await selectRecords(sql`select NARead from Alerts order by Id`)).toEqual([{ NARead: 1 }, { NARead: 0 }])
})

test('without a count the button opens its page', () => {
  const box = document.createElement('div')
  const opened: string[] = []
  render(
    headerBubble(3, 0, [], name => opened.push(name)),
    box,
  )
  // This click opens the page at once, without a write before it, so no poll is needed.
  box.querySelector('button')?.click()
  expect(opened).toEqual(['tasktodo'])
})

test("rearranges the server's time", () => {
  // The month comes first in the server's time, so 3/5 becomes 03-05. The leading space goes and
  // single digits are padded.
  expect(convertAppHeaderDateTimeFormat(' 3/5/2013 9:7:2 PM')).toBe('2013-03-05 09:07:02 PM')
})

/*
 * Opens the details screen on a prepared database and checks what it shows, what it stores and
 * which requests it sends. The cases cover markup in messages, the welcome letter, marking as
 * read, and notifications of another user.
 */
import { beforeEach, expect, test } from 'vitest'
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { selectRecords } from '../../../database/access'
import { setSchoolFaults } from '../../../testing/device'
import { headings, open, requests, resetDevice } from '../../../testing/screen'

beforeEach(resetDevice)

/**
 * `row` is spread last, so a test overrides just the columns it is about; by default the
 * notification is already read.
 */
const openDetails = (row: Partial<Row<'Notification'>>) =>
  open('notificationDetails', {
    keys: { UserID: 501, notificationId: '501001', UserFullName: '<i>Meera</i>' },
    tables: {
      Notification: [{ UserId: '501', NotificationId: '501001', isAutoSubmit: '0', ReadStatus: 'True', Title: 'Parents&#39; day', ...row }],
      NotificationCount: [{ UserId: '501', NotificationTotalCount: 5, NotificationUnReadCount: 3 }],
    },
  })

const shown = () => document.querySelector('article')

test('shows a message with its markup, and nothing that runs', async () => {
  // The message is escaped twice: `&amp;lt;b` becomes `&lt;b` and then a real tag. The image
  // survives without its `onerror`.
  await openDetails({ Message: '&amp;lt;b&amp;gt;&quot;Come&quot;&amp;lt;/b&amp;gt;&amp;lt;img src=x onerror=alert(1)&amp;gt;' })
  expect(headings()).toContain("Subject : Parents' day")
  expect(shown()?.querySelector('.with-formulas')?.innerHTML).toMatch(/^<b>"Come"<\/b><img src="x"(?: class="[a-z ]*")?>$/)
  expect(requests('NotificationRead')).toEqual([])
})

test("wraps the welcome in a letter, with the teacher's name as text", async () => {
  await openDetails({ Type: 12, isAutoSubmit: '1', Message: 'Welcome.' })
  expect(headings()).toContain("Parents' day")
  expect(shown()?.textContent).toMatch(/Dear <i>Meera<\/i>,\s+Welcome\.\s+Through your login id/)
})

test.each([
  [[], 'True', 2],
  [[{ fault: 'serverError' }] as const, 'False', 3],
])('marks it read only when the school has (faults: %j)', async (faults, ReadStatus, unread) => {
  // Faults are set before opening, since opening sends the request.
  await setSchoolFaults([...faults])
  await openDetails({ ReadStatus: 'False' })
  // One row in each table makes the join a single row: unread falls from 3 to 2 on success and
  // stays 3 on a fault.
  const stored = sql`select ReadStatus, NotificationUnReadCount as unread from Notification, NotificationCount`
  expect(await selectRecords(stored)).toEqual([{ ReadStatus, unread }])
})

test("does not show a colleague's notification", async () => {
  // Unread on purpose, so a missing request shows that the user was checked.
  await openDetails({ UserId: '502', ReadStatus: 'False' })
  expect([shown(), requests('NotificationRead')]).toEqual([null, []])
})

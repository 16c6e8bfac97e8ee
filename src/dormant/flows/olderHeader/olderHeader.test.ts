/*
 * Runs the older header against the test device: requesting and storing news, refreshing the
 * buttons, and tapping their bubbles. The `HeaderRefresh` built before each test gets a callback
 * that records button numbers in `counted`, and `openPage` records page names in `opened`, so the
 * tests can read which steps ran without a real header. Stored rows are read back with SQL, and
 * what was sent is read from `spies.send`. Both arrays and the device are renewed before each
 * test, because the tests write to them.
 */
import { render } from 'lit-html'
import { beforeEach, expect, test } from 'vitest'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { selectRecords } from '../../../database/access'
import { fillTables, goOffline, toasts } from '../../../testing/device'
import { resetDevice, spies } from '../../../testing/screen'
import { headerBubble } from './headerBubbles'
import { HeaderRefresh } from './headerRefresh'
import { convertAppHeaderDateTimeFormat } from './headerRows'
import { callAppHeaderWebService } from './headerUpdates'

/** The buttons whose count steps ran, and the pages that were opened. */
let counted: number[]
let opened: string[]
let refresh: HeaderRefresh
const openPage = (name: string) => opened.push(name)

beforeEach(async () => {
  counted = []
  opened = []
  // The callback pushes to whatever array `counted` holds at that time, so the new array above is
  // the one that gets filled.
  refresh = new HeaderRefresh(header => counted.push(header))
  await resetDevice()
  store.set('UserID', '501')
})

test('stores the three sections, and nothing twice that it says it holds', async () => {
  await callAppHeaderWebService('501', '', '', '', refresh)
  // Sorting leaves the order of the steps open. In one request the steps of buttons 2 and 3 run
  // twice and those of button 1 once.
  expect(counted.toSorted()).toEqual([1, 2, 2, 3, 3])
  // The second request names the held asset 9001 and the times stored by the first. The single-row
  // results below also prove that nothing was added twice, because `toMatchObject` compares the
  // length of arrays.
  await callAppHeaderWebService(
    '501',
    '9001',
    store.get('alertDateTimeInvokeWebservice'),
    store.get('taskToDodateTimeInvokeWebservice'),
    refresh,
  )
  const date = expect.stringMatching(/^\d{4}\/\d\d\/\d\d \d\d:\d\d:\d\d$/)
  expect(await selectRecords(sql`select * from Notification`)).toMatchObject([{ Nheading: "Today's test", NRead: 0, NDateTime: date }])
  expect(await selectRecords(sql`select * from Alerts`)).toMatchObject([{ UserId: 501, AType: 2, NARead: 1, AEndDate: date }])
  expect(await selectRecords(sql`select * from TaskToDo`)).toMatchObject([{ TaskType: '3', TRead: '0', TStartDate: date }])
})

test.each([
  [['E007', 'E007', 'E007'], 'UserId is empty'],
  [['E006', 'E001', 'E006'], 'Invalid Xml'],
  [['S001', '', 'S001'], 'Failed to parse the XML.'],
])('reports the statuses %j', async ([notifications, alerts, tasks], message) => {
  // The keys are the prefixes of the reply's status elements, so they must match those that
  // `callAppHeaderWebService` reads.
  const statuses = Object.entries({ Notification: notifications, Alert: alerts, TaskToDo: tasks })
  const response = `<Envelope>${statuses.map(([section, code]) => `<${section}StatusCode>${code}</${section}StatusCode>`).join('')}</Envelope>`
  // This replaces one reply only. It has no status messages and no zip, so the outcome depends on
  // the codes alone.
  spies.send.mockResolvedValueOnce({ responseCode: 200, response })
  await expect(callAppHeaderWebService('501', '', '', '', refresh)).rejects.toThrow()
  expect(toasts().at(-1)).toContain(message)
})

function requestOffline() {
  goOffline()
  return callAppHeaderWebService('501', '', '', '', refresh)
}

// Each case gives the expected `operationMode` and `updationMode`, then the buttons counted.
// Button 1 refreshes all three, button 2 only itself, and the unknown button 4 is noted as the
// mode but runs no step.
test.each<[string, () => unknown, number[], number[]]>([
  ['the server', () => refresh.wsToDisplayAll(), [1, 0], [1, 2, 3]],
  ['the stored rows', () => refresh.assignPopupsToAllHeaders(), [2, 1], [1, 2, 3]],
  ['a request without a network', requestOffline, [2, 1], [1, 2, 3]],
  ['the notifications', () => refresh.displaySpecifiedHeaders(1), [3, 1], [1, 2, 3]],
  ['the alerts', () => refresh.displaySpecifiedHeaders(2), [3, 2], [2]],
  ['an unknown button', () => refresh.displaySpecifiedHeaders(4), [3, 4], []],
])('a refresh of %s runs its count steps and sends nothing', async (_, start, modes, steps) => {
  await start()
  expect([[refresh.operationMode, refresh.updationMode], counted, spies.send.mock.calls]).toEqual([modes, steps, []])
})

test('"Read" marks its row, refreshes its button and opens the page', async () => {
  await fillTables({
    Alerts: [
      { Id: 4, NARead: 0 },
      { Id: 5, NARead: 0 },
    ],
  })
  const box = document.createElement('div')
  render(headerBubble(2, 1, [{ id: 4, kind: 4, heading: '<b>Late</b>' }], { refresh, openPage }), box)
  const buttons = [...box.querySelectorAll('button')]
  // The count 1 is padded to two digits. The heading below comes back with its tags as text, so it
  // was not rendered as markup.
  expect(box.querySelector('#bubble')?.textContent).toBe('01')
  expect(buttons.map(({ textContent }) => textContent)).toEqual(['<b>Late</b>', 'Read', 'View All'])
  buttons[1]?.click()
  // The click handler works asynchronously, so the test waits for the page before it checks the
  // count step and the rows. Only row 4, the one in the bubble, may change.
  await expect.poll(() => opened).toEqual(['alert'])
  expect(counted).toEqual([2])
  expect(await selectRecords(sql`select NARead from Alerts order by Id`)).toEqual([{ NARead: 1 }, { NARead: 0 }])
})

test('without a count the button opens its page', () => {
  const box = document.createElement('div')
  render(headerBubble(3, 0, [], { refresh, openPage }), box)
  box.querySelector('button')?.click()
  expect(opened).toEqual(['tasktodo'])
})

test("rearranges the server's time", () => {
  // The month comes first: 3/5/2013 becomes 2013-03-05. The leading space goes, single digits are
  // padded, and the hour stays on the 12-hour clock with its PM.
  expect(convertAppHeaderDateTimeFormat(' 3/5/2013 9:7:2 PM')).toBe('2013-03-05 09:07:02 PM')
})

/*
 * Drives the online classroom page in a browser against a simulated school and checks what it
 * shows, requests and opens. Each test starts from a reset device with the page already open for
 * one user. Some tests walk through the days that the simulated school knows; others call
 * `answerWith`, which replaces the next reply and moves one day ahead to use it up. `day` and
 * `cards` reduce the screen to plain values that can be compared in one step.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { services } from '../../../device/services'
import { goOffline, setSchoolFaults, toasts } from '../../../testing/device'
import {
  alerts,
  button,
  field,
  headings,
  open,
  pageReady,
  requests,
  resetDevice,
  spies,
  tap,
  tapAndWait,
  tapInMenu,
} from '../../../testing/screen'
import { textsOf } from '../../../testing/testPage'

beforeEach(async () => {
  await resetDevice()
  // User 501 is also the creator in `answerWithMeeting`, so that meeting appears under "My
  // Meeting" unless a test names another creator.
  await open('VirtualClassroom', { keys: { UserID: 501, organizationId: 7 } })
})

const day = () => headings()[1]
/**
 * Turns each card into its status label and whether it can be launched. The summary button is
 * never disabled, so a disabled match can only be Start or Join.
 */
const cards = () =>
  [...document.querySelectorAll('.meetings > li')].map(card => [card.querySelector('em')?.textContent, !card.querySelector(':disabled')])

/** Answers the next request for a day with this text. */
function answerWith(text: string): Promise<void> {
  // The character data section lets JSON that contains angle brackets travel inside the XML
  // unescaped, which the tests with markup in names depend on.
  const response = `<Envelope><StatusCode>S001</StatusCode><ResponseData><![CDATA[${text}]]></ResponseData></Envelope>`
  // Holds for one request only; the requests after it get the usual replies again.
  spies.send.mockResolvedValueOnce({ responseCode: 200, response })
  return tapAndWait('Next day')
}

/**
 * The given fields come last and so replace the defaults.
 */
const answerWithMeeting = (meeting: object) =>
  answerWith(JSON.stringify({ virtualClassRoomDetails: [{ MeetingId: 1, Title: 'Revision', CreatedByUserID: '501', ...meeting }] }))

test('offers Start while a meeting runs, and for a completed one until its end', async () => {
  expect([day(), cards()]).toEqual([
    'Today',
    [
      ['Inprogress', true],
      ['Completed', true],
    ],
  ])
  // Yesterday's completed meeting is past its end, so it is disabled although today's with the
  // same label is not.
  await tapAndWait('Previous day')
  expect([day(), cards()]).toEqual([
    'Yesterday',
    [
      ['Completed', false],
      ['Overdue', false],
    ],
  ])
  // The first tap only returns to today; the second reaches tomorrow.
  await tapAndWait('Next day')
  await tapAndWait('Next day')
  expect([day(), cards()]).toEqual(['Tomorrow', [['Yet to start', false]]])
  expect(textsOf('.summary > span > span')).toEqual(['10:00 AM - 10:20 AM · Yet to start', 'Class : Level 1 - A', 'Animals'])
  await field('Date').fill('2001-03-05')
  await expect.poll(() => headings().slice(1)).toEqual(['05 Mar 2001', 'No meetings on this day'])
})

test.each([
  ['a failed request', () => setSchoolFaults([{ fault: 'serverError' }]).then(() => tapAndWait('Next day'))],
  ['a reply that is no JSON', () => answerWith('Sorry')],
])('keeps date and list together after %s', async (_, fail) => {
  // Both failures happen on the way to the next day, yet the heading must still say "Today" above
  // today's two cards.
  await fail()
  expect([day(), cards().length, toasts().at(-1)]).toEqual(['Today', 2, 'Server error, please try again later.'])
})

test.each([
  ['VII', 'Concept Plan:', ['Adds', 'Subtracts']],
  ['Level 1', 'Weekly Plan:', ['Adds', 'Subtracts']],
  ['II', 'Lesson Plan:', ['Adds~Subtracts']],
])('shows the plan of class %s, with names as text', async (ClassName, heading, points) => {
  // The image would run its handler if the markup were inserted as it came. The last check
  // therefore looks for the attribute anywhere in the document.
  const learningOutcomes = [{ lessonConceptName: 'Sums', learningOutcome: 'Adds~Subtracts<img src=x onerror=alert(1)>' }]
  await answerWithMeeting({ ClassName, learningOutcomes, studentsNameList: [{ studentName: '<b>Ira</b>,Kabir' }] })
  await tap(/Revision/)
  expect(headings().slice(-2)).toEqual([heading, 'Student(s):'])
  expect([textsOf('.with-formulas'), textsOf('section:last-child li')]).toEqual([points, ['<b>Ira</b>', 'Kabir']])
  expect(document.querySelector('[onerror]')).toBeNull()
})

test("lists a colleague's meeting under the other tab, and offers no Join for an unknown status", async () => {
  // The end has 59 seconds to show that they are cut off: 12:10:59 PM appears as 12:10 PM.
  const times = { StartTime: '3/5/2027 9:30:00 AM', EndTime: '3/5/2027 12:10:59 PM' }
  // Creator 502 is not the user, which moves the meeting to the other tab. Status 9 has no label,
  // so the line with the time ends after the time.
  await answerWithMeeting({ ...times, CreatedByUserID: 502, CreatedByName: '<b>Anu</b>', SubjectName: 'Hindi', MeetingStatus: 9 })
  expect(headings()).toContain('No meetings on this day')
  await page.getByRole('tab', { name: 'Other Meeting' }).click()
  expect(textsOf('.summary > span > span')).toEqual(['9:30 AM - 12:10 PM', 'Created By : <b>Anu</b>'])
  await expect.element(button('Join')).toBeDisabled()
})

test('asks for a date when the field is emptied, and loads nothing', async () => {
  // The single request counted below is the one made when the page opened.
  await field('Date').fill('')
  await expect.poll(alerts).toEqual(['Please select start date'])
  expect([day(), requests('GetVirtualClassRoomDetails').length]).toEqual(['Today', 1])
})

test('opens one panel at a time', async () => {
  await tap(/Fractions, doubts/)
  await tap(/How leaves/)
  // Only the second card's text is left, which shows that opening it closed the first.
  expect(textsOf('.meeting-details p')).toEqual(['We look at the results of the starch test.'])
})

test('reports a joined meeting as held, but not a marked or a declined one', async () => {
  await button('Start').nth(1).click()
  await pageReady()
  await page.getByRole('tab', { name: 'Other Meeting' }).click()
  // Stands for a launch that is declined. Of the three launches, the marked one, this one and the
  // last, only the last may be reported.
  spies.openWindow.mockResolvedValueOnce(false)
  await tapAndWait('Join')
  await tapAndWait('Join')
  await expect.poll(() => requests('<VirtualClass ')).toEqual([expect.stringContaining('meetingId="6005"')])
  expect(spies.openWindow).toHaveBeenCalledTimes(3)
})

test('says that a meeting without an address cannot be opened', async () => {
  // With "False" a successful launch would be reported, so the empty list of requests below shows
  // that a failed one is not.
  await answerWithMeeting({ MeetingStatus: '1', JoinURL: '', IsMarked: 'False' })
  await tapAndWait('Start')
  await expect.poll(toasts).toEqual(['This meeting cannot be opened.'])
  expect(requests('<VirtualClass ')).toEqual([])
})

test('offline it keeps the day and starts no meeting', async () => {
  const network = goOffline()
  await tapAndWait('Next day')
  await button('Start').first().click()
  await pageReady()
  network.mockRestore()
  expect([day(), toasts().at(-1), spies.openWindow.mock.calls]).toEqual(['Today', 'No network connection please try again later', []])
})

test('"Sync" reloads the day and then synchronises', async () => {
  const startSync = vi.spyOn(services.Downloader, 'Sync').mockResolvedValue()
  await tapInMenu('Sync')
  // One call whose single argument is [['All']]; the two outer brackets are the list of calls and
  // the list of arguments.
  await expect.poll(() => startSync.mock.calls).toEqual([[[['All']]]])
  expect(requests('GetVirtualClassRoomDetails')).toHaveLength(2)
})

test('goes back when it is opened without a network', async () => {
  const network = goOffline()
  // The network is restored even if opening rejects, so that the fault does not reach beyond this
  // test.
  await open('VirtualClassroom').finally(() => network.mockRestore())
  expect([spies.back.mock.calls.length, toasts()]).toEqual([1, ['No network connection please try again later']])
})

/*
 * Opens the list of notifications in a browser against the test school and follows what a teacher
 * can do with it: scroll, choose a range of dates, delete, and tap an entry. Results are read from
 * the screen, from the stored badge and from the requests that were sent, so a test can also prove
 * that nothing was asked twice or at all. The figures hang together: the default thirty days hold
 * 25 notifications, 10 of them unread, and ninety days hold 30 with 12 unread. Faults, held
 * requests and a missing network are set up per test.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { sql } from '../../../base/sql/sql'
import { restoreChosenCourse } from '../../../base/store/chosenCourse'
import { store } from '../../../base/store/store'
import { fieldsAt } from '../../../base/time/fieldTimes'
import { daysToMillis } from '../../../base/time/times'
import { xml } from '../../../base/wire/xml'
import { selectRecords } from '../../../database/access'
import { services } from '../../../device/services'
import { fetchServerTime } from '../../../plugin/time'
import { goOffline, setSchoolFaults, toasts } from '../../../testing/device'
import { holdNext } from '../../../testing/marks'
import {
  alerts,
  expectOpened,
  field,
  headings,
  open,
  openedPages,
  pageReady,
  requests,
  resetDevice,
  spies,
  tap,
  tapInMenu,
} from '../../../testing/screen'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'

beforeEach(async () => {
  await resetDevice()
  // The height decides how many pages load without a scroll. At 700 pixels only the first ten
  // notifications are loaded, which the tests below rely on. The scroll position is put back
  // because an earlier test may have left it at the bottom.
  await page.viewport(412, 700)
  scrollTo(0, 0)
})

const Subject = ['17901', '17902'].map(ClassSectionID => ({ ClassSectionID, planclasid: '1701', subjectname: 'Mathematics' }))
/** Another class section is chosen than the one that most notifications are about. */
const openList = (tables = {}, UserID = 501) =>
  open('notification', { keys: { UserID, ClassSectionId: 17902 }, tables: { Subject, ...tables } })

const listed = () => [...document.querySelectorAll('.notification-list .subject')].map(({ textContent }) => textContent)
/**
 * Two numbers: the notifications in the chosen range, and the unread ones among them.
 */
const counts = () => [...document.querySelectorAll('.notification-counts b')].map(({ textContent }) => Number(textContent))
/**
 * Read from the table, not from the screen. The badge counts beyond the chosen range, so it can be
 * higher than the second number of `counts`.
 */
const badge = async () =>
  (await selectRecords<{ unread: number }>(sql`select NotificationUnReadCount as unread from NotificationCount`))[0]?.unread
/**
 * '2 of 10' means the second page with ten items to a page, not two items out of ten. `slice(1)`
 * drops the full match and leaves the two captured numbers.
 */
const askedPages = () =>
  requests('<PushNotifications>').map(text => /pageNumber="(\d+)" itemInPage="(\d+)"/.exec(text)?.slice(1).join(' of '))
const daysAgo = (days: number) => fieldsAt(Date.now() - daysToMillis(days)).date

const scrollUntil = <Value>(read: () => Value) =>
  expect.poll(() => {
    // Scrolls again before each read, since every page that arrives makes the document longer and
    // moves its end out of sight.
    scrollTo(0, document.body.scrollHeight)
    return read()
  })
const scrollThrough = (count: number) => scrollUntil(() => listed().length).toBe(count)

/**
 * Success and failure both end in a toast with the word 'deleted', so this returns after either.
 * The caller has to check which one it was.
 */
async function deleteNamed(...names: string[]): Promise<void> {
  // Part of a label is enough, and 'Select all' works as a name too.
  for (const name of names) await page.getByRole('checkbox', { name }).click()
  await tap('Delete')
  await expect.poll(() => toasts().at(-1)).toContain('deleted')
}

describe('pages', () => {
  test('loads thirty days in tens, and lets no markup run', async () => {
    await openList()
    // Ten are drawn, but the counts already cover the whole range. The badge of 12 includes two
    // unread notifications that are older than thirty days.
    expect([listed().length, counts(), await badge()]).toEqual([10, [25, 10], 12])
    await scrollThrough(25)
    expect(askedPages()).toEqual(['1 of 10', '2 of 10', '3 of 10'])
    expect(listed()).toEqual(expect.arrayContaining(["Parents' evening on Friday", 'New lessons for Science']))
    // An `img` element here would mean that the text of a notification had been inserted as
    // markup.
    expect(document.querySelector('.notification-list img')).toBeNull()
  })

  test('fills a tall screen without a scroll', async () => {
    // Ten entries do not fill 3000 pixels, so the list has to go on loading without any scroll
    // event.
    await page.viewport(1024, 3000)
    await openList()
    await expect.poll(() => listed().length).toBe(25)
  })

  test('asks again for a page that failed, and keeps the ticks', async () => {
    await openList()
    await page.getByRole('checkbox', { name: "Parents' evening" }).click()
    // Set after the first page has loaded, so the single fault hits the second one.
    await setSchoolFaults([{ fault: 'serverError', operation: 'PushNotifications', once: true }])
    await scrollUntil(() => document.querySelector('.notification-end')?.textContent).toContain('could not be loaded')
    await tap('Try again')
    await scrollThrough(25)
    // Only the failed page is asked for twice; the first is not loaded again, which is how its
    // ticks survive.
    expect(askedPages()).toEqual(['1 of 10', '2 of 10', '2 of 10', '3 of 10'])
    await expect.element(page.getByRole('checkbox', { name: "Parents' evening" })).toBeChecked()
  })

  test('says that the first page failed, and draws it although the counts fail', async () => {
    // The first fault is used up by one request. The second has no `once`, so it still holds when
    // 'Try again' is tapped, and the figures are expected all the same.
    await setSchoolFaults([
      { fault: 'serverError', operation: 'PushNotifications', once: true },
      { fault: 'serverError', operation: 'PushNotificationCount' },
    ])
    await openList()
    expect(headings()).toContain('This list could not be loaded')
    await tap('Try again')
    await expect.poll(counts).toEqual([25, 10])
  })

  test('draws the page of a teacher without counts, who has nothing to select', async () => {
    await openList({}, 503)
    expect([listed(), document.querySelector('[type=checkbox]')]).toEqual([['Welcome to Banyan Tree School'], null])
  })

  test('returns to the dashboard offline', async () => {
    const isOnline = goOffline()
    // `finally` brings the network back even if opening the page fails, so that later steps do not
    // run offline.
    await openList().finally(() => isOnline.mockRestore())
    expect([openedPages(), toasts()]).toEqual([['DashboardNew'], ['No network connection please try again later']])
  })

  test('neither opens nor deletes after the network has gone', async () => {
    await openList()
    const before = listed()
    const network = goOffline()
    await page.getByText("Parents' evening on Friday").click()
    await expect.poll(toasts).toContain('No network connection please try again later')
    // `deleteNamed` returns here because the failure message also contains 'deleted'.
    await deleteNamed("Parents' evening")
    network.mockRestore()
    expect([toasts().at(-1), listed(), openedPages()]).toEqual(['Not all selected notifications could be deleted', before, []])
  })

  test('"Sync" reloads the first page and then synchronises', async () => {
    // Replaces the device's synchronisation, so that the test sees the call without starting a
    // real run.
    const startSync = vi.spyOn(services.Downloader, 'Sync').mockResolvedValue()
    await openList()
    await tapInMenu('Sync')
    // Exactly one call, with the single argument `[['All']]`; the two outer brackets are the list
    // of calls and the list of arguments.
    await expect.poll(() => startSync.mock.calls).toEqual([[[['All']]]])
    // One request comes from opening the page and one from the reload.
    expect(askedPages()).toEqual(['1 of 10', '1 of 10'])
  })

  test('"Retry" after a failed synchronisation reloads the list too', async () => {
    const startSync = vi.spyOn(services.Downloader, 'Sync').mockResolvedValue()
    await openList()
    await tapInMenu('Sync')
    await expect.poll(() => startSync.mock.calls.length).toBe(1)
    // Called directly, as a report of a failed synchronisation. The result is not awaited, and the
    // test goes on to answer with 'Retry'.
    void window.errorLogPopUp?.('No network connection', 'network')
    await tap('Retry')
    await expect.poll(() => startSync.mock.calls.length).toBe(2)
    expect(askedPages()).toEqual(['1 of 10', '1 of 10', '1 of 10'])
  })

  test('explains its signs', async () => {
    await openList()
    await tap('Legend')
    await expect.element(page.getByRole('dialog')).toHaveTextContent(/User.*System/is)
  })
})

describe('the range', () => {
  // -1 days ago is tomorrow, and 91 is one day past the limit. An end date 30 days ago lies one
  // day before the default start, which is 29 days ago.
  test.each([
    ['Start Date', -1, 'Start date cannot be greater than current date'],
    ['End Date', -1, 'End date cannot be greater than current date'],
    ['End Date', 30, 'Start date cannot be greater than End date'],
    ['Start Date', 91, 'Start date cannot be less than 90 days'],
  ])('refuses %s %i days ago, and goes on in the last range', async (label, days, message) => {
    await openList()
    await field(label).fill(daysAgo(days))
    await expect.poll(alerts).toEqual([message])
    await expect.element(field(label)).toHaveValue('')
    // The refused field is empty, yet the remaining pages still load for the range that was valid
    // before.
    await scrollThrough(25)
  })

  test("ends with the school's day, also on a device that is a day behind", async () => {
    // Taken before the clock is changed, because `daysAgo` also reads `Date.now`. The server time
    // must be fetched before that as well, so that the page can tell the school's day from the
    // device's.
    const today = daysAgo(0)
    await fetchServerTime()
    const deviceClock = vi.spyOn(Date, 'now').mockReturnValue(Date.now() - daysToMillis(1))
    await openList().finally(() => deviceClock.mockRestore())
    await expect.element(field('End Date')).toHaveValue(today)
    expect(counts()).toEqual([25, 10])
  })

  test('replaces the list, up to 90 days back', async () => {
    await openList()
    await scrollThrough(25)
    await field('Start Date').fill(daysAgo(90))
    await expect.poll(counts).toEqual([30, 12])
    // Lets the first change finish before the second date is filled in, so that the two loads do
    // not overlap.
    await pageReady()
    await field('End Date').fill(daysAgo(32))
    // The older part of the ninety days holds 30 - 25 = 5 notifications, 12 - 10 = 2 of them
    // unread.
    await expect.poll(() => [listed().length, counts()]).toEqual([5, [5, 2]])
  })

  test('returns to the listed range when there is no network for another', async () => {
    await openList()
    const network = goOffline()
    await field('Start Date').fill(daysAgo(60))
    // Thirty days including today start 29 days ago.
    await expect.element(field('Start Date')).toHaveValue(daysAgo(29))
    network.mockRestore()
    expect(toasts()).toEqual(['No network connection please try again later'])
    await scrollThrough(25)
  })

  test('judges a typed date only when the teacher has finished', async () => {
    await openList()
    field('Start Date').element().focus()
    // These digits give the same date whether the field expects the day or the month first.
    await userEvent.keyboard('01012001')
    await expect.element(field('Start Date')).toHaveValue('2001-01-01')
    // The date is complete and far too old, but nothing may happen until Enter is pressed.
    expect([alerts(), askedPages()]).toEqual([[], ['1 of 10']])
    await userEvent.keyboard('{Enter}')
    await expect.poll(alerts).toEqual(['Start date cannot be less than 90 days'])
  })
})

describe('deleting', () => {
  test('skips no notification afterwards', async () => {
    await openList()
    await deleteNamed("Parents' evening", 'The library')
    expect([toasts(), counts(), await badge()]).toEqual([['Selected notifications deleted successfully'], [23, 9], 11])
    // With two of the first ten gone, the later entries move up by two at the school. Simply
    // asking for page 2 would miss two of them, and the list would end at 21 instead of 23.
    await scrollThrough(23)
  })

  test('goes on to its end before the page can be left', async () => {
    await openList()
    const deletion = holdNext('request', 'NotificationDelete')
    // Not awaited here: the deletion cannot finish while its request is held, so waiting would
    // block the test.
    const deleted = deleteNamed("Parents' evening", 'The library')
    await deletion.isHeld
    // 'Back' lies inside an inert part of the page, so it cannot be tapped until the deletion is
    // over.
    expect(document.querySelector('[inert] [aria-label=Back]')).not.toBeNull()
    deletion.release()
    await deleted
  })

  test('needs a selection and a confirmation', async () => {
    await openList()
    await tap('Delete')
    await expect.poll(alerts).toEqual(['Select notifications to delete'])
    spies.confirm.mockResolvedValue(1)
    await field('Select all').click()
    await tap('Delete')
    await expect.poll(() => spies.confirm.mock.calls.length).toBe(1)
    // Without this wait the next check could pass only because a request had not been sent yet.
    await pageReady()
    expect(requests('NotificationDelete')).toEqual([])
  })

  test('shows what is left of a run that fails half-way', async () => {
    await openList()
    // Deleted on another device meanwhile, so that the school refuses it.
    await sendGeneralWebServiceRequest(
      xml`<NotificationDelete><Notification userId="501" notificationId="501006" notificationTypes="0" role="Teacher"/></NotificationDelete>`,
      { isZipRequired: 0 },
    )
    // Three are ticked. The first is deleted, then the run meets the refusal, and the last keeps
    // its tick so that the teacher can try again.
    await deleteNamed("Parents' evening", 'Our privacy', 'The library')
    expect(toasts()).toEqual(['Not all selected notifications could be deleted'])
    expect(listed()).not.toContain("Parents' evening on Friday")
    await expect.element(page.getByRole('checkbox', { name: 'The library' })).toBeChecked()
  })

  test('keeps the badge for other dates when a range is emptied', async () => {
    await openList()
    await field('Start Date').fill(daysAgo(90))
    await expect.poll(counts).toEqual([30, 12])
    await pageReady()
    await field('End Date').fill(daysAgo(32))
    await expect.poll(counts).toEqual([5, 2])
    await deleteNamed('Select all')
    // The two unread notifications of the emptied range leave the badge, 12 - 2 = 10. The ten in
    // the default range still count.
    expect([headings().at(-1), await badge()]).toEqual(['No notifications', 10])
  })
})

describe('a tap', () => {
  // The last column is the number of `NotificationRead` requests that the tap may send; with 0,
  // the page must open without one.
  test.each([
    ['New results in the leaderboard quiz', 'LeaderboardQuiz', 1],
    ['A leaderboard quiz is open', 'LeaderboardQuiz', 0],
    ['Online class today', 'VirtualClassroom', 1],
    ['Online class moved', 'VirtualClassroom', 0],
    ['Science fair', 'notificationDetails', 0],
    ['Fire drill', 'notificationDetails', 0],
    ['Below zero', 'ManageLearningResourceScheduleUser', 1],
  ] as const)('on "%s" opens %s', async (text, target, readRequests) => {
    await openList()
    // Loads the whole list first, since the entry to be tapped may not be among the first ten.
    await scrollThrough(25)
    await tap(new RegExp(text))
    await expectOpened(target)
    expect(requests('NotificationRead')).toHaveLength(readRequests)
  })

  test("opens a test's students, and spares other tests and waiting marks", async () => {
    const course = { UserID: '501', ClassSectionID: '17901', subjectid: '1701100' }
    // Test 8103 is stored and 8102 is not, but 8102 already has a student whose marks wait for
    // upload. Opening 8102 has to add it without removing 8103 or overwriting those marks.
    await openList({
      Test: [{ ...course, TestId: '8103', ScheduleId: '8103', status: 'Pending' }],
      TestReportUserDetails: [{ UserID: '501', TestId: '8102', StudentID: '1790101', ScheduleUserID: '810201', UploadedStatus: '0' }],
    })
    await tap(/VII-A has handed in/)
    await expectOpened('ManageTestScheduleUser')
    expect((['ClassSectionId', 'TestId', 'TestName', 'previousPageName'] as const).map(store.get)).toEqual([
      '17901',
      '8102',
      'Test: Fractions and Decimals',
      'notification',
    ])
    // The tap switched to the class section of the notification, 17901. This brings back the
    // teacher's own choice, 17902.
    restoreChosenCourse()
    expect(store.get('ClassSectionId')).toBe('17902')
    expect(await selectRecords(sql`select TestId from Test order by 1`)).toEqual([{ TestId: '8102' }, { TestId: '8103' }])
    expect(await selectRecords(sql`select UploadedStatus from TestReportUserDetails where ScheduleUserID = '810201'`)).toEqual([
      { UploadedStatus: '0' },
    ])
  })

  test('opens the work also if the school fails to mark the notification as read', async () => {
    await openList()
    await scrollThrough(25)
    await setSchoolFaults([{ fault: 'serverError', operation: 'NotificationRead' }])
    await tap(/Below zero/)
    await expectOpened('ManageLearningResourceScheduleUser')
  })

  test('asks for no further class section after a request without an answer', async () => {
    await openList()
    await scrollThrough(25)
    await setSchoolFaults([{ fault: 'offline', operation: 'getSingleAssignDetails' }])
    await tap(/was withdrawn/)
    await pageReady()
    expect([openedPages(), toasts()]).toEqual([[], ['No network connection please try again later']])
    // A single request proves that the search stops at the first one without an answer instead of
    // going through the other class sections.
    expect(requests('getSingleAssignDetails')).toHaveLength(1)
  })

  test('lowers the badge once where the list stays', async () => {
    await openList()
    await scrollThrough(25)
    // One entry is tapped twice on purpose. All four taps together may lower the unread count only
    // from 10 to 9 and the badge from 12 to 11.
    for (const text of [/The homework/, /The homework/, /no longer teach/, /was withdrawn/]) {
      await tap(text)
      await pageReady()
    }
    expect([openedPages(), toasts(), counts(), await badge()]).toEqual([[], ['No Notifications data'], [25, 9], 11])
  })
})

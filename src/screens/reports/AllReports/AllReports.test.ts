/*
 * Drives the reports page through its screen, against a stubbed school and a local database that
 * each test fills as it needs. The tests cover the three ways the list can come about: from stored
 * rows, from a refresh behind them, and from a fetch the user waits for. Faults and a held reply
 * fix the order of events, and polling waits for the drawings that follow a fetch. The device is
 * reset before each test, so rows and keys must be set up anew.
 */
import { beforeEach, describe, expect, test } from 'vitest'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { StringToASCII } from '../../../base/text/text'
import { ExecArrOfQrys } from '../../../database/access'
import { goOffline, goOnline, setSchoolFaults, toasts } from '../../../testing/device'
import { expectOpened, field, headings, open, pageReady, requests, resetDevice, setKeys, tap, tapInMenu } from '../../../testing/screen'
import { holdRequest } from '../../../testing/stubbedReplies'
import { textsOf } from '../../../testing/testPage'

const OFFLINE = 'Network is not available please try again later'
/**
 * The same ids as the keys set in `beforeEach`, so that rows spread from it belong to the subject
 * on screen.
 */
const owner = { UserID: '501', ClassSectionID: '17901', subjectid: '1701100' }

/**
 * Rows that are marked hidden are left out, so this gives what the user sees after a search.
 */
const listed = () => textsOf('.reported-schedules li:not([hidden]) b')
/**
 * The paragraph is included because "No Chapters found" is no button.
 */
const chapters = () => textsOf('.with-chapters nav :is(button, p)')

/**
 * The asset id is the schedule id with a 9 before it: schedule '1' has asset '91', the one in
 * `TestAsset`.
 */
const schedule = (id: string, TestName: string, TopicId: string, StartDate: string) => ({
  ...owner,
  TestId: id,
  ScheduleId: id,
  AssetId: `9${id}`,
  TestName,
  TopicId,
  StartDate,
  status: 'Pending',
})
/**
 * Each row stands for a case: the first two start in the same minute but 30 seconds apart, the
 * third has topic 0, the fourth a blank date, and the last belongs to another section and must not
 * be listed.
 */
const Test = [
  schedule('1', 'Ravi&#39;s quiz', '11', '2024/03/05 14:05:00'),
  schedule('2', 'Angles', '12', '2024/03/05 14:05:30'),
  schedule('3', 'Untagged', '0', '2024/11/20 00:07:00'),
  schedule('4', 'Undated', '11', ' '),
  { ...schedule('5', 'Of VII-B', '11', '2024/03/05 14:05:00'), ClassSectionID: '17902' },
]
const TestAsset = [{ ...owner, TestAssetID: '91', TopicID: '11' }]
/**
 * Topic 0 has no title and must not appear as a chapter. The ids run against the alphabet, which
 * shows that chapters are sorted by title.
 */
const Topic = Object.entries({ 11: 'Integers', 12: 'euclid&#39;s lines', 0: '' }).map(([TopicID, TopicTitle]) => ({
  ...owner,
  TopicID,
  TopicTitle,
}))

beforeEach(async () => {
  await resetDevice()
  setKeys({ UserID: 501, ClassSectionId: 17901, subjectId: 1701100, ScType: 'Test' })
})

test('shows the stored reports at once, and then those of the school', async () => {
  // The reply is held back so that the stored list can be checked first. Without this the refresh
  // might already have replaced it.
  const release = holdRequest('GetAssets')
  await open('AllReports', { tables: { Test, TestAsset, Topic } })
  expect(listed()).toContain('Angles')
  release()
  await expect.poll(listed).not.toContain('Angles')
  expect([listed().join(), chapters().join()]).toEqual([expect.stringContaining('Integers'), expect.stringContaining('Lines and Angles')])
})

test('a refresh in the background reports no failure and moves no schedule, unlike "Sync"', async () => {
  await open('AllReports')
  // The first visit has nothing stored, so it fetches, and `latest` is the top row of the school's
  // list.
  const [latest = '', ...others] = listed()
  // Names are stored encoded, so the name read from the screen has to be encoded again to match. A
  // later fetch will bring this row back.
  await ExecArrOfQrys([sql`delete from Test where TestName = ${StringToASCII(latest)}`])
  // `once` spends the fault on the refresh of the second visit, so that of the third visit
  // succeeds.
  await setSchoolFaults([{ fault: 'offline', operation: 'GetAssets', once: true }])
  await open('AllReports')
  // One request from the first visit and the failed one from the second. Waiting for it makes sure
  // that the fault is used up before the page opens again.
  await expect.poll(() => requests('GetAssets')).toHaveLength(2)
  await open('AllReports')
  // The returned row stands last, though it is the latest: a background refresh leaves the rows
  // already shown where they are.
  await expect.poll(listed).toEqual([...others, latest])
  expect(toasts()).toEqual([])

  await tapInMenu('Sync')
  // "Sync" takes the order of the database, so the row is back on top.
  await expect.poll(listed).toEqual([latest, ...others])
  await pageReady()
  await setSchoolFaults([{ fault: 'offline', operation: 'GetAssets' }])
  await tapInMenu('Sync')
  await expect.poll(toasts).toEqual([OFFLINE])
})

// With rows stored, the page needs no fetch to show them, and its background refresh fails without
// a toast.
describe('with a stored catalogue and no network', () => {
  beforeEach(async () => {
    goOffline()
    await open('AllReports', { tables: { Test, TestAsset, Topic } })
  })

  test('lists the schedules, the latest first', () => {
    expect(chapters()).toEqual(['All', "euclid's lines", 'Integers'])
    expect(textsOf('.reported-schedules li')).toEqual([
      'Untagged Start Date: 20 Nov 2024 | 12:07AM',
      'Angles Start Date: 5 Mar 2024 | 2:05PM',
      "Ravi's quiz Start Date: 5 Mar 2024 | 2:05PM",
      'Undated Start Date: --',
    ])
  })

  test('a chapter and the search narrow the list together', async () => {
    // The search ignores case and also covers the start line, so a date finds schedules.
    await field('Search').fill('5 MAR')
    expect(listed()).toEqual(['Angles', "Ravi's quiz"])
    // The search text outlives the change of chapter. Of the two schedules in this chapter,
    // 'Undated' has no "5 Mar" and drops out.
    await tap('Integers')
    await expect.poll(listed).toEqual(["Ravi's quiz"])
    await pageReady()
    // 'Angles' is stored, but under topic 12, so the chosen chapter hides it from the search.
    await field('Search').fill('angles')
    expect(headings()).toContain('Nothing matches')
    await tap('Clear search')
    // Clearing the search keeps the chapter: both of its schedules return, but none of the others.
    expect(listed()).toEqual(["Ravi's quiz", 'Undated'])
  })

  test('a tap hands the schedule to its report', async () => {
    await tap(/^Ravi's quiz/)
    await expectOpened('TestDetailReport')
    // The keys that the report page finds in the store: some are set when this page opens, others
    // at the tap.
    const keys = ['TestId', 'AssetId', 'AssetName', 'topicid', 'testAction', 'previousPageName', 'ReportSelectionVal'] as const
    expect(keys.map(key => store.get(key))).toEqual(['1', '91', "Ravi's quiz", '11', 'report', 'AllReports', 'TestReportTab'])
  })

  test('"Sync" fetches catalogue and schedules', async () => {
    goOnline()
    await tapInMenu('Sync')
    await expect.poll(chapters).toContain('Lines and Angles')
    await pageReady()
    expect(listed().join()).toContain('Integers')
    expect(listed()).not.toContain('Angles')
  })
})

test.each([
  ['Test', 'TestDetailReport', 'TestId'],
  ['Assignment', 'AssignmentDetailReport', 'AssignmentId'],
  ['LabActivity', 'LabActivityDetailReport', 'LabActivityId'],
  ['Lesson', 'LessonDetailReport', 'LessonId'],
] as const)('the first visit fetches the type %s, and leads to %s', async (type, report, idKey) => {
  // No tables are given, so the page has to fetch the catalogue and the schedules, one request for
  // each.
  await open('AllReports', { keys: { ScType: type } })
  expect(headings()[0]).toBe(`${type} Report`)
  expect([requests('GetAssets').length, requests(`<${type}Report`).length]).toEqual([1, 1])
  document.querySelector<HTMLElement>('.reported-schedules button')?.click()
  await expectOpened(report)
  // The fetched schedules have ids that begin with 8, so a match shows that the tapped row reached
  // the key of its own type.
  expect(store.get(idKey)).toMatch(/^8\d+$/)
})

test('offline and without chapters, it lists the schedules that other pages stored', async () => {
  goOffline()
  // Without assets and topics the catalogue counts as missing, so the page tries to fetch and
  // reports the failure. The four schedules of the section are listed all the same.
  await open('AllReports', { tables: { Test } })
  expect(toasts()).toEqual([OFFLINE])
  expect(chapters()).toEqual(['No Chapters found'])
  expect(listed()).toHaveLength(4)
})

test('assets without chapters are fetched again, and the catalogue stays if the schedules fail', async () => {
  // Just the request for schedules fails. The chapters are stored by then and stay on screen
  // beside the notice.
  await setSchoolFaults([{ fault: 'offline', operation: 'TestReports' }])
  await open('AllReports', { tables: { TestAsset } })
  expect(toasts()).toEqual([OFFLINE])
  expect(chapters()).toContain('Integers')
  expect(headings()).toContain('This list could not be loaded')
  await setSchoolFaults([])
  // The catalogue is stored now but no schedule is, which makes the page fetch again instead of
  // showing an empty list.
  await open('AllReports')
  expect(listed().length).toBeGreaterThan(0)
})

test('"Class Reports" in the classic menu forgets the last choice', async () => {
  await open('AllReports', { tables: { TestAsset, Topic }, settings: { isZORVThemeRequired: false } })
  await tapInMenu('Class Reports')
  await expectOpened('ReportsLandingPage')
  expect([store.get('ClassSectionId'), store.get('subjectId')]).toEqual(['', ''])
})

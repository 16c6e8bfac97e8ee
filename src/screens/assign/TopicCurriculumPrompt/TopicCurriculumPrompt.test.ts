/*
 * Drives the catalogue page in a browser, against filled tables and stubbed replies of the school,
 * and checks what is drawn, requested and stored. The setup before each test gives three sections
 * with different numbers of subjects. The group with a stored catalogue starts offline, so that
 * its lists come from the tables until a test goes online. Tests about timing hold a request
 * before the page opens and release it once the interim state has been checked.
 */
import { beforeEach, describe, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { fillTables, goOffline, goOnline, setSchoolFaults, toasts } from '../../../testing/device'
import { pick, pickedEntries } from '../../../testing/listPages'
import {
  expectOpened,
  field,
  headings,
  open,
  openedPages,
  pageReady,
  requests,
  resetDevice,
  setKeys,
  startOpening,
  tap,
} from '../../../testing/screen'
import { valuesOf } from '../../../testing/storedRows'
import { holdRequest } from '../../../testing/stubbedReplies'
import { textsOf } from '../../../testing/testPage'

const OFFLINE = 'No network connection please try again later'
/**
 * The keys of section VII-A and its mathematics. Rows spread this and override a key to belong to
 * another section or subject.
 */
const owner = { UserID: '501', ClassSectionID: '17901', subjectid: '1701100' }

/**
 * Leaves out rows that are in the document but hidden, as a filter does not have to remove them.
 */
const listed = () => textsOf('.assets li:not([hidden]) h3')
/**
 * Takes in a paragraph as well as the buttons, so that the notice shown in place of chapters is
 * read too.
 */
const chapters = () => textsOf('.with-chapters nav :is(button, p)')
/**
 * The exact match matters: "Assigned" would otherwise find the tab "Unassigned" as well.
 */
const filterBy = (name: string) => page.getByRole('tab', { name, exact: true }).click()

async function chooseFromMenu(asset: string, entry: string) {
  await tap(`Actions for ${asset}`)
  await tap(entry)
}

// VII-A has two subjects, VII-B only Science and VII-C none, which the last test relies on. The
// entity in the mathematics name must come out as an apostrophe.
beforeEach(async () => {
  await resetDevice()
  setKeys({ UserID: 501 })
  await fillTables({
    ClassSection: ['A', 'B', 'C'].map((name, index) => ({
      UserID: '501',
      ClassSectionID: `1790${index + 1}`,
      ClassSectionName: `VII-${name}`,
      isUserTaged: 1,
    })),
    Subject: [
      { ...owner, subjectid: '1702100', subjectname: 'Science' },
      { ...owner, subjectname: 'Rama&#39;s mathematics' },
      { ...owner, ClassSectionID: '17902', subjectid: '1702100', subjectname: 'Science' },
    ].map(subject => ({ ...subject, isUserTaged: 1 })),
  })
})

test.each(['GetAssets', 'TestReports'])(
  'left while its first fetch waits for %s, stores no catalogue of which nothing is assigned',
  async operation => {
    const release = holdRequest(operation)
    await startOpening('TopicCurriculumPrompt')
    // Waits until the request is under way, since leaving earlier would not test an interrupted
    // fetch.
    await expect.poll(() => requests(operation)).not.toEqual([])
    await tap('Back')
    await expectOpened('Dashboard')
    // Read while the reply is still held, so the table must be empty at this moment and not just
    // after a later clean-up.
    expect(await valuesOf(sql`select TestAssetName from TestAsset`)).toEqual([])
    release()
    await pageReady()
  },
)

describe('with a stored catalogue', () => {
  const asset = (TestAssetID: string, TestAssetName: string, createdBy: string, TopicID: string) => ({
    ...owner,
    TestAssetID,
    TestAssetName,
    createdBy,
    TopicID,
  })
  // Asset 3 is in two chapters and must be listed once. "Vendor" is none of the creators that have
  // a tab, so asset 5 can appear only while that filter is on "All".
  const TestAsset = [
    asset('1', 'Zero', 'Pedagogist', '11'),
    asset('2', 'angles', 'Pedagogist', '12'),
    asset('3', 'Mine', 'Me', '11'),
    asset('3', 'Mine', 'Me', '12'),
    asset('4', 'Borrowed', 'Shared', '0'),
    asset('5', 'Unknown', 'Vendor', '11'),
  ]
  // The repeated chapter must appear once and the one without a title not at all.
  const Topic = [
    ['11', 'Integers'],
    ['11', 'Integers'],
    ['12', 'geometry'],
    ['0', ''],
  ].map(([TopicID, TopicTitle]) => ({ ...owner, TopicID, TopicTitle }))
  // Both schedules of asset 1 are in VII-B while the page shows VII-A: the count spans all current
  // sections, hence "Assigned 2".
  const Test = ['81', '82'].map(TestId => ({ ...owner, ClassSectionID: '17902', TestId, ScheduleId: TestId, AssetId: '1' }))
  // The stored type and section match nothing on offer, so the page has to fall back to "Test" and
  // the first section.
  const openStored = () =>
    open('TopicCurriculumPrompt', { tables: { TestAsset, Topic, Test }, keys: { ScType: 'Quiz', ClassSectionId: 5 } })

  beforeEach(goOffline)

  test('lists the tests of the first section and subject without a network', async () => {
    await openStored()
    expect(pickedEntries()).toEqual(['VII-A', "Rama's mathematics", 'Test'])
    expect(chapters()).toEqual(['All', 'geometry', 'Integers'])
    // Sorted by creator first (Me, Pedagogist, Shared, Vendor), then by name regardless of case,
    // which puts "angles" before "Zero".
    expect(listed()).toEqual(['Mine', 'angles', 'Zero', 'Borrowed', 'Unknown'])
    expect(textsOf('.assets small')).toEqual(['Assigned 2'])
  })

  // The search also covers the label "Assigned 2": "sign" and "N" find "Zero" through it, although
  // its name contains neither. "zero" under "Self-Created" finds nothing, because that asset's
  // creator is "Pedagogist".
  test.each([
    [['Assigned'], '', ['Zero']],
    [['Unassigned', 'Recommended'], '', ['angles']],
    [['Shared'], '', ['Borrowed']],
    [[], 'sign', ['Zero']],
    [['Recommended'], 'N', ['angles', 'Zero']],
    [['Self-Created'], 'zero', []],
  ])('filters by %j and the text "%s"', async (tabs, text, names) => {
    await openStored()
    for (const name of tabs) await filterBy(name)
    await field('Search').fill(text)
    expect(listed()).toEqual(names)
    expect(headings().includes('Nothing matches')).toBe(!names.length)
  })

  // Chapter 11 holds "Mine", "Zero" and "Unknown". The kept "e" hides the last, and clearing it
  // shows that the creator filter is back on "All".
  test('another chapter resets the filters and keeps the search', async () => {
    await openStored()
    await filterBy('Shared')
    await field('Search').fill('e')
    await tap('Integers')
    await expect.poll(listed).toEqual(['Mine', 'Zero'])
    await tap('Clear search')
    expect(listed()).toEqual(['Mine', 'Zero', 'Unknown'])
  })

  test('offline, only "Manage" leaves the page', async () => {
    await openStored()
    await chooseFromMenu('Mine', 'Assign')
    await expect.poll(toasts).toEqual([OFFLINE])
    await chooseFromMenu('Mine', 'Preview')
    await chooseFromMenu('Mine', 'Manage')
    await expectOpened('ManageTest')
    // The chapter is 12 and not 11, since the later of the two rows of "Mine" wins.
    expect([store.get('AssetId'), store.get('AssetName'), store.get('topicid')]).toEqual(['3', 'Mine', '12'])
  })

  // Without chapters the catalogue counts as not stored, so the page fetches before it draws.
  // After the failure it still reads the asset table: six rows, of which two are the same asset,
  // make five.
  test('assets whose chapters a synchronisation deleted are fetched again, and listed under "All" if that fails', async () => {
    goOnline()
    await setSchoolFaults([{ fault: 'offline', operation: 'GetAssets' }])
    await open('TopicCurriculumPrompt', { tables: { TestAsset } })
    expect(toasts()).toEqual([OFFLINE])
    expect(requests('TestReports')).toEqual([])
    expect(chapters()).toEqual(['All'])
    expect(listed()).toHaveLength(5)
  })

  test('shows the stored assets at once, and then those of the school', async () => {
    goOnline()
    // Held before the page opens, so that the stored list can be seen before the reply replaces
    // it.
    const release = holdRequest('GetAssets')
    await openStored()
    expect(listed()).toContain('Zero')
    release()
    await expect.poll(listed).toContain('Quick check: Integers')
    expect(listed()).not.toContain('Zero')
  })

  test('"Sync" replaces the stored assets', async () => {
    await openStored()
    goOnline()
    await tap('Menu')
    await tap('Sync')
    await expect.poll(listed).toContain('Quick check: Integers')
    expect(listed()).not.toContain('Zero')
    await pageReady()
  })
})

test.each([
  ['Test', /Integers/, 'instruction'],
  ['Assignment', /A week of temperatures/, 'PreviewAssignment'],
  ['Lab Activity', /Folding fractions/, 'PreviewLabActivity'],
  ['Lesson', /Numbers below zero/, 'PreviewLesson'],
] as const)('fetches the catalogue and schedules of the type %s, and previews an asset', async (type, name, preview) => {
  // Stale values from an earlier preview, which the new one must overwrite.
  await open('TopicCurriculumPrompt', { keys: { AssetRefId: 'earlier', AssetNodeId: 'earlier', typeOfTestPreview: 'inclass' } })
  await pick('Type', type)
  await filterBy('Assigned')
  // The fallback name matches no menu, so a missing asset fails the test at the tap.
  await chooseFromMenu(listed().find(each => name.test(each)) ?? 'none', 'Preview')
  await expectOpened(preview)
  // The type is stored without the space of its label: "Lab Activity" becomes "LabActivity".
  expect([store.get('ScType'), store.get('previousPageName')]).toEqual([type.replace(' ', ''), 'TopicCurriculumPrompt'])
  if (type === 'Test') expect(store.get('typeOfTestPreview')).toBe('')
  if (type === 'Assignment') expect([store.get('AssetRefId'), store.get('AssetNodeId')]).toEqual([store.get('AssetId'), '170101'])
})

// The chapter read here for VII-C is the notice's paragraph. The empty list shows that the assets
// of VII-B are gone.
test('another section starts on its own subject, and one without subjects shows nothing of the last', async () => {
  await open('TopicCurriculumPrompt')
  await pick('Class', 'VII-B')
  expect([store.get('ClassSectionId'), store.get('subjectId'), store.get('SubjectName')]).toEqual(['17902', '1702100', 'Science'])
  expect(chapters()).toContain('Nutrition in Plants')
  await pick('Class', 'VII-C')
  expect([chapters(), listed(), openedPages()]).toEqual([['No Chapters found'], [], []])
})

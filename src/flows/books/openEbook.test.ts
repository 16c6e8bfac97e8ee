/*
 * Runs openEbook against stored files and table rows, and judges it by the pages opened, the
 * questions asked, the requests sent and the usage records left behind. The setup before each test
 * gives a book that opens without questions; a test then adds the one row or answer that changes
 * the course. The later tests follow the reading time from the provisional record at opening,
 * through closing, to the release of abandoned records.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { ShownFailure } from '../../base/failure'
import type { Row } from '../../base/schema/schema'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { selectRecords } from '../../database/access'
import { storeFile } from '../../device/files/fileJobs'
import { fillTables } from '../../testing/device'
import { openedPages, requests, resetDevice, setKeys, spies } from '../../testing/screen'
import { openEbook } from './openEbook'
import { endAbandonedReadingTimes, updateEbookEndTime } from './readingTime'

const REPOSITORY = '/storage/BriselVelmonta'
/**
 * The space, & and # in this path would break an address in which it was not encoded.
 */
const BOOK = `${REPOSITORY}/ClassIX/Science/Acids & Bases #1/1/book.html`
const SEPARATE = '/storage/.QuilnRepository/.Resources/9/sheet.pdf'
const SUPPORT = ['framework/a.js', 'shell/a.js', 'activitiesCommon/a.js', 'SupportingFiles/a.js', 'app-initializer.js']

type Resource = Partial<Row<'LessonResources'>>

/**
 * These values meet the conditions of the query in hasChapterResources, so a row built on them
 * counts as a resource of the book's chapter unless a test overrides one.
 */
const inChapter = { UserId: '501', PlanClassId: '1902', TopicId: '190201', IsShared: '1', IsDisplay: 1, IsPreLoadedAsset: 1 }
/**
 * No file is stored at this path, which is what makes openEbook ask its questions.
 */
const missingFilm: Resource = { ...inChapter, assetId: '2', Downloaded: '0', respath: 'ClassIX/gone.mp4' }

beforeEach(async () => {
  await resetDevice()
  const files = [BOOK, SEPARATE, ...SUPPORT.map(path => `${REPOSITORY}/${path}`)]
  await Promise.all(files.map(path => storeFile(path, new Blob(['x']))))
  // Another subject and chapter are selected, as after a scan.
  setKeys({ UserID: 501, preLoadedDirectoryPath: REPOSITORY, subjectId: '1701', ChapterDropDown: '170101', ClassName: 'VII' })
  // The book's own row is an Ebook, which hasChapterResources leaves out, so by itself it raises
  // no question. Without a packageAssetId it also causes no progress request.
  await fillTables({ LessonResources: [{ ...inChapter, assetId: '1', Downloaded: '1', WorkBookType: 'Ebook', respath: 'book.html' }] })
})

const open = (path = BOOK) => openEbook({ path, assetId: '1', scheduleUserId: '0' })
const pageNames = () => openedPages().map(address => address.split('?')[0])
/**
 * Each row holds a JSON array of intervals; they are joined into one list across the rows.
 */
const intervals = async () =>
  (await selectRecords<{ trackedTime: string }>(sql`select * from ContentUsageTracking`)).flatMap(row => JSON.parse(row.trackedTime))

test('hands the player the whole path', async () => {
  await open()
  // Parsing the query again proves the encoding: a bare & would end `url` after "Acids ".
  const input = Object.fromEntries(new URLSearchParams(openedPages()[0]?.split('?')[1]))
  expect(input).toEqual({ url: BOOK, userID: '501', scheduleUserID: '0', assetID: '1' })
})

test('opens the book when the request for its progress hangs', async () => {
  // The packageAssetId is needed here, as launchEbook skips the progress request without one.
  await fillTables({ LessonResources: [{ ...inChapter, assetId: '1', Downloaded: '1', WorkBookType: 'Ebook', packageAssetId: '12' }] })
  spies.send.mockReturnValueOnce(new Promise(() => {}))
  // The faked timers also move along with real time, so that a short wait elsewhere in the opening
  // can still end.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true })
  onTestFinished(() => void vi.useRealTimers())
  const opening = open()
  // The eight seconds start to run only once launchEbook asks for the progress. Advancing the
  // timers before that would leave the opening waiting.
  await expect.poll(() => requests('GeteBookProgression')).toHaveLength(1)
  vi.advanceTimersByTime(8000)
  await opening
  expect(pageNames()).toEqual(['ScoPlayerLoader'])
})

test('asks for the progress of a book without a content structure as the device sends it', async () => {
  await fillTables({ LessonResources: [{ ...inChapter, assetId: '1', Downloaded: '1', WorkBookType: 'Ebook', packageAssetId: '12' }] })
  await open()
  // The row has no contentStructureAssestId, so findBook puts the asset id 1 in its place.
  expect(requests('GeteBookProgression').join()).toContain('CourseAssetID="12" CSAssetID="1"')
})

// Each row changes the missing film so that one rule drops it or finds its file: a web link needs
// no file, SEPARATE is stored, and the others fail a condition of the query. The last belongs to
// the selected chapter 170101, not to the book's 190201.
test.each<[string, Resource]>([
  ['a web link', { respath: 'ClassIX/https://demo.school/a.html' }],
  ['a separate download that is there', { respath: SEPARATE, IsPreLoadedAsset: 0 }],
  ['a workbook', { AssetSubTypeCode: 'RAB002' }],
  ['augmented reality', { AssetSubTypeCode: 'ARC002' }],
  ['a deleted resource', { TransactionType: 'D' }],
  ['the selected chapter', { PlanClassId: '1701', TopicId: '170101' }],
])('asks nothing about %s', async (_, resource) => {
  await fillTables({ LessonResources: [{ ...missingFilm, ...resource }] })
  await open()
  expect(spies.confirm).not.toHaveBeenCalled()
  expect(pageNames()).toEqual(['ScoPlayerLoader'])
})

const [CANCEL, OK] = [1, 2]

// The first answer is to the download question, the second to the question about playing without
// it. Cancelling both counts as wanting the download: false || !false is true, so the resources
// list opens.
test.each([
  [[OK], 'LearningResourcedata'],
  [[CANCEL, CANCEL], 'LearningResourcedata'],
  [[CANCEL, OK], 'ScoPlayerLoader'],
])('with a missing film, the answers %j lead to %s', async (answers, pageName) => {
  await fillTables({ LessonResources: [missingFilm] })
  for (const answer of answers) spies.confirm.mockResolvedValueOnce(answer)
  await open()
  expect(pageNames()).toEqual([pageName])
})

// For a pre-primary class ChapterDropDown takes the plan id 1902 instead of the topic id 190201,
// because the picker there lists subjects.
test.each([
  ['Primary', '190201'],
  ['Pre-KG', '1902'],
])("the resources list opens at the book's chapter in a %s class", async (classType, ChapterDropDown) => {
  await fillTables({
    LessonResources: [missingFilm],
    ClassSection: [{ UserID: '501', ClassSectionID: '19901', ClassId: '19', ClassName: 'IX' }],
    Subject: [{ UserID: '501', ClassSectionID: '19901', planclasid: '1902', subjectname: 'Science', classType }],
    Topic: [{ TopicID: '190201', themeId: '5' }],
    Theme: [{ themeId: '5', ThemeName: 'Animals' }],
  })
  await open()
  expect({ ...localStorage }).toMatchObject({
    ...{ ClassSectionId: '19901', ClassName: 'IX', subjectId: '1902', SubjectName: 'Science', ThemeName: 'Animals' },
    // "Assign" looks there for the plan of a pre-primary class.
    ClassSectionIdDropDown: '19901',
    ...{ classType, ChapterDropDown, NavigatedFromMyBook: 'MyBooksData' },
  })
})

test('closing a book ends its own record; one that was never closed keeps its minute', async () => {
  const minute = { trackingStartTime: '2020-01-01 10:15:00', trackingEndTime: '2020-01-01 10:16:00' }
  // The order of the keys matters: the updates find records by matching the JSON text, which has
  // to begin with trackingStartTime and end with "Update".
  const abandoned = { ...minute, endtime: 'Update' }
  await fillTables({ ContentUsageTracking: [{ UserID: '501', assetID: '1', trackedTime: JSON.stringify([abandoned]) }] })
  await open()
  const [, provisional] = await intervals()
  expect(Date.parse(provisional.trackingEndTime) - Date.parse(provisional.trackingStartTime)).toBe(60_000)

  // Only the record that starts at ebookStartTime is ended, so the abandoned one from 2020 stays
  // untouched.
  await updateEbookEndTime()
  const closed = { trackingStartTime: store.get('ebookStartTime'), trackingEndTime: expect.any(String) }
  expect(await intervals()).toEqual([abandoned, closed])
  // Removing endtime turns the abandoned interval into `minute`. The closed one no longer contains
  // "Update" and is passed over.
  await endAbandonedReadingTimes()
  expect(await intervals()).toEqual([minute, closed])
})

// launchEbook decrypts before it calls startReadingTime, so a failure there comes before both the
// record and the redirect. Swapping the two would leave a minute of reading for a book that never
// opened.
test('a book that cannot be decrypted leaves no record', async () => {
  await expect(open(`${REPOSITORY}/gone.html`)).rejects.toBeInstanceOf(ShownFailure)
  expect([await intervals(), openedPages()]).toEqual([[], []])
})

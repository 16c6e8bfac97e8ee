/*
 * Opens the page of a chapter's learning resources and checks which resources it lists, what
 * download state their cards show and what a tap starts. The connection, the school's answers and
 * the downloader are replaced by spies, so a test can cut the network, hold a download in progress
 * or let a synchronisation fail. Download progress is read from the data-download attribute of the
 * cards: "0" is missing, "1" present and "2" in progress.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { ResourceTable } from '../../../base/schema/resourceTables'
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { APP_SYNC_FALIED, APP_SYNC_REACHED_MESSAGE, ERROR_NETWORK_NOT_AVAILABLE } from '../../../base/text/messages'
import { selectRecords } from '../../../database/access'
import { storeFile } from '../../../device/files/fileJobs'
import { contentRepository } from '../../../device/files/storagePaths'
import { services } from '../../../device/services'
import { reportChange } from '../../../flows/resources/downloadState'
import { fillTables, toasts } from '../../../testing/device'
import {
  alerts,
  button,
  doubleTap,
  expectOpened,
  headings,
  open,
  pageReady,
  requests,
  resetDevice,
  setKeys,
  spies,
  tap,
} from '../../../testing/screen'
import '../../../ui/theme/base.css'

type Resource = Partial<Row<'LessonResources'>>

const isOnline = vi.spyOn(navigator, 'onLine', 'get')
const supportingFiles = vi.spyOn(services.Downloader, 'CheckPreLoadedContentSupportingFilesExistance')
const sync = vi.spyOn(services.Downloader, 'Sync')

// The last synchronisation is set to now, so that none is demanded unless a test makes it old.
// Both chapters are top-level topics of subject 1702, and the page opens on the first.
beforeEach(async () => {
  await resetDevice()
  supportingFiles.mockResolvedValue('Exist')
  setKeys({ UserID: 501, subjectId: 1702, classType: 'Primary', isPreLoadedAssetsRequired: 1, preLoadedDirectoryPath: contentRepository() })
  await fillTables({
    UserActivity: [{ UserID: 501, LastSyncTime: String(Date.now()) }],
    Topic: ['170201', '170202'].map(TopicID => ({
      TopicID,
      UserID: '501',
      subjectid: '1702',
      ParentId: 0,
      TopicTitle: `Chapter ${TopicID}`,
    })),
  })
})

/** Opens the page on resources of the first chapter. A resource's name is also its asset id, code and file name. */
function openWith(resources: Record<string, Resource>, opening: Parameters<typeof open<'LearningResourcedata'>>[1] = {}) {
  // A resource that is listed and not yet downloaded. The row of a test is spread last, so it can
  // override any of these values.
  const listed = {
    UserId: '501',
    PlanClassId: '1702',
    TopicId: '170201',
    IsShared: '1',
    IsDisplay: 1,
    IsPreLoadedAsset: 1,
    Downloaded: '0',
  }
  // The position in the object becomes orderId, so the cards are expected in the order in which a
  // test writes them.
  const LessonResources = Object.entries(resources).map(([name, row], orderId) => ({
    ...listed,
    ...{ resname: name, assetId: name, AssetCode: name, respath: `ClassVII/${name}.pdf`, orderId },
    ...row,
  }))
  // Sets the tables after the caller's options, so tables given there would be replaced.
  return open('LearningResourcedata', { ...opening, tables: { LessonResources } })
}

const cardElements = () => [...document.querySelectorAll<HTMLElement>('.resource-card')]
const titles = () => cardElements().map(card => card.querySelector('.title')?.textContent)
const states = () => cardElements().map(card => card.dataset.download)
/**
 * Reads the asset ids from the sent envelopes, in the order of sending. An asset asked for twice
 * appears twice.
 */
const requestedAssets = () => requests('<LearningResources>').map(envelope => /assetids="(\w+)"/.exec(envelope)?.[1])

/** Leaves every request from now on unanswered, so that downloads stay in progress. */
const holdRequests = () => spies.send.mockReturnValue(new Promise(() => {}))

/**
 * One resource for each rule of the list. The nulls of "untyped" must pass, which works because
 * the query says "is not", while a plain inequality with null would drop the row. "again" repeats
 * the asset code of "standard" and gives way to it. The user matters for own resources but not for
 * standard ones, so "ofAnotherUser" is listed and "ownOfAnotherUser" is not.
 */
const ofAllKinds = {
  standard: { CreatedBy: 'standard' },
  untyped: { WorkBookType: null, AssetSubTypeCode: null, TransactionType: null },
  ofAnotherUser: { UserId: '502' },
  again: { AssetCode: 'standard' },
  noExtension: { respath: 'ClassVII/folder' },
  deleted: { TransactionType: 'D' },
  hidden: { IsDisplay: 0 },
  ofAStage: { IsShared: '0' },
  ofAnotherChapter: { TopicId: '170202' },
  ebook: { WorkBookType: 'Ebook' },
  workbook: { AssetSubTypeCode: 'RAB002' },
  own: { CreatedBy: 'My', resname: 'Meera&#39;s' },
  ownOfAnotherUser: { CreatedBy: 'My', UserId: '502' },
}

// Coming from the hub puts the own set back to the recommended one, and coming from the books
// keeps it. The last column is the number of "Download chapter" buttons, which the own set does
// not have.
test.each([
  ['LessonandLearning', ['standard', 'untyped', 'ofAnotherUser'], 1],
  ['MyBooksData', ["Meera's"], 0],
])('coming from %s with the own set chosen, it lists %j', async (redirectTo, listed, downloadButtons) => {
  await openWith(ofAllKinds, { keys: { redirectTo, recommendedLearningResourceContent: 1, LearningResourceCreatedBy: 'My' } })
  expect(titles()).toEqual(listed)
  expect(button('Download chapter').elements()).toHaveLength(downloadButtons)
})

// The stored chapter 170202 is opened, while the resource belongs to 170201.
test('a chapter without resources shows the empty state', async () => {
  await openWith({ first: {} }, { keys: { ChapterDropDown: 170202 } })
  expect(headings()).toContain('No resources yet')
})

// With the setting on, a stored "1" is checked against the files, so "gone" falls back to "0".
// With it off, "gone" keeps its state. The interrupted download becomes "0" and the link stays "1"
// in both cases.
test.each([
  [1, ['1', '0', '1', '0']],
  [0, ['1', '1', '1', '0']],
])('with preloaded assets set to %i, the stored states become %j', async (isPreLoadedAssetsRequired, expected) => {
  await storeFile(`${contentRepository()}/ClassVII/present.pdf`, new Blob(['pdf']))
  const link = { Downloaded: '1', IsPreLoadedAsset: 0, respath: 'https://demo.school/page.html' }
  const resources = { present: { Downloaded: '1' }, gone: { Downloaded: '1' }, link, interrupted: { Downloaded: '2' } }
  await openWith(resources, { keys: { isPreLoadedAssetsRequired } })
  expect(states()).toEqual(expected)
  // The corrected states must be written to the table as well as shown.
  expect((await selectRecords(sql`select Downloaded from LessonResources order by Id`)).map(row => row.Downloaded)).toEqual(expected)
  // The setting doubles as the expected number of buttons: with 0 there is none, although
  // "interrupted" is still missing.
  expect(button('Download chapter').elements()).toHaveLength(isPreLoadedAssetsRequired)
})

// The row says "0" by default, and the card must show "1" all the same.
test('a web link has nothing to download, whatever is stored', async () => {
  await openWith({ link: { respath: 'https://demo.school/page.html' } })
  expect([states(), button('Download chapter').query()]).toEqual([['1'], null])
})

test('only a download of the same table and asset id changes a card, and the last one hides the chapter button', async () => {
  const finishDownload = (assetId: string, table: ResourceTable) => reportChange({ table, assetId, state: 1 })
  // Asset id, asset code and schedule id all differ, so a match on the wrong column would show.
  // The first report has the right id but another table.
  await openWith({ 7: { AssetCode: '8', scheduleUserId: '9' } })
  finishDownload('7', 'Atlas')
  finishDownload('8', 'LessonResources')
  finishDownload('9', 'LessonResources')
  expect(states()).toEqual(['0'])
  finishDownload('7', 'LessonResources')
  expect(states()).toEqual(['1'])
  expect(button('Download chapter').query()).toBeNull()
})

// Both taps of the double tap land on the same card and must lead to a single request. The later
// tap finds the card in progress and puts it back to "0", while the other download goes on.
test('a double tap does not cancel the download that it starts, and a later tap does', async () => {
  await openWith({ tapped: {}, other: {} })
  holdRequests()
  await doubleTap('.resource-card .body', () => expect.poll(requestedAssets).toEqual(['tapped']))
  await tap(/other/)
  await expect.poll(requestedAssets).toEqual(['tapped', 'other'])
  expect(states()).toEqual(['2', '2'])
  await tap(/tapped/)
  await expect.poll(states).toEqual(['0', '2'])
})

// The second card is tapped while the chapter download runs, and the chapter button is then tapped
// again. No asset may be requested twice. The ids are sorted because their order is not the point
// here.
test('the chapter download starts each missing card once, and leaves one alone that the teacher has started', async () => {
  await openWith({ first: {}, second: {}, third: {} })
  holdRequests()
  await tap('Download chapter')
  await tap(/second/)
  await tap('Download chapter')
  await expect.poll(() => requestedAssets().sort()).toEqual(['first', 'second', 'third'])
  expect(states()).toEqual(['2', '2', '2'])
})

test('offline, the chapter download says so and starts nothing', async () => {
  await openWith({ first: {} })
  isOnline.mockReturnValue(false)
  await tap('Download chapter')
  await expect.poll(toasts).toEqual([ERROR_NETWORK_NOT_AVAILABLE])
  expect(states()).toEqual(['0'])
})

// The network goes while the first request is unanswered, so the second asset is never asked for.
// The next tap requests "fifth" and does not repeat "fourth".
test('a chapter download that loses the network goes on from where it stopped at the next tap', async () => {
  await openWith({ fourth: {}, fifth: {} })
  holdRequests()
  await tap('Download chapter')
  await expect.poll(requestedAssets).toEqual(['fourth'])
  isOnline.mockReturnValue(false)
  await expect.poll(toasts).toEqual([ERROR_NETWORK_NOT_AVAILABLE])
  isOnline.mockReturnValue(true)
  await tap('Download chapter')
  await expect.poll(requestedAssets).toEqual(['fourth', 'fifth'])
})

test('augmented reality downloads by itself, and a flash card does not', async () => {
  // Held before the page opens, because the download starts without a tap.
  holdRequests()
  await openWith({ flashCard: { AssetSubTypeCode: 'ARC001-FlashCard' }, scene: { AssetSubTypeCode: 'ARC002' } })
  await expect.poll(requestedAssets).toEqual(['scene'])
  // The scene's card has no data-download attribute, hence undefined.
  expect(states()).toEqual(['0', undefined])
})

test.each([
  ['android', ['https://demo.school/model.html']],
  ['ios', []],
] as const)('on %s a 3D card opens %j', async (platform, addresses) => {
  const model = { AssetSubTypeCode: 'ARC003', WorkBookType: '3D', Downloaded: '1', IsPreLoadedAsset: 0 }
  await openWith({ model: { ...model, respath: 'https://demo.school/model.html' } }, { settings: { platform } })
  await tap(/model/)
  // Lets the tap take effect first. On iOS the expected list is empty, and a check made too early
  // would pass without proving anything.
  await pageReady()
  await expect.poll(() => spies.openWindow.mock.calls.map(([[{ address }]]) => address)).toEqual(addresses)
})

// The teacher moves to the other chapter, and going back must still restore 170201, the chapter of
// the book. The hint is expected once although two chapters were shown, and the mark of the book
// is cleared on leaving.
test('sent by a book, it gives its hint once and goes back to the chapter of the book', async () => {
  await openWith({ first: {} }, { keys: { NavigatedFromMyBook: 'MyBooksData', ChapterDropDown: 170201 } })
  const picker = document.querySelector<HTMLSelectElement>('#Chapter')
  if (picker) picker.selectedIndex = 1
  // Setting selectedIndex from code fires no event, so the page has to be told of the change.
  picker?.dispatchEvent(new Event('change'))
  await expect.poll(headings).toContain('No resources yet')
  await tap('Back')
  await expectOpened('MyBooksData')
  expect(toasts()).toEqual(['Please download all Learning resources in this chapter to play Ebook seamlessly.'])
  expect([store.get('ChapterDropDown'), store.get('NavigatedFromMyBook')]).toEqual(['170201', ''])
})

test('the list is drawn after a demanded synchronisation has failed', async () => {
  // One millisecond after the epoch, so the last synchronisation is long overdue and the page
  // demands a new one.
  await selectRecords(sql`update UserActivity set LastSyncTime = '1'`)
  sync.mockRejectedValue(new Error('The synchronisation failed.'))
  await openWith({ first: {} })
  // The demand comes first and the failure second. Neither may keep the stored resources from
  // being listed.
  expect(alerts()).toEqual([APP_SYNC_REACHED_MESSAGE, APP_SYNC_FALIED])
  expect(titles()).toEqual(['first'])
})

/*
 * Tests the lesson preview page through what a user sees and does: a test sets up tables and
 * stored keys, opens the page, taps controls and checks the texts, keys, messages or pages that
 * follow. `openLesson` builds plan 77 from stage markup and resource rows, and `resource` supplies
 * rows that belong to that plan. Spies on the device services let a test hold back a call or check
 * that it was made. The device is reset before each test, so a test that needs earlier state opens
 * the page twice itself.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { RESOURCES_FOLDER } from '../../../base/files/paths'
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { escapeXml } from '../../../base/wire/xml'
import { ExecArrOfQrys } from '../../../database/access'
import { storeFile } from '../../../device/files/fileJobs'
import { periodFolder } from '../../../device/files/storagePaths'
import { services } from '../../../device/services'
import { downloadIfMissing } from '../../../flows/resources/openResource'
import { pageHandlers } from '../../../frame/lifecycle/page'
import { getRunningDownloads } from '../../../plugin/Downloader'
import { changeAtSchool, goOffline, setSchoolFaults, toasts } from '../../../testing/device'
import {
  alerts,
  button,
  expectOpened,
  headings,
  open,
  openedPages,
  pageReady,
  requests,
  resetDevice,
  spies,
  tap,
  tapAgain,
} from '../../../testing/screen'
import { textsOf } from '../../../testing/testPage'

/**
 * A spy without a replacement still calls through, so downloads and the network check run as usual
 * except where a test overrides a single call.
 */
const download = vi.spyOn(services.Downloader, 'downloadFileWithRequestKey')
const network = vi.spyOn(services.NetworkStatusPlugin, 'NetworkStatusPlugin')
const viewer = vi.spyOn(services.openHtmlIFile, 'openHtmlIFile')

beforeEach(async () => {
  await resetDevice()
  // Gives the viewer an immediate answer without tracking history, so that a test which opens a
  // resource does not wait for a real viewer.
  viewer.mockResolvedValue({ userID: '501', suID: '0', assetID: '1', TrackingHistory: [] })
})

type Resource = Partial<Row<'LessonResources'>>
/**
 * The options that `open` takes as its second argument, derived so that they follow its signature.
 */
type Opening = NonNullable<Parameters<typeof open>[1]>

/**
 * The defaults pass every condition of the page's query: plan 77, a path with a dot, no deletion
 * mark and no period. `columns` is spread last and overrides them. The resource id follows from
 * the asset id, "1" giving "r1", so two calls with the same asset id describe the same resource.
 */
const resource = (assetId: string, columns: Resource = {}): Resource => ({
  LessonPlanAssetId: '77',
  ScheduleDetailId: '',
  UserId: '501',
  resid: `r${assetId}`,
  assetId,
  resname: `Asset ${assetId}`,
  respath: 'a/b.pdf',
  resType: 'Digital Assets',
  code: 'E0011',
  orderId: 1,
  Downloaded: '0',
  ...columns,
})

/**
 * Holds only what differs between tests; `openLesson` fills in the rest.
 */
interface Plan extends Pick<Opening, 'keys' | 'settings'> {
  stages?: string
  header?: string
  resources?: Resource[]
}

/**
 * The id 77 must agree between the stored key and the tables, since the page finds its rows by it.
 * `keys` is spread last, so a test can replace a default such as the chapter. The plan's name is
 * stored with an escaped apostrophe, which has to arrive decoded, and the "LO1" row has an empty
 * title, which the page's query drops.
 */
const openLesson = ({ stages = '<E0011>Begin</E0011>', header = '', resources = [], keys, settings }: Plan) =>
  open('LessonPreview', {
    settings,
    keys: { UserID: 501, lessonPlanAssetId: 77, ChapterDropDown: 12, chapterName: '1. Heat', academicEndDate: '2099/03/31', ...keys },
    tables: {
      LessonPlanAsset: [{ LessonPlanId: '77', LessonPlanname: 'Tara&#39;s spoon' }],
      UserDefineMetadata: [{ packageId: '77', text: `<metadata>${header}<resourcecategory>${stages}</resourcecategory></metadata>` }],
      MetadataSkills: [
        { PackageID: 77, Code: 'SK1', Title: 'Observing' },
        { PackageID: 77, Code: 'LO1', Title: '' },
      ],
      LessonResources: resources,
    },
  })

const stageTitles = () => textsOf('.stage-area nav button')
const resourceNames = () => textsOf('.resource-rows .name')
/**
 * Lists enabled buttons by their labels, so a disabled control is missing here just like an absent
 * one.
 */
const controls = () => [...document.querySelectorAll('.resource-rows button:enabled')].map(control => control.ariaLabel)
/**
 * Takes `address` from the first argument of each call.
 */
const openedAddresses = () => spies.openWindow.mock.calls.map(([[{ address }]]) => address)
/**
 * Copies the entries into a plain object, so that they can be matched against expected keys.
 */
const storedKeys = () => ({ ...localStorage })

// The same markup gets its titles from the class: E0016 is "Homework" in class III but "Fun At
// Home" in class II, while the other two class types number their stages as days or periods.
test.each([
  [{ ClassName: 'III' }, ['01 Warm Up', '02 Homework']],
  [{ ClassName: 'II' }, ['01 Warm Up', '02 Fun At Home']],
  [{ classType: 'Pre-KG' }, ['01 Day 1', '02 Day 2', '03 Day 3']],
  [{ classType: 'Higher Secondary' }, ['01 Period 1', '02 Period 2', '03 Period 3']],
])('with %o the stages are %j', async (keys, titles) => {
  // E0011 occurs twice. The expected result has it once, at its first position but with the text
  // of its last element, "New".
  await openLesson({ keys, stages: '<E0011>Old</E0011><E0012 duration=" "/><E0013/><E0016/><E0011>New</E0011>' })
  expect([stageTitles(), textsOf('.stage-description')]).toEqual([titles, ['New']])
})

test('a stage shows its text, notes and resources together, and is open again after a preview', async () => {
  // The rows of E0012 each try one rule of the query. Asset 3 comes before asset 2 by `orderId`;
  // its copy with a null order sorts last and is dropped as a duplicate. Assets 4, 5 and 6 are
  // left out for a deletion mark, a path without a dot and a live class period.
  await openLesson({
    stages: `<E0011 questionsasked=" "/><E0012 questionsasked="Why?" CommonErrors="Signs">${escapeXml('<p>3 &lt; 5</p>')}</E0012>`,
    resources: [
      resource('1'),
      resource('2', { code: 'E0012', resname: '&lt;b&gt;Second', orderId: 2 }),
      resource('3', { code: 'E0012' }),
      resource('3', { code: 'E0012', ScheduleDetailId: '9', resname: 'Copy of a period', orderId: null }),
      resource('4', { code: 'E0012', TransactionType: 'D' }),
      resource('5', { code: 'E0012', respath: '/' }),
      resource('6', { code: 'E0012', ScheduleDetailId: '9', ExtractedDirPath: periodFolder(RESOURCES_FOLDER, '9') }),
    ],
  })
  // The first stage has a `questionsasked` of one space, which must not add a heading.
  expect([headings(), resourceNames()]).toEqual([['Chapter: 1. Heat', "Tara's spoon", 'Warm Up'], ['Asset 1']])
  await tap('02 Procedure')
  expect(headings().slice(2)).toEqual(['Procedure', 'Questions that can be asked', 'Common Errors:'])
  expect([textsOf('.stage-description'), resourceNames()]).toEqual([['3 < 5'], ['Asset 3', '<b>Second']])
  // Opened again without options, the page finds its stage through the stored `activeStageId`.
  await open('LessonPreview')
  expect(headings()[2]).toBe('Procedure')
})

// Without stages the list of stages is undefined and every resource passes, even one with a null
// code. With only unknown codes the list is empty instead, so no stage is open and no resource
// matches.
test.each([
  ['without stages lists all its resources', '', ['Asset 1', 'Asset 2']],
  ['with only unknown stages lists none', '<E0099/>', []],
])('a plan %s', async (_, stages, names) => {
  await openLesson({ stages, resources: [resource('1', { code: null }), resource('2')] })
  expect([stageTitles(), resourceNames()]).toEqual([[], names])
})

test.each(['android', 'ios'] as const)('on %s pictures come from the repository, and nothing in the markup runs', async platform => {
  const markup = '<matimage uri="LessonImages/a.png" onerror="alert(1)"></matimage><a href="https://a.org/var">Link</a>'
  await openLesson({
    settings: { platform },
    keys: { preLoadedDirectoryPath: '/storage/R' },
    stages: `<E0011>${escapeXml(markup)}</E0011>`,
  })
  const picture = document.querySelector('.stage img')
  // Just `src` and `class` are left, so the `onerror` handler is gone and `matimage` has become a
  // plain picture.
  expect(picture?.getAttributeNames()).toEqual(['src', 'class'])
  // The relative `uri` is resolved against `preLoadedDirectoryPath`.
  expect(picture?.getAttribute('src')).toMatch(/files\/storage\/R\/LessonImages\/a.png$/)
  expect(document.querySelector('.stage a')?.getAttribute('href')).toBe('https://a.org/var')
})

test('a pre-primary table has six coloured columns', async () => {
  // Eight cells in one row, two more than there are colours. The HTML parser closes the cells that
  // the markup leaves open.
  await openLesson({ keys: { classType: 'Pre-KG' }, stages: `<E1>${escapeXml(`<table><tr>${'<td>a'.repeat(8)}</table>`)}</E1>` })
  const colours = [...document.querySelectorAll('td')].map(cell => getComputedStyle(cell).backgroundColor)
  // Six colours and the transparent background of cells seven and eight make seven distinct
  // values.
  expect([new Set(colours).size, colours.slice(6)]).toEqual([7, ['rgba(0, 0, 0, 0)', 'rgba(0, 0, 0, 0)']])
})

test.each([
  ['Pre-KG', '<span class="topic">', true],
  ['Pre-KG', '<span>', false],
  ['Primary', '<span class="topic">', false],
])('in a %s class a lead in %s is highlighted: %s', async (classType, span, isHighlighted) => {
  await openLesson({ keys: { classType }, stages: `<E0011>${escapeXml(`<p>${span}Cows</span> today</p>`)}</E0011>` })
  // Document order puts the paragraph first and the span inside it second, so only the second
  // weight may differ between the cases.
  const weights = [...document.querySelectorAll('.stage-description :is(p, span)')].map(each => getComputedStyle(each).fontWeight)
  expect(weights).toEqual(['400', isHighlighted ? '600' : '400'])
})

/**
 * Resources of different types, all in stage E0011. Asset 2 has a type that the page does not
 * know, and asset 6 keeps the default type.
 */
const ALL_KINDS = [
  resource('1', { resType: 'Test' }),
  resource('2', { resType: 'Survey' }),
  resource('3', { resType: 'TemplateBased' }),
  resource('4', { resType: 'Home Work' }),
  resource('5', { resType: 'Class Work', AssetTypeName: 'Observation' }),
  resource('6'),
]

test('an unknown type has no controls, and an observation cannot be viewed', async () => {
  await openLesson({ resources: ALL_KINDS.filter(({ assetId }) => assetId === '2' || assetId === '5') })
  expect(controls()).toEqual(['Share Asset 5'])
})

// Two separate conditions are at work: `lessonPlanCreatedBy` takes away the share buttons, while
// "Assign All" depends on the choice of the creator filter.
test("a teacher's own plan can be neither shared nor assigned", async () => {
  await openLesson({ resources: [resource('1')], keys: { lessonPlanCreatedBy: 'my', recommendedLessonPlanContent: 1 } })
  expect([controls(), button('Assign All').query()]).toEqual([['View Asset 1'], null])
})

/**
 * Expected after each control in the table below: the chosen chapter, 12, is stored under several
 * keys for the page that opens.
 */
const CHAPTER = { topicid: '12', inClassTopicId: '12', TopicId: '12', AssetNodeId: '12', previousPageName: 'LessonPreview' }

test.each([
  ['View Asset 3', 'PreviewLabActivity', { AssetId: '3', AssetRefId: '3', isInClassQuizOnProgress: 'YES' }],
  ['View Asset 4', 'PreviewAssignment', { AssetId: '4', AssetRefId: '4', AssetName: 'Asset 4' }],
  ['Share Asset 5', 'AssignActivity', { inClassScType: 'Assignment', resType: 'Offline Activity', launchOrAssign: '2', assetid: '5' }],
  ['Share Asset 6', 'AssignActivity', { launchOrAssign: '3', inclassCode: 'E0011', inclassResourceId: 'r6', lessonPlanAssetId: '77' }],
  [
    'Assign All',
    'AssignActivity',
    { assetid: '1,2,3,4,5,6', AssignmentType: 'Test,,LabActivity,Assignment,Assignment,LearningResources', resName: "Tara's spoon" },
  ],
] as const)('"%s" opens %s', async (control, page, keys) => {
  // Asset 6 also stands in a second stage, and asset 7 has a path without a dot. "Assign All" must
  // name 6 once and 7 not at all. The unknown type of asset 2 leaves an empty place in
  // `AssignmentType`, so the types stay in line with the ids.
  await openLesson({ resources: [...ALL_KINDS, resource('6', { code: 'E0012' }), resource('7', { respath: 'Chalk' })] })
  await tap(control)
  await expectOpened(page)
  expect(storedKeys()).toMatchObject({ ...CHAPTER, ...keys })
})

// Asset 1 is refused for its type when online. Offline it ends with the network message instead,
// so the network is checked before the type is refused.
test.each<readonly [string, boolean, string]>([
  ['View Asset 1', true, 'Feature not available'],
  ['Share Asset 1', true, 'Feature not available'],
  ...['View Asset 1', 'View Asset 4', 'View Asset 6', 'Share Asset 6', 'Assign All'].map(
    control => [control, false, 'No network connection please try again later'] as const,
  ),
])('"%s", online: %s, ends with "%s"', async (control, isOnline, message) => {
  await openLesson({ resources: ALL_KINDS })
  // Goes offline only after the page has opened, so that just the tap is affected.
  if (!isOnline) goOffline()
  await tap(control)
  await expect.poll(toasts).toEqual([message])
  await pageReady()
  // Checked once the page is free again, so that a navigation still under way is not missed.
  expect(openedPages()).toEqual([])
})

test.each([
  ['android', ['Failed to play content, please try again later']],
  ['ios', []],
] as const)('on %s augmented reality is not downloaded, and ends with %j', async (platform, messages) => {
  await openLesson({ settings: { platform }, resources: [resource('1', { AssetSubTypeCode: 'ARC-Model' })] })
  await tap('View Asset 1')
  await expect.poll(alerts).toEqual(messages)
  await pageReady()
  // The tap got as far as storing the asset's name, yet no `LearningResources` request was made.
  expect([storedKeys().AssetName, requests('LearningResources')]).toEqual(['Asset 1', []])
})

test.each([
  [
    'a flash card',
    { AssetSubTypeCode: 'ARC001-FlashCard', respath: 'card.png', Downloaded: '1' },
    ['/storage/BriselVelmonta/card.png'],
    [],
  ],
  ['a 3D link', { AssetSubTypeCode: 'ARC003-Model', WorkBookType: '3D', respath: 'https://a.org/b' }, [], ['https://a.org/b']],
])('%s opens as in the list of resources', async (_, columns, files, addresses) => {
  // The card is put where `preLoadedDirectoryPath` and its `respath` meet, so that it opens from
  // the device. The 3D link needs no file and opens as an address.
  await storeFile('/storage/BriselVelmonta/card.png', new Blob(['picture']))
  await openLesson({ resources: [resource('1', columns)], keys: { preLoadedDirectoryPath: '/storage/BriselVelmonta' } })
  await tap('View Asset 1')
  await expect.poll(() => [viewer.mock.calls.map(([[path]]) => path), openedAddresses()]).toEqual([files, addresses])
  expect(alerts()).toEqual([])
})

test('the first tap downloads what has the sign for it, and then the sign is gone', async () => {
  const withSign = () => [...document.querySelectorAll('[title="Click to download"]')].map(control => control.ariaLabel)
  const link = resource('3', { respath: 'https://a.org/b.html' })
  // On the device since before this plan was fetched.
  const earlier = [resource('5', { Downloaded: '1', LessonPlanAssetId: '' }), resource('5')]
  // Only the first resource may show the sign. Asset 2 is marked as downloaded, 3 is a web link
  // and 4 is homework; asset 5 counts as downloaded through its other row, although its row in
  // this plan says "0".
  const resources = [resource('170201021'), resource('2', { Downloaded: '1' }), link, resource('4', { resType: 'Home Work' }), ...earlier]
  await openLesson({ resources, keys: { ClassSectionId: 17901 } })
  expect(withSign()).toEqual(['View Asset 170201021'])
  await tap('View Asset 170201021')
  await expect.poll(withSign).toEqual([])
  // The first tap ends with the download and does not go on to the viewer.
  expect(viewer).not.toHaveBeenCalled()
})

test('a resource that an earlier page is downloading opens when it has arrived', async () => {
  // Half a second of delay leaves time for the tap to fall within the running download.
  await setSchoolFaults([{ fault: 'slow', operation: 'LearningResources.zip', milliseconds: 500, once: true }])
  await openLesson({ resources: [resource('170201021')], keys: { ClassSectionId: 17901 } })
  const earlier = downloadIfMissing({ table: 'LessonResources', assetId: '170201021', path: '', isPreLoadedAsset: false })
  await expect.poll(getRunningDownloads).toEqual(['170201021'])
  await tap('View Asset 170201021')
  await expect.poll(() => viewer).toHaveBeenCalledOnce()
  // One request in all: the tap waited for the running download instead of starting its own.
  expect([await earlier, requests('LearningResources').length]).toEqual(['downloaded', 1])
})

test('a download blocks the page from the tap on, and its failure frees it', async () => {
  await openLesson({ resources: [resource('170201021')], keys: { ClassSectionId: 17901 } })
  // The promise's `reject` is kept outside it, so that the test chooses the moment of failure. The
  // empty function only stands in until the download starts.
  let failDownload: (error: Error) => void = () => {}
  download.mockImplementationOnce(
    () =>
      new Promise((_, reject) => {
        failDownload = reject
      }),
  )
  // Holds back the answer of the network check in the same way.
  let connect: (name: string) => void = () => {}
  network.mockReturnValueOnce(new Promise(resolve => (connect = resolve)))
  await tap('View Asset 170201021')
  await expect.poll(() => network).toHaveBeenCalled()
  // Taps again while the network check is still pending, when the page must already be blocked.
  await tapAgain('.resource-rows button')
  connect('WIFI')
  await expect.poll(() => download).toHaveBeenCalled()
  expect(textsOf('.busy-reason')).toEqual(['Please wait, while content is downloading....'])
  failDownload(new Error('The connection was lost.'))
  await pageReady()
  expect(toasts()).toEqual(['Error in downloading,Please sync and download.'])
})

test('after a synchronisation the open stage shows its new text', async () => {
  await openLesson({ stages: '<E0011>Begin</E0011><E0012>Old</E0012>' })
  await tap('02 Procedure')
  const text = '<metadata><resourcecategory><E0015/><E0016/><E0012>New</E0012></resourcecategory></metadata>'
  await ExecArrOfQrys([sql`update UserDefineMetadata set text = ${text}`])
  // Calls the page's handler directly, as if a synchronisation had just ended.
  await pageHandlers().syncCompleted?.()
  // The open stage is found again by its code and not by its place: E0012 moves from second to
  // third and stays open.
  expect([stageTitles(), textsOf('.stage-description')]).toEqual([['01 Wrap Up', '02 Homework', '03 Procedure'], ['New']])
})

test("after a synchronisation the teacher's own lesson shows what was changed in it at the school", async () => {
  const keys = { UserID: 501, ClassId: 17, planClassId: 1702, lessonPlanAssetId: '1702019151', recommendedLessonPlanContent: 1 }
  await open('LessonPreview', { keys: { ...keys, Schoolcode: 'DEMO', lessonPlanCreatedBy: 'my' } })
  // Changes the lesson at the school and not in the local tables, so the new text can only appear
  // if the page's handler leads to it being fetched.
  await changeAtSchool('lesson', { lessonId: '170201501', text: 'Bring a leaf.' })
  await pageHandlers().syncCompleted?.()
  expect(textsOf('.stage-description')).toEqual(['Bring a leaf.'])
})

test('the information has a bullet for each plain text, and leaves out what is empty', async () => {
  const objectives = escapeXml('<ul><li>One</li><li>Two</li></ul>')
  // The blank `concepts` must leave no heading. The plain `keyconcept` gets a bullet of its own,
  // with its non-breaking spaces read as spaces, and the objectives keep the bullets that they
  // bring along.
  await openLesson({
    header: `<concepts> </concepts><keyconcept>Plants&nbsp;need&nbsp;light</keyconcept><learningobjective>${objectives}</learningobjective>`,
  })
  await tap('Lesson Information')
  // Each line groups a heading with its bullets, and the spreads flatten them into the order on
  // the page.
  expect(textsOf('.lesson-information :is(h3, li)')).toEqual([
    ...['Skills', 'Observing'],
    ...['Prerequisite Knowledge', 'Plants need light'],
    ...['Specific Objectives', 'One', 'Two'],
  ])
  await tap('Close')
})

test('the arrow leads to the plans even after a visit to the profile', async () => {
  // `BackPage` names another page here, which the arrow has to ignore.
  await openLesson({ keys: { BackPage: 'Profile' } })
  await tap('Back')
  await expectOpened('LessonPlans')
})

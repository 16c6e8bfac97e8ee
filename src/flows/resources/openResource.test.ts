/*
 * Drives taps on resources and tools through SharedResourcesClick against a simulated device and
 * school server, and checks what a user or a page would notice. Tests list rows in the database,
 * some also store files, and then they tap: with a row that is not downloaded, the first tap
 * downloads and the next one opens. Results are read from the returned outcome, the stored states,
 * the changes reported to the page, the messages and the calls to the launcher spies. The
 * beforeEach hook resets the device and the recorded changes, so helpers that fill tables must run
 * inside a test.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { cdp } from 'vitest/browser'
import type { Row } from '../../base/schema/schema'
import { storeConfiguration } from '../../base/settings/configuration'
import { name, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ASCIIToString } from '../../base/text/text'
import { selectRecords } from '../../database/access'
import { storeFile } from '../../device/files/fileJobs'
import { services } from '../../device/services'
import { setDefaultHandlers } from '../../frame/lifecycle/page'
import { fillTables, setSchoolFaults, toasts } from '../../testing/device'
import { alerts, confirmations, openedPages, requests, resetDevice, setKeys, setSettings, spies } from '../../testing/screen'
import { resetStaleDownloads } from './downloadState'
import { downloadIfMissing, SharedResourcesClick } from './openResource'
import { checkAndSearchPreLoadedContentRepositoryExistance } from './repository'
import type { DownloadChange, LearningResourceDetails } from './resourceDetails'

const viewer = vi.spyOn(services.openHtmlIFile, 'openHtmlIFile')
const iosLauncher = vi.spyOn(services.ResourceLauncher, 'launchResource')
const otherApp = vi.spyOn(services.OpenDoc, 'openDoc')
const audioPlayer = vi.spyOn(services.MediaPlayer, 'playAudio')
const augmentedReality = vi.spyOn(services.openHtmlIFile, 'OpenARFile')
const isOnline = vi.spyOn(navigator, 'onLine', 'get')

const REPOSITORY = '/storage/BriselVelmonta'
/**
 * The path holds an HTML entity and a percent escape, as a stored row may. Tests expect the file
 * under "Ravi's Maths", so both have to be decoded before the device path is built.
 */
const FILM = { assetId: '170101011', respath: 'ClassVII/Ravi&#39;s%20Maths/Integers/1/film.mp4' }
const ACTIVITY = { assetId: '170101031', respath: 'ClassVII/Mathematics/Integers/3/index.html' }
const NOT_PRELOADED = { assetId: '170203031', respath: 'worksheet.pdf', IsPreLoadedAsset: 0 }
const LOST_ON_SERVER = { assetId: '170203051', respath: 'ClassVII/Science/Acids/5/film.mp4' }
const OFFLINE = 'No network connection please try again later'
const NO_FREE_SPACE = 'There is not enough free space on this device.'
const DOWNLOAD_FAILED = 'Error in downloading,Please sync and download.'

/**
 * Collects in order what the download code reports to the page through updateActivityUI. In these
 * reports and in the stored rows 0 means not downloaded, 1 downloaded and 2 in progress.
 */
let changes: DownloadChange[]

beforeEach(async () => {
  await resetDevice()
  const usage = { userID: '501', suID: '0', assetID: FILM.assetId, TrackingHistory: [] }
  for (const spy of [viewer, iosLauncher]) spy.mockResolvedValue(usage)
  for (const spy of [otherApp, audioPlayer]) spy.mockResolvedValue()
  changes = []
  setDefaultHandlers({ updateActivityUI: change => changes.push(change) })
  setKeys({ UserID: 501, preLoadedDirectoryPath: REPOSITORY })
  storeConfiguration()
})

/**
 * Adds one row and returns the details a page would pass for it. Calls add up, so two calls in a
 * test leave two rows. The path stays out of the details because a tap takes it from the stored
 * row.
 */
async function listed(columns: Partial<Row<'LessonResources'>>): Promise<LearningResourceDetails> {
  // The default name is escaped twice: "&amp;#39;" becomes "&#39;" and then an apostrophe, which
  // is why the viewer is expected to get "Ravi's".
  const row = {
    UserId: '501',
    assetId: '31',
    resname: 'Ravi&amp;#39;s',
    Downloaded: '0',
    IsPreLoadedAsset: 1,
    WorkBookType: '',
    ...columns,
  }
  await fillTables({ LessonResources: [{ ...row, resid: row.assetId }] })
  return {
    ...{ table: 'LessonResources', assetId: row.assetId ?? '', isShared: row.CreatedBy === 'Shared' },
    ...{ path: '', isPreLoadedAsset: row.IsPreLoadedAsset === 1 },
  }
}

/**
 * Stores the file under the path exactly as given, without decoding, so callers must pass a path
 * free of escapes or the tap will look for it elsewhere.
 */
async function downloaded(respath: string, columns: Partial<Row<'LessonResources'>> = {}) {
  await storeFile(`${REPOSITORY}/${respath}`, new Blob(['content']))
  return listed({ respath, Downloaded: '1', ...columns })
}

/**
 * Sorting by Id keeps the states in the order in which a test listed its rows, so [2, 0] means
 * that the first row is in progress and the second is not downloaded.
 */
const states = async (table: LearningResourceDetails['table'] = 'LessonResources') =>
  (await selectRecords(sql`select Downloaded from ${name(table)} order by Id`)).map(row => Number(row.Downloaded))

async function onFullDevice(work: () => Promise<unknown>) {
  const { origin } = location
  // A quota of one byte makes any further write fail for lack of space. The call without quotaSize
  // restores the default, and finally makes that happen even if the work rejects, so the limit
  // cannot leak into later tests.
  await cdp().send('Storage.overrideQuotaForOrigin', { origin, quotaSize: 1 })
  await work().finally(() => cdp().send('Storage.overrideQuotaForOrigin', { origin }))
}

const viewed = () => viewer.mock.calls.map(([[path]]) => path)
const usageRecords = () => selectRecords(sql`select assetID, trackedTime from ContentUsageTracking`)

describe('a download', () => {
  test('reports its states and size, and the next tap opens the file offline and records the usage', async () => {
    const film = await listed(FILM)
    expect(await SharedResourcesClick(film)).toBe('downloaded')
    const [row] = await selectRecords(sql`select fileSizeInMb from LessonResources`)
    expect(Number(row?.fileSizeInMb)).toBeGreaterThan(0)
    // The first report comes when the row is marked as in progress, the second once the server's
    // reply has told the size, and the last when the package is in place.
    expect(changes.map(({ state, sizeInMb }) => [state, sizeInMb])).toEqual([
      [2, undefined],
      [2, row?.fileSizeInMb],
      [1, undefined],
    ])

    // Going offline shows that the second tap really opens the stored file, because a download
    // would stop at the network check.
    isOnline.mockReturnValue(false)
    expect(await SharedResourcesClick(film)).toBe('opened')
    expect(viewer).toHaveBeenCalledWith([
      `${REPOSITORY}/ClassVII/Ravi's Maths/Integers/1/film.mp4`,
      '.mp4',
      '501',
      '0',
      FILM.assetId,
      "Ravi's",
    ])
    // The empty TrackingHistory that the mocked viewer returns is stored as "[]".
    expect(await usageRecords()).toEqual([{ assetID: FILM.assetId, trackedTime: '[]' }])
  })

  // The last column is the number of usage records after one opening: the colleague's film leaves
  // one, the worksheet that is not preloaded leaves none.
  test.each([
    ['that is not preloaded', NOT_PRELOADED, '/storage/.QuilnRepository/.Resources/170203031/worksheet.pdf', 0],
    [
      'of a colleague, even if marked as preloaded',
      { ...FILM, CreatedBy: 'Shared' },
      '/storage/.QuilnRepository/.Shared/170101011/film.mp4',
      1,
    ],
  ])('of a resource %s opens from its own folder', async (_, row, path, usageCount) => {
    const resource = await listed(row)
    await SharedResourcesClick(resource)
    await SharedResourcesClick(resource)
    expect(viewed()).toEqual([path])
    expect(await usageRecords()).toHaveLength(usageCount)
  })

  // Both rows share one asset id but only the first is tapped while online. The second can open
  // offline only if that download marked its row too and its path leads to a file that is there.
  test.each([
    ['its row is marked as preloaded', { IsPreLoadedAsset: 1 }],
    ['its row is not', { IsPreLoadedAsset: 0, respath: 'film.mp4' }],
  ])('serves every row of the asset offline, also if %s', async (_, columns) => {
    const rows = [await listed(FILM), await listed({ ...FILM, ...columns, CreatedBy: 'My' })]
    for (const tapped of rows.slice(0, 1)) await SharedResourcesClick(tapped)
    isOnline.mockReturnValue(false)
    for (const tapped of rows) expect(await SharedResourcesClick(tapped)).toBe('opened')
  })

  // The two rows share an asset id but not their files or states. If one download marked both
  // rows, the other row's tap would open instead of downloading, and the list of viewed paths
  // would no longer match.
  test.each([0, 1])('keeps what the school and a colleague both list apart, whichever of them is opened first (%i)', async first => {
    const fromSchool = await listed(FILM)
    const fromColleague = await listed({ ...FILM, CreatedBy: 'Shared' })
    const order = first ? [fromColleague, fromSchool] : [fromSchool, fromColleague]
    for (const tapped of order) await SharedResourcesClick(tapped)
    for (const tapped of [fromSchool, fromColleague]) expect(await SharedResourcesClick(tapped)).toBe('opened')
    expect(viewed()).toEqual([
      `${REPOSITORY}/ClassVII/Ravi's Maths/Integers/1/film.mp4`,
      '/storage/.QuilnRepository/.Shared/170101011/film.mp4',
    ])
  })

  // The variants cover an upper-case file name and backslashes as separators; the viewer is
  // expected to get the path as it was stored.
  test.each([
    ['Atlas', 60012, 'Atlas/Rivers/rivers.pdf'],
    ['Toolbox', 621012, 'ToolBox/NumberLine/index.html'],
    ['Toolbox', 621012, 'ToolBox/NumberLine/Index.HTML'],
    ['Toolbox', 621012, 'ToolBox\\NumberLine\\index.html'],
  ] as const)('of a tool changes only the table %s', async (table, AssetId, ResourcePath) => {
    // Both tables get the same row, so an update that went to the wrong table would show up in the
    // states.
    const rows = [{ AssetId, ResourcePath, Downloaded: 0 }]
    await fillTables({ Atlas: rows, Toolbox: rows })
    const tool = { table, assetId: String(AssetId), path: ResourcePath, isPreLoadedAsset: true }
    await SharedResourcesClick(tool)
    await SharedResourcesClick(tool)
    expect(viewed()).toEqual([`${REPOSITORY}/${ResourcePath}`])
    expect([await states(table), await states(table === 'Atlas' ? 'Toolbox' : 'Atlas')]).toEqual([[1], [0]])
  })

  // The last column lists the expected toasts. A server error is worded like a missing network,
  // and a refusal adds no toast because fetchPackageFromServer turns a RefusedReply into
  // "stopped".
  test.each([
    ['a package that the server has lost', LOST_ON_SERVER, [], [DOWNLOAD_FAILED]],
    ['a damaged package', FILM, [{ fault: 'brokenZip', operation: 'prePackaged.zip' }], [DOWNLOAD_FAILED]],
    ['a server error', FILM, [{ fault: 'serverError', operation: 'LearningResources' }], [OFFLINE]],
    ['a refusal', { ...FILM, assetId: '99' }, [], []],
  ])('ends as not downloaded after %s', async (_, row, faults, messages) => {
    await setSchoolFaults(faults)
    expect(await SharedResourcesClick(await listed(row))).toBe('stopped')
    // The last reported change must be 0 as well, otherwise the page would go on showing a running
    // download after the row was reset.
    expect([await states(), changes.at(-1)?.state, toasts()]).toEqual([[0], 0, messages])
  })

  test('says so if the device is too full for it, since a synchronisation would not help', async () => {
    const film = await listed(FILM)
    await onFullDevice(() => SharedResourcesClick(film))
    expect([await states(), toasts()]).toEqual([[0], [NO_FREE_SPACE]])
  })

  test('ends as not downloaded after a success without a package', async () => {
    // The reply reports success but carries nothing to unpack. The content then equals the reply's
    // own data, which download() treats as a failure.
    spies.send.mockResolvedValue({ responseCode: 200, response: '<Reply><StatusCode>S001</StatusCode></Reply>' })
    await SharedResourcesClick(await listed(FILM))
    expect([await states(), toasts()]).toEqual([[0], [DOWNLOAD_FAILED]])
  })

  // A download can wait at two points, for the server's reply or for the package itself, and a
  // cancel has to work at both. The delay of a minute keeps the first tap pending while the test
  // acts.
  test.each(['LearningResources', 'prePackaged.zip'])(
    'that waits for %s counts as running, and a second tap cancels it',
    async operation => {
      await setSchoolFaults([{ fault: 'slow', operation, milliseconds: 60_000, once: true }])
      const film = await listed(FILM)
      // This row claims to be in progress although no download runs for it, so the reset of stale
      // downloads must change it to 0 and leave the film at 2.
      await listed({ ...ACTIVITY, Downloaded: '2' })
      const firstTap = SharedResourcesClick(film)
      // One change has been reported while the reply is awaited. A second one, with the size,
      // follows once the reply is in and the package is being fetched.
      await expect.poll(() => requests().length && changes.length).toBe(operation === 'LearningResources' ? 1 : 2)

      await resetStaleDownloads('LessonResources')
      expect(await downloadIfMissing(film)).toBe('stopped')
      expect(await states()).toEqual([2, 0])

      // The stored state is 2, so this tap cancels. The first tap then finds its signal aborted
      // and ends as "stopped" without a toast.
      await SharedResourcesClick(film)
      expect([await firstTap, await states(), toasts()]).toEqual(['stopped', [0, 0], []])
    },
  )

  test('that is cancelled just as the device receives it stores nothing', async () => {
    const film = await listed(FILM)
    const start = services.Downloader.downloadFileWithRequestKey
    // The cancel is sent right after the real download has started and before its promise is
    // handed back, so both are under way at once.
    vi.spyOn(services.Downloader, 'downloadFileWithRequestKey').mockImplementationOnce(args => {
      const download = start(args)
      void services.WS1.cancel([film.assetId])
      return download
    })
    expect([await SharedResourcesClick(film), await states(), toasts()]).toEqual(['stopped', [0], []])
  })

  test('that is cancelled on iOS discards the late reply', async () => {
    setSettings({ platform: 'ios' })
    const post = services.Downloader.PostWebService
    const film = await listed(FILM)
    // The row is marked as in progress before the request is sent, so the tap made here cancels.
    // The real request still goes out afterwards, and its reply must be dropped by the check of
    // the signal.
    vi.spyOn(services.Downloader, 'PostWebService').mockImplementationOnce(async request => {
      await SharedResourcesClick(film)
      return post(request)
    })
    expect([await SharedResourcesClick(film), await states()]).toEqual(['stopped', [0]])
  })

  test('needs a network, without which a scanned launch closes the app', async () => {
    isOnline.mockReturnValue(false)
    const film = await listed(FILM)
    await SharedResourcesClick(film)
    // No change is reported because the network is checked before the row is marked as in
    // progress.
    expect([toasts(), changes, spies.exit.mock.calls]).toEqual([[OFFLINE], [], []])

    store.set('isFromScanned', true)
    await SharedResourcesClick(film)
    expect(alerts()).toEqual([OFFLINE])
    expect(spies.exit).toHaveBeenCalled()
  })

  test('that was left half done begins again for a scanned code, and closing the viewer ends the launch', async () => {
    setKeys({ uniqueCode: 'R1', isFromScanned: true, redirectTo: 'splash' })
    // State 2 would normally make a tap cancel the download. The unique code set above makes it
    // start again instead, and the second tap then opens the film.
    const film = await listed({ ...FILM, Downloaded: '2' })
    expect([await SharedResourcesClick(film), await SharedResourcesClick(film)]).toEqual(['downloaded', 'opened'])
    expect([store.get('uniqueCode'), store.get('isFromScanned'), openedPages()]).toEqual(['', 'false', ['DashboardNew']])
  })
})

describe('a downloaded resource', () => {
  // The last column holds the first two arguments for the opener. The extension is passed in lower
  // case, so "a.PDF" gives ".pdf", while the other app and the audio player get a file address
  // instead of a bare path.
  test.each([
    ['a.PDF', viewer, [`${REPOSITORY}/a.PDF`, '.pdf']],
    ['unlisted.zip', viewer, [`${REPOSITORY}/unlisted.zip`, '.zip']],
    ['a.pptx', otherApp, [`file://${REPOSITORY}/a.pptx`, 'application/vnd.ms-powerpoint']],
    ['a.wma', audioPlayer, [`file://${REPOSITORY}/a.wma`, true]],
  ])('%s goes to what opens its type', async (path, opener, firstArguments) => {
    await SharedResourcesClick(await downloaded(path))
    expect(opener.mock.calls.map(([args]) => args.slice(0, 2))).toEqual([firstArguments])
  })

  // The last column is the state left behind. Only the blank path resets the row to 0, so that the
  // next tap can download; the other two stay at 1.
  test.each([
    ['Flash', 'a.swf', ['Flash is not supported in this device'], 1],
    ['an empty path', ' ', ['Error in opening a Learning Resource, Please download again'], 0],
    ['the path "/"', '/', [], 1],
  ])('with %s opens nothing', async (_, respath, messages, state) => {
    // The Flash file has to exist, otherwise the tap would end in the handling of a missing file
    // and not in the message about its type.
    await storeFile(`${REPOSITORY}/a.swf`, new Blob(['FWS']))
    expect(await SharedResourcesClick(await listed({ respath, Downloaded: '1' }))).toBe('stopped')
    expect([toasts(), await states(), viewed()]).toEqual([messages, [state], []])
  })

  test('opens a link from its "http" on, also that of a 3D model', async () => {
    // The folder before "https" is cut off and "&amp;" is decoded, so the browser gets "?a=1&b=2".
    const respath = 'ClassVII/https://demo.school/?a=1&amp;b=2'
    await SharedResourcesClick(await listed({ respath, Downloaded: '1', AssetSubTypeCode: 'ARC003-Model', WorkBookType: '3D' }))
    expect(spies.openWindow).toHaveBeenCalledWith([{ address: 'https://demo.school/?a=1&b=2' }])
  })

  test.each([
    ["a teacher's own link", { CreatedBy: 'My', IsPreLoadedAsset: 0 }],
    ['a link in place of a file that was never downloaded', { schoolPath: 'ClassVII/film.mp4' }],
  ])('%s opens at the first tap', async (_, columns) => {
    const link = await listed({ ...columns, respath: 'https://demo.school/Class-7/heat.html', Downloaded: '0' })
    // The stored state is 0, yet the empty list of requests shows that no download was tried.
    expect([await SharedResourcesClick(link), requests()]).toEqual(['opened', []])
    expect(spies.openWindow).toHaveBeenCalledWith([{ address: 'https://demo.school/Class-7/heat.html' }])
  })

  test('of augmented reality is described to its viewer, which fails; a flash card is a file', async () => {
    // These keys choose among the rows below: section 5 is "B" and not "A", and topic 9 is
    // "Earth". The subject is found through the PlanClassId of the resource.
    setKeys({ ClassSectionId: 5, ChapterDropDown: 9 })
    await fillTables({
      UserDetails: [{ UserID: '501', SchoolName: 'Banyan Tree School' }],
      ClassSection: [
        { UserID: '501', ClassSectionID: '4', SectionName: 'A' },
        { UserID: '501', ClassSectionID: '5', SectionName: 'B' },
      ],
      Subject: [{ UserID: '501', planclasid: '17', subjectname: 'Children&#39;s' }],
      Topic: [{ UserID: '501', TopicID: '9', TopicTitle: 'Earth' }],
    })
    await SharedResourcesClick(await downloaded('a.png', { AssetSubTypeCode: 'ARC002-Scene-2', PlanClassId: '17' }))
    const description = JSON.parse(augmentedReality.mock.calls[0]?.[0][0] ?? '')
    expect(description).toMatchObject({
      AssetId: '31',
      SectionName: 'B',
      SubjectName: "Children's",
      SubCategory: 'Earth',
      Category: 'Scene',
    })
    // The spy on OpenARFile has no mocked result, so the call goes through to the simulated device
    // and its failure reaches the user as this alert.
    expect(alerts()).toEqual(['Failed to play content, please try again later'])

    await SharedResourcesClick(await downloaded('card.png', { assetId: '32', AssetSubTypeCode: 'ARC001-FlashCard' }))
    expect(viewed()).toEqual([`${REPOSITORY}/card.png`])
  })

  test('that is a class-level book opens in the viewer', async () => {
    await SharedResourcesClick({ ...(await downloaded('book.html', { WorkBookType: 'Ebook' })), isSubjectLevelBooksEnabled: true })
    expect([viewed(), openedPages()]).toEqual([[`${REPOSITORY}/book.html`], []])
  })

  test('on iOS opens from the documents folder', async () => {
    setSettings({ platform: 'ios' })
    // The stored path does not exist, so the repository check has to find or create the folder
    // anew and store its path before anything is tapped.
    setKeys({ preLoadedDirectoryPath: '/gone' })
    await checkAndSearchPreLoadedContentRepositoryExistance()
    for (const resource of [await listed(FILM), await listed(NOT_PRELOADED)]) {
      await SharedResourcesClick(resource)
      await SharedResourcesClick(resource)
    }
    expect(iosLauncher.mock.calls.map(([[path]]) => path)).toEqual([
      `/storage/Documents/BriselVelmonta/${ASCIIToString(FILM.respath).replace('%20', ' ')}`,
      '/storage/Documents/.QuilnRepository/.Resources/170203031/worksheet.pdf',
    ])
  })
})

test('on iOS, a web page that is not preloaded opens without supporting files', async () => {
  setSettings({ platform: 'ios' })
  // The path names the app's own folder, so it is resolved from the documents folder and not from
  // the preloaded repository.
  const respath = '.QuilnRepository/.Resources/31/index.html'
  await storeFile(`/storage/Documents/${respath}`, new Blob(['Leaves']))
  await SharedResourcesClick(await listed({ respath, Downloaded: '1', IsPreLoadedAsset: 0 }))
  expect([confirmations(), viewed()]).toEqual([[], [`/storage/Documents/${respath}`]])
})

describe('a missing file', () => {
  test('is downloaded again if the teacher agrees', async () => {
    // The row says downloaded but no file was stored, which is how these tests produce a missing
    // file.
    const film = await listed({ ...FILM, Downloaded: '1' })
    // An answer of 1 declines. It holds for one question only, so the second tap gets the default
    // answer and downloads.
    spies.confirm.mockResolvedValueOnce(1)
    expect([await SharedResourcesClick(film), changes]).toEqual(['stopped', []])
    expect(await SharedResourcesClick(film)).toBe('downloaded')
    expect(confirmations()[1]).toBe('Content does not exist, Do you want to download?')
  })

  test('stays marked as downloaded while offline', async () => {
    isOnline.mockReturnValue(false)
    await SharedResourcesClick(await listed({ ...FILM, Downloaded: '1' }))
    // The alert is thrown before the row is reset, so the state remains 1.
    expect([alerts(), await states()]).toEqual([['Content does not exist, Please connect to network'], [1]])
  })

  test('that is not preloaded is reset for the next tap', async () => {
    await SharedResourcesClick(await listed({ ...NOT_PRELOADED, Downloaded: '1' }))
    expect([toasts(), await states()]).toEqual([['Error in opening a Learning Resource, Please download'], [0]])
  })
})

describe('the supporting files of an activity', () => {
  // Stores only the activity's own page. The supporting files are still absent, so opening it
  // leads to the question about them.
  const openActivity = async () => SharedResourcesClick(await downloaded(ACTIVITY.respath))
  const tool = { table: 'Toolbox', assetId: '621012', path: '', isPreLoadedAsset: true } as const

  // The contents are given as functions because the table of cases is built before beforeEach
  // runs, and rows added at that time would be lost in the reset.
  test.each([
    ['an activity', () => listed(ACTIVITY)],
    ['a tool', async () => tool],
  ])('come with the download of %s, which then opens offline', async (_, find) => {
    await fillTables({ Toolbox: [{ AssetId: 621012, ResourcePath: 'ToolBox/NumberLine/index.html', Downloaded: 0 }] })
    const content = await find()
    // The fault hits one package only. It fails the whole download and puts the state back to 0,
    // so the second tap starts again and succeeds.
    await setSchoolFaults([{ fault: 'serverError', operation: 'prePackaged.zip', once: true }])
    expect([await SharedResourcesClick(content), await states(content.table)]).toEqual(['stopped', [0]])
    expect(await SharedResourcesClick(content)).toBe('downloaded')
    isOnline.mockReturnValue(false)
    expect([await SharedResourcesClick(content), alerts()]).toEqual(['opened', []])
  })

  test('go on to another activity if one that waits for them is cancelled', async () => {
    // The slow package keeps both activities waiting for the supporting files long enough to
    // cancel one of them.
    await setSchoolFaults([{ fault: 'slow', operation: 'prePackaged.zip', milliseconds: 2000, once: true }])
    const [cancelled, other] = [await listed(ACTIVITY), await listed({ ...ACTIVITY, assetId: '170203021' })]
    const taps = [SharedResourcesClick(cancelled), SharedResourcesClick(other)]
    // Two changes with a size mean that both activities have their server reply and are past the
    // request.
    await expect.poll(() => changes.filter(({ sizeInMb }) => sizeInMb).length).toBe(2)
    await SharedResourcesClick(cancelled)
    // Cancelling resets the first row only. The second is still in progress here and reaches 1
    // when its own tap resolves.
    expect([await taps[0], await states()]).toEqual(['stopped', [0, 2]])
    expect([await taps[1], await states()]).toEqual(['downloaded', [0, 1]])
  })

  test('are offered and downloaded once', async () => {
    const activity = await downloaded(ACTIVITY.respath)
    expect([await SharedResourcesClick(activity), await SharedResourcesClick(activity)]).toEqual(['opened', 'opened'])
    // Two openings give a single question, so the files fetched at the first one are found at the
    // second.
    expect(confirmations()).toEqual(['Content supporting files do not exist, Do you want to download?'])
  })

  test('say so if their download fails', async () => {
    await setSchoolFaults([{ fault: 'serverError', operation: 'prePackaged.zip' }])
    expect(await openActivity()).toBe('stopped')
    expect(toasts()).toEqual(['The content supporting files could not be downloaded, please try again'])
  })

  test('say so if the device is too full for them', async () => {
    // The page is stored before the quota is lowered, since writing it would otherwise fail and
    // the test would never reach the supporting files.
    const activity = await downloaded(ACTIVITY.respath)
    await onFullDevice(() => SharedResourcesClick(activity))
    expect(toasts()).toEqual([NO_FREE_SPACE])
  })

  test('close the app if they are declined at a cold start', async () => {
    setKeys({ redirectTo: 'splash', isFromScanned: true })
    // Declines every question, so the activity is not shown, the scanned launch is marked as over
    // and the app exits once.
    spies.confirm.mockResolvedValue(1)
    await openActivity()
    expect([viewed(), store.get('isFromScanned'), spies.exit.mock.calls.length]).toEqual([[], 'false', 1])
  })
})

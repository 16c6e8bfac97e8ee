/*
 * Downloads zips through the plugin's functions and checks what comes of them: the path and state
 * in the database, the files in storage and the callbacks that reach the page. Rows prepared with
 * Downloaded '2' are expected to change to '1' after a success and to '0' after a failure. The
 * tables are filled once for the whole file, and tests that need other rows add them under asset
 * ids of their own.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { DOWNLOAD_PATH } from '../../base/files/paths'
import { sql } from '../../base/sql/sql'
import { checkFileOrFolderExistance, createPreloadedContentRepository } from '../../plugin/contentRepository'
import { downloadContentFiles, downloadFileWithRequestKey, type KeyList } from '../../plugin/Downloader'
import { transaction } from '../../plugin/SQLite'
import { fillTables, startTestDevice } from '../../testing/device'
import { addressOf, zipOf } from '../../testing/zips'

const REPOSITORY = '/storage/BriselVelmonta'

/** The callbacks that the device made on the current page. */
const told: unknown[][] = []

beforeAll(async () => {
  startTestDevice()
  // The path contains an HTML entity for the apostrophe and a percent escape for the space. After
  // the download, the recorded path keeps the entity but has a plain space.
  const resource = { assetId: '31', respath: 'Class 1/Ravi&#39;s%20lessons/film.mp4' }
  await fillTables({
    LessonResources: [
      { ...resource, resid: '1', UserId: '501', Downloaded: '2' },
      { ...resource, resid: '2', UserId: '777', Downloaded: '0' },
    ],
    Atlas: [{ AssetId: 32, Downloaded: 2 }],
  })
})

beforeEach(() => {
  told.length = 0
  const screen = document.createElement('iframe')
  screen.className = 'screen'
  // An iframe has a window only while it is in the document, so it is inserted before the
  // callbacks are set on it.
  document.body.replaceChildren(screen)
  const hears = (name: string) => ({ [name]: (...values: unknown[]) => told.push([name, ...values]) })
  Object.assign(screen.contentWindow ?? {}, hears('onDBRefresh'), hears('onDownloadFailed'))
})

/**
 * The order puts the row of user 501, who downloads, before that of user 777, which has to stay as
 * it was.
 */
const ROW = sql`select respath, Downloaded, IsEncrypted from LessonResources where assetId = '31' order by UserId`

test.each([
  ['its name in another case', 'index.html', ['style.css', 'pages/index.html', 'Index.HTML'], 'Index.HTML'],
  ['the only file', 'index.html', ['lesson.pdf'], 'lesson.pdf'],
  ['the topmost file of its type', 'index.html', ['style.css', 'pages/one.html', 'start.htm'], 'start.htm'],
  ['the first file if none is named', '', ['film.mp4', 'licence.txt'], 'film.mp4'],
  ['nothing', 'index.html', ['style.css', 'script.js'], undefined],
])('a package opens with %s', async (_, respath, files, opened) => {
  // The cases share asset 60, so the row of the previous one has to go first.
  await transaction([sql`delete from LessonResources where assetId = '60'`])
  await fillTables({ LessonResources: [{ assetId: '60', resid: '60', UserId: '501', respath, Downloaded: '2' }] })
  const zip = addressOf(await zipOf(Object.fromEntries(files.map(file => [file, '…']))))
  const download = downloadFileWithRequestKey(zip, DOWNLOAD_PATH, 'N60.zip', true, ['60', 1, '0', '', '', REPOSITORY, ''], '501')
  await (opened ? download : expect(download).rejects.toThrow('no start file'))
  const [rows] = await transaction([sql`select respath, Downloaded from LessonResources where assetId = '60'`])
  // If nothing can be opened, the row keeps the path it had and only its state changes, from '2'
  // to '0'.
  const expected = opened ? { respath: `/storage/.QuilnRepository/.Resources/60/${opened}`, Downloaded: '1' } : { respath, Downloaded: '0' }
  expect(rows).toEqual([expected])
})

// A path in the repository is recorded relative to it, so the last column supplies the folder in
// front. The path of a teacher's own resource is already complete.
test.each<[string, KeyList, path: string, folder: string]>([
  [
    'a resource of the repository',
    ['31', 1, '1', '', '', REPOSITORY, "/Class 1/Ravi's lessons", ''],
    'Class 1/Ravi&#39;s lessons/extras/film.mp4',
    `${REPOSITORY}/`,
  ],
  ["a teacher's own resource", ['31', 1, '0', '', '', REPOSITORY, ''], '/storage/.QuilnRepository/.Resources/31/extras/film.mp4', ''],
])('%s is recorded in the database with the file that opens it', async (_, requestKey, path, home) => {
  // The row asks for film.mp4, so that file has to be found in its subfolder although licence.txt
  // comes first. The second case starts with the path that the first one recorded, which ends in
  // the same name.
  const zip = await zipOf({ 'licence.txt': '…', 'extras/film.mp4': 'film' })
  await downloadFileWithRequestKey(addressOf(zip), DOWNLOAD_PATH, 'N12.zip', true, requestKey, '501')

  const [rows] = await transaction([ROW])
  expect(rows).toEqual([
    { respath: path, Downloaded: '1', IsEncrypted: 0 },
    expect.objectContaining({ Downloaded: '0', IsEncrypted: null }),
  ])
  // The folder on the device has a real apostrophe where the database has the entity.
  expect(await checkFileOrFolderExistance([home + path.replace('&#39;', "'")])).toBe('Exist')
  // Comparing the whole list also shows that the page was told once, and of no failure.
  expect(told).toEqual([['onDBRefresh', '31', 'LessonResources', false]])
  // Nobody else would delete it.
  expect(await checkFileOrFolderExistance(['/storage/.QuilnRepository/.Downloads/31.zip'])).toBe('Missing')
})

test.each(['0', '1'])('what a colleague shares lands where no script runs, with isPreloaded %s', async isPreloaded => {
  // Gives 40 or 41, so that the two cases use separate rows.
  const assetId = `4${isPreloaded}`
  await fillTables({
    LessonResources: [{ assetId, resid: assetId, UserId: '501', respath: 'quiz.html', Downloaded: '2', CreatedBy: 'Shared' }],
  })
  const requestKey = [assetId, 1, isPreloaded, 'Shared', '', REPOSITORY, '/Class 1', '']
  await downloadFileWithRequestKey(addressOf(await zipOf({ 'quiz.html': '…' })), DOWNLOAD_PATH, 'S1.zip', true, requestKey, '501')
  const [rows] = await transaction([sql`select respath from LessonResources where assetId = ${assetId}`])
  // Both cases expect the folder for shared files, even though the request key names a folder in
  // the repository.
  expect(rows).toEqual([{ respath: `/storage/.QuilnRepository/.Shared/${assetId}/quiz.html` }])
})

test('a file that the school replaces during its download does not count as downloaded', async () => {
  const paths = { respath: 'a/film.mp4', schoolPath: 'a/film.mp4' }
  await fillTables({ LessonResources: [{ assetId: '70', resid: '70', UserId: '501', ...paths, Downloaded: '2' }] })
  const zip = await zipOf({ 'film.mp4': '…' })
  const fetchFilm = () => downloadFileWithRequestKey(addressOf(zip), DOWNLOAD_PATH, 'N.zip', true, ['70', 1, '0'], '501')
  const stateOf = async () => (await transaction([sql`select respath, Downloaded from LessonResources where assetId = '70'`]))[0]

  // Not awaited yet, because the update below has to happen while the download is under way. The
  // catch is attached at once so that a rejection does not go unhandled.
  const old = fetchFilm().catch(() => {})
  await transaction([sql`update LessonResources set respath = 'b/film.mp4', schoolPath = 'b/film.mp4' where assetId = '70'`])
  await old
  // The download began for a/film.mp4, but the row now names b/film.mp4. Recording the old file
  // would hide the new one, so the path stays and the state says that it is still to be fetched.
  expect(await stateOf()).toEqual([{ respath: 'b/film.mp4', Downloaded: '0' }])

  await fetchFilm()
  expect(await stateOf()).toEqual([{ respath: '/storage/.QuilnRepository/.Resources/70/film.mp4', Downloaded: '1' }])
})

test('a package without files does not count as downloaded', async () => {
  await fillTables({ LessonResources: [{ assetId: '50', resid: '50', UserId: '501', respath: 'film.mp4', Downloaded: '2' }] })
  const emptyZip = addressOf(await zipOf({}))
  await expect(downloadFileWithRequestKey(emptyZip, DOWNLOAD_PATH, 'N.zip', true, ['50', 1, '0'], '501')).rejects.toThrow()
  const [rows] = await transaction([sql`select respath, Downloaded from LessonResources where assetId = '50'`])
  expect(rows).toEqual([{ respath: 'film.mp4', Downloaded: '0' }])
  // The page hears of the failure and gets no onDBRefresh.
  expect(told).toEqual([['onDownloadFailed', '50', 'LessonResources', false]])
})

test('a web link keeps its address', async () => {
  await fillTables({ LessonResources: [{ assetId: '51', resid: '51', UserId: '501', respath: 'https://a.org/', Downloaded: '2' }] })
  await downloadFileWithRequestKey(addressOf(await zipOf({ 'link.txt': '…' })), DOWNLOAD_PATH, 'N.zip', true, ['51', 1, '0'], '501')
  const [rows] = await transaction([sql`select respath, Downloaded from LessonResources where assetId = '51'`])
  // The state changes as for any download, but the address is not replaced by the path of
  // link.txt.
  expect(rows).toEqual([{ respath: 'https://a.org/', Downloaded: '1' }])
})

test('a learning tool is recorded in its own table', async () => {
  // The eighth entry names the table. In the other request keys it is empty or left out, and the
  // row is in LessonResources.
  const requestKey = ['32', 1, '1', '', '', REPOSITORY, '/LearningToolsResources', 'Atlas']
  await downloadFileWithRequestKey(addressOf(await zipOf({ 'map.png': 'map' })), DOWNLOAD_PATH, 'map.zip', true, requestKey, '501')
  const [rows] = await transaction([sql`select Downloaded from Atlas`])
  expect(rows).toEqual([{ Downloaded: 1 }])
  expect(await checkFileOrFolderExistance([`${REPOSITORY}/LearningToolsResources/map.png`])).toBe('Exist')
})

test('a package that resources share goes into the repository', async () => {
  const repositoryPath = await createPreloadedContentRepository()
  const address = addressOf(await zipOf({ 'shell/start.js': '…' }))
  // Without a request key, the answer is the folder into which the package was unpacked, not a
  // file to open.
  expect(await downloadContentFiles({ address, fileName: 'Supporting Files.zip', repositoryPath })).toBe(repositoryPath)
  expect(await checkFileOrFolderExistance([`${repositoryPath}/shell/start.js`])).toBe('Exist')
})

/*
 * Runs downloads through the plugin functions on a test device and compares both the answer and
 * the stored files. Before each test, a first zip is unpacked under the name ABC, so its
 * `photo.png` with the text "before" is the known state. Tests of failures download under the same
 * name and then check that this state has survived. Tests of success look at the returned XML
 * document, which also names the folder of the unpacked files.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { cdp } from 'vitest/browser'
import { DOWNLOAD_PATH } from '../../base/files/paths'
import { readXml, textOf } from '../../base/wire/xml'
import { checkFileOrFolderExistance } from '../../plugin/contentRepository'
import { downloadFile, downloadFileWithRequestKey } from '../../plugin/Downloader'
import { delete_file, IsFileExists } from '../../plugin/files'
import { startTestDevice } from '../../testing/device'
import { addressOf, zipOf } from '../../testing/zips'
import { cancelDownloads } from './fileJobs'
import { readStoredFile, storageFolder } from './storedFiles'

/**
 * Follows from the file name: `ABC.zip` is unpacked into a folder `ABC`. The slash at the end lets
 * tests append a file name directly.
 */
const EXTRACTED = '/storage/.QuilnRepository/.Extracted/ABC/'
const ZIP = '/storage/.QuilnRepository/.Downloads/ABC.zip'

const fetchZip = async (address: string, name = 'ABC.zip', overwrite = true) => downloadFile(address, DOWNLOAD_PATH, name, overwrite)
const textAt = async (path: string) => (await readStoredFile(path)).text()

beforeAll(() => startTestDevice())

beforeEach(async () => {
  const before = await zipOf({ 'reply.xml': '<reply/>', 'photo.png': 'before' })
  await fetchZip(addressOf(before))
})

test('answers with the document of a zip and the folder of its files', async () => {
  // Two XML files compete here. The root element `reply` shows that the topmost one is taken, not
  // the first one in the zip.
  const zip = await zipOf({ 'pack/activity.xml': '<pack/>', 'reply.xml': '<reply>now</reply>', 'photos/रवि 1.png': 'now' })
  const reply = readXml(await fetchZip(addressOf(zip)))
  expect(reply.documentElement.nodeName).toBe('reply')
  // The document is deleted once it has been read, so only its text in the answer remains.
  expect(await IsFileExists(`${EXTRACTED}reply.xml`)).toBe(false)
  expect(await textAt(`${textOf(reply, 'ExtractedDirectoryPath')}photos/रवि%201.png`)).toBe('now')
})

test('a zip that is too large to be read at once is unpacked too', async () => {
  // 5 << 20 is 5,242,880 characters. Level 0 leaves them uncompressed, since a repeated letter
  // would otherwise shrink to a tiny zip.
  const film = 'x'.repeat(5 << 20)
  await fetchZip(addressOf(await zipOf({ 'reply.xml': '<reply/>', 'film.mp4': film }, { level: 0 })))
  expect((await readStoredFile(`${EXTRACTED}film.mp4`)).size).toBe(film.length)
})

test("a student's XML file is not taken for the reply", async () => {
  // Both files lie at the top, so depth cannot decide between them. Only the reply is deleted
  // after reading, which is why `answer.xml` must still be there.
  const zip = await zipOf({ 'answer.xml': '<answer/>', 'ResponseData.xml': '<reply/>' })
  expect(readXml(await fetchZip(addressOf(zip))).documentElement.nodeName).toBe('reply')
  expect(await textAt(`${EXTRACTED}answer.xml`)).toBe('<answer/>')
})

test('the zip stays beside its files until a screen deletes it', async () => {
  expect(await IsFileExists(ZIP)).toBe(true)
  await delete_file(`file:${ZIP}`)
  expect(await IsFileExists(ZIP)).toBe(false)
  // Deleting a zip that is already gone counts as success.
  await expect(delete_file(`file:${ZIP}`)).resolves.toBeUndefined()
})

test('nothing but downloaded zips can be deleted by a screen', async () => {
  await expect(delete_file(`file:${EXTRACTED}photo.png`)).rejects.toThrow('Not a downloaded zip')
  // This path begins with the downloads folder but leads out of it, so comparing the beginning
  // alone would not be enough.
  await expect(delete_file(`file:/storage/.QuilnRepository/.Downloads/../.Extracted/ABC/photo.png`)).rejects.toThrow()
  expect(await IsFileExists(`${EXTRACTED}photo.png`)).toBe(true)
})

test('keeps an earlier zip when it may not be overwritten', async () => {
  const zip = addressOf(await zipOf({ 'reply.xml': '<reply>now</reply>', 'photo.png': 'now' }))
  // The check looks for a zip of the same name and answers before any transfer. Under `other.zip`
  // nothing is stored yet, so the same address is downloaded.
  expect(await fetchZip(zip, 'ABC.zip', false)).toBe('exist')
  expect(await textAt(`${EXTRACTED}photo.png`)).toBe('before')
  expect(await fetchZip(zip, 'other.zip', false)).toContain('now')
})

/**
 * Uncompressed, the film fills the zip from near its start, so byte 10,000 is one of its letters
 * and a cut at 15,000 falls inside it. The changed byte turns an "x" into a "y" and leaves the
 * structure of the zip intact.
 */
const zip = await zipOf({ 'reply.xml': '<reply>now</reply>', 'film.mp4': 'x'.repeat(20_000) }, { level: 0 })
const withOneByteChanged = zip.map((byte, index) => (index === 10_000 ? byte ^ 1 : byte))

// In the last two cases a harmless `a.txt` precedes the bad entry, so a package that was unpacked
// up to the error would show.
test.each([
  ['a damaged zip', addressOf(withOneByteChanged), 'damaged'],
  ['a zip that breaks off', addressOf(zip.slice(0, 15_000)), 'damaged'],
  ['a page in place of a zip', addressOf('<html></html>'), 'something else than a zip'],
  ['an empty answer', addressOf(), 'something else than a zip'],
  ['a zip that the server does not have', 'https://demo.school/ZQ_RootRepository/gone.zip', 'status 404'],
  ['a server that cannot be reached', 'http://localhost:1/ABC.zip', 'cannot be reached'],
  ['a file that would leave its folder', addressOf(await zipOf({ 'a.txt': 'now', '../photo.png': 'now' })), 'outside of its folder'],
  ['the same in the way of Windows', addressOf(await zipOf({ 'a.txt': 'now', '..\\photo.png': 'now' })), 'outside of its folder'],
])('%s is refused, and everything is as before', async (_, address, message) => {
  await expect(fetchZip(address)).rejects.toThrow(message)
  await expectEverythingAsBefore()
})

// The first zip is itself larger than the space left. The second shrinks to a small download and
// runs out of space only while it is unpacked.
test.each([
  ['the download', await zipOf({ 'film.mp4': 'x'.repeat(1_000_000) }, { level: 0 })],
  ['what is in it', await zipOf({ 'film.mp4': 'x'.repeat(10_000_000) })],
])('a device that is too full for %s says so, and everything is as before', async (_, large) => {
  const { usage = 0 } = await navigator.storage.estimate()
  const { origin } = location
  await cdp().send('Storage.overrideQuotaForOrigin', { origin, quotaSize: usage + 200_000 })
  await expect(fetchZip(addressOf(large))).rejects.toThrow('not enough free space')
  // Without a size, the command restores the normal quota, which later tests need.
  await cdp().send('Storage.overrideQuotaForOrigin', { origin })
  await expectEverythingAsBefore()
})

test('a cancelled download ends at once, and others go on', async () => {
  const large = addressOf(await zipOf({ 'reply.xml': '<reply>now</reply>', 'film.mp4': 'x'.repeat(5_000_000) }, { level: 0 }))
  const cancelled = downloadFileWithRequestKey(large, DOWNLOAD_PATH, 'ABC.zip', true, ['asset-1', 2], '501')
  const other = downloadFileWithRequestKey(large, DOWNLOAD_PATH, 'other.zip', true, 'asset-2', '501')
  // Matches the first value of the request key, so only the download for ABC ends. The other one
  // has its own key.
  cancelDownloads('asset-1')
  await expect(cancelled).rejects.toThrow('Cancelled')
  await expect(other).resolves.toContain('now')
  await expectEverythingAsBefore()
})

async function expectEverythingAsBefore() {
  expect(await textAt(`${EXTRACTED}photo.png`)).toBe('before')
  expect(await checkFileOrFolderExistance([`${EXTRACTED}a.txt`])).toBe('Missing')
  // The body runs only if the folder has an entry, so a single leftover fails the test.
  for await (const name of (await storageFolder('incoming')).keys()) expect.fail(`${name} is left over`)
}

test.each([
  ['../../XYZ.zip', 'XYZ'],
  ['folder\\XYZ.ZIP', 'XYZ'],
  ['Supporting%20Files.zip', 'Supporting Files'],
])('of the name %s only the last part counts', async (name, folder) => {
  const reply = readXml(await fetchZip(addressOf(zip), name))
  expect(textOf(reply, 'ExtractedDirectoryPath')).toBe(`/storage/.QuilnRepository/.Extracted/${folder}/`)
})

// Nothing usable remains of these names as a folder. For example, "...zip" without its ending is
// "..", the parent folder.
test.each(['', 'folder/', '.', '..', '.zip', '...zip'])('the name "%s" is refused', async name => {
  await expect(fetchZip(addressOf(zip), name)).rejects.toThrow('cannot be named')
})

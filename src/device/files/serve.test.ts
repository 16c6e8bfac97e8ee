/*
 * Stores files on a test device and requests them by URL, checking status, headers and body of the
 * replies. The tests share one device and a ten-byte film, stored before the first of them, which
 * the range, path and HEAD tests read. Others store their own files first, because `serveFile`
 * answers from what is stored.
 */
import { beforeAll, expect, test } from 'vitest'
import { fileAddress } from '../../base/files/devicePath'
import { startTestDevice } from '../../testing/device'
import { storeFile } from './fileJobs'
import { serveFile } from './serve'

/**
 * Blanks, "#" and "%" have a meaning of their own in URLs, so the file is found only if building
 * the address and decoding the path agree.
 */
const FILM = '/storage/BriselVelmonta/Class 1/Light & shadow #1/100%.mp4'

beforeAll(async () => {
  startTestDevice()
  await storeFile(FILM, new Blob(['0123456789']))
})

const ask = (address: string, range?: string) => serveFile(new Request(address, { headers: range ? { Range: range } : {} }))

// The last byte of a range is inclusive, while that of `slice` is not: `bytes=2-4` becomes
// `slice(2, 5)`, which is "234". `bytes=-2` counts back from the size, 10 - 2 = 8. An end of 99 is
// cut to 10, and a start of 10 leaves nothing to send, hence 416.
test.each([
  ['the whole file', undefined, 200, null, '0123456789'],
  ['a part', 'bytes=2-4', 206, 'bytes 2-4/10', '234'],
  ['the rest', 'bytes=7-', 206, 'bytes 7-9/10', '789'],
  ['the end', 'bytes=-2', 206, 'bytes 8-9/10', '89'],
  ['more than there is', 'bytes=8-99', 206, 'bytes 8-9/10', '89'],
  ['a part behind the end', 'bytes=10-', 416, 'bytes */10', ''],
])('gives %s', async (_, range, status, contentRange, text) => {
  const reply = await ask(fileAddress(FILM), range)
  expect(reply.status).toBe(status)
  expect(reply.headers.get('Content-Range')).toBe(contentRange)
  expect(await reply.text()).toBe(text)
})

test.each([
  ['a path without its first slash', fileAddress(FILM.slice(1))],
  ['a "file:" address', fileAddress(`file://${FILM}`)],
  ['blanks that are written as %20', fileAddress(FILM.replaceAll(' ', '%20'))],
  ['a link with a bare "%" in an app below another folder', `https://school.test/files/app/files${FILM.replace('#', '%23')}`],
])('finds the file by %s', async (_, address) => {
  expect(await (await ask(address)).text()).toBe('0123456789')
})

// A folder, or a path that goes on below a file, counts as missing too, not as the failed read
// that gives 503.
test.each(['/storage/gone.mp4', '/storage/BriselVelmonta', `${FILM}/deeper.mp4`])('has nothing at %s', async path => {
  expect((await ask(fileAddress(path))).status).toBe(404)
})

test.each([
  ['/storage/BriselVelmonta/lesson.js', 'text/javascript'],
  ['/storage/BriselVelmonta/lesson.mjs', 'text/javascript'],
  ['/storage/.QuilnRepository/.Shared/N12/lesson.mjs', 'text/plain'],
  ['/storage/BriselVelmonta/lesson.wasm', 'application/wasm'],
  ['/storage/.QuilnRepository/.Shared/N12/lesson.js', 'text/plain'],
])('serves %s as %s', async (path, type) => {
  await storeFile(path, new Blob(['start()']))
  expect((await ask(fileAddress(path))).headers.get('Content-Type')).toContain(type)
})

test('finds a file whose name is encoded as in a web address', async () => {
  const folder = '/storage/.QuilnRepository/.Resources/N13/'
  const name = 'जल #1 & 2+3.png'
  await storeFile(folder + name, new Blob(['water']))
  expect(await (await ask(fileAddress(folder + encodeURIComponent(name)))).text()).toBe('water')
  // Followed as "..", the encoded dots would lead back to the file just stored, so 404 shows that
  // they are not.
  expect((await ask(fileAddress(`${folder}%2E%2E/N13/${encodeURIComponent(name)}`))).status).toBe(404)
})

test('finds a file whose name is written in another case, but not in another folder of trust', async () => {
  const leaf = '/storage/.QuilnRepository/.Resources/N12/Images/Leaf.PNG'
  // This makes two folders that differ only in case. The request below names `images` exactly, yet
  // its leaf lies in `Images`, so the search must not settle for the exact match.
  await Promise.all([storeFile(leaf, new Blob(['leaf'])), storeFile(leaf.replace('Images/Leaf', 'images/root'), new Blob(['root']))])
  const status = async (path: string) => (await ask(fileAddress(path))).status
  const small = '/storage/.QuilnRepository/.Resources/n12/images/leaf.png'
  expect(await (await ask(fileAddress(small))).text()).toBe('leaf')
  expect([await status(small.replace('.Resources', '.resources')), await status(small.replace('leaf', 'stem'))]).toEqual([404, 404])
})

test.each([
  ['a page that names none', '<h1>½</h1>', 'text/html; charset=utf-8'],
  ['a page with its own', '<meta http-equiv="Content-Type" content="text/html; charset=windows-1252">', 'text/html'],
])('gives the encoding of %s', async (_, page, type) => {
  const path = '/storage/BriselVelmonta/page.htm'
  await storeFile(path, new Blob([page]))
  expect((await ask(fileAddress(path))).headers.get('Content-Type')).toBe(type)
})

test('answers HEAD without the content', async () => {
  const reply = await serveFile(new Request(fileAddress(FILM), { method: 'HEAD' }))
  expect([reply.status, reply.headers.get('Content-Length'), await reply.text()]).toEqual([200, '10', ''])
})

test('scripts run in content of the school, but not in what students handed in', async () => {
  const page = new Blob(['<img src="photo.png"><script>top.stolen = true</script>'])
  const lesson = '/storage/.QuilnRepository/.Resources/lesson/index.html'
  // The extension in capitals must not keep the page from being recognised as HTML and sandboxed.
  const homework = '/storage/.QuilnRepository/.Extracted/reply/HOMEWORK.HTML'
  await Promise.all([storeFile(lesson, page), storeFile(homework, page)])
  expect((await ask(fileAddress(lesson))).headers.get('Content-Security-Policy')).toBe(null)
  const reply = await ask(fileAddress(homework))
  expect(reply.headers.get('Content-Type')).toContain('text/html')
  // The semicolon matters: with a further permission after this one, such as `allow-scripts`, the
  // text would not match.
  expect(reply.headers.get('Content-Security-Policy')).toContain('sandbox allow-same-origin;')
})

/*
 * Runs the app's viewers in a real browser, from the plugin operations down to the overlay. The
 * files are stored once, in a single folder, and then shared by the tests. A typical test starts
 * an operation without awaiting it, waits until the overlay is ready, looks inside it and goes
 * back. Only then does it await the operation, whose promise stays pending as long as the viewer
 * is open.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { ShownFailure } from '../../base/failure'
import { CDVVideo, xmlpath } from '../../plugin/retiredOperations'
import { Decryption, openARFile, openDoc, openHtmlIFile, openImage, pdfPlay, playAudio, playVideoFile } from '../../plugin/viewers'
import { deferred } from '../../testing/deferred'
import { startTestDevice } from '../../testing/device'
import { waitUntil } from '../../testing/waits'
import '../../ui/theme/busy.css'
import { storeFile } from '../files/fileJobs'
import { disableBackKey } from '../shell/backKey'
import { openViewer } from './viewer'

/**
 * The space matters: `open` passes it as `%20`, while the operations that take a plain path or a
 * file address get it as it is.
 */
const FOLDER = '/storage/BriselVelmonta/Class 7/'
const real = ['picture.png', 'pages.pdf', 'sound.wav', 'film.webm']
/** The browser tells by the content which format it is. */
const fromPhones = {
  'film.MOV': 'film.webm',
  'film.m4v': 'film.webm',
  'film.3gp': 'film.webm',
  'sound.aac': 'sound.wav',
  'sound.opus': 'sound.wav',
  'picture.jfif': 'picture.png',
}
/**
 * All of these get the same few words as content. The name alone decides on the type, and so on
 * whether a viewer tries the file and fails or none is found.
 */
const other = ['marks.xlsx', 'broken.png', 'broken.pdf', 'broken.mp4', 'experiment.avi']

/** A document of one page, whose offsets pdf.js finds by itself. */
const pdfOf = (pageEntries: string, trailerEntries: string, ...objects: string[]) =>
  new Blob([
    `%PDF-1.4
    1 0 obj <</Type/Catalog/Pages 2 0 R>> endobj
    2 0 obj <</Type/Pages/Kids[3 0 R]/Count 1>> endobj
    3 0 obj <</Type/Page/Parent 2 0 R/MediaBox[0 0 100 100]${pageEntries}>> endobj
    ${objects.map((object, index) => `${index + 4} 0 obj ${object} endobj`).join('\n')}
    trailer <</Root 1 0 R${trailerEntries}>>`,
  ])

const key = `<${'00'.repeat(32)}>`
/**
 * The `Encrypt` entry makes pdf.js end with a `PasswordException`, which the PDF viewer turns into
 * the offer of another app.
 */
const locked = pdfOf('', `/ID[<00><00>]/Encrypt<</Filter/Standard/V 1/R 2/P -4/O${key}/U${key}>>`)

const letter = 'BT /F1 200 Tf 0 0 Td (M) Tj ET'
/**
 * The font names the encoding `90ms-RKSJ-H` and brings neither the map nor glyphs, so pdf.js has
 * to fetch the map through the viewer. The objects are numbered from 4 in the order given here,
 * and the references 4 to 7 rely on that order.
 */
const japanese = pdfOf(
  '/Contents 4 0 R/Resources<</Font<</F1 5 0 R>>>>',
  '',
  `<</Length ${letter.length}>>\nstream\n${letter}\nendstream`,
  '<</Type/Font/Subtype/Type0/BaseFont/Gothic/Encoding/90ms-RKSJ-H/DescendantFonts[6 0 R]>>',
  `<</Type/Font/Subtype/CIDFontType2/BaseFont/Gothic/CIDSystemInfo<</Registry(Adobe)/Ordering(Japan1)/Supplement 2>>/FontDescriptor 7 0 R>>`,
  '<</Type/FontDescriptor/FontName/Gothic/Flags 4/FontBBox[0 0 1000 1000]/ItalicAngle 0/Ascent 900/Descent -100/StemV 80>>',
)

beforeAll(async () => {
  disableBackKey()
  for (const name of real) await storeFile(FOLDER + name, await (await fetch(`/src/testing/files/${name}`)).blob())
  for (const [name, source] of Object.entries(fromPhones))
    await storeFile(FOLDER + name, await (await fetch(`/src/testing/files/${source}`)).blob())
  // The name promises a film, but the content has no picture. The video element therefore loads
  // with a `videoWidth` of 0, and the viewer falls back to a sound player.
  await storeFile(`${FOLDER}soundOnly.mp4`, await (await fetch('/src/testing/files/sound.wav')).blob())
  await storeFile(`${FOLDER}japanese.pdf`, japanese)
  await storeFile(`${FOLDER}secret.pdf`, locked)
  await storeFile(`${FOLDER}lab.xml`, new Blob(['<activity/>']))
  for (const name of other) await storeFile(FOLDER + name, new Blob(['Neither picture nor film']))
})

// The new body also removes a dialog that a failed test has left open. The focused button is what
// the focus must return to when a viewer closes.
beforeEach(() => {
  document.body.innerHTML = '<button>Open the lesson</button>'
  document.querySelector('button')?.focus()
})

const open = (name: string, title = '') =>
  openHtmlIFile({
    path: FOLDER.replace(' ', '%20') + name,
    extension: name.slice(name.lastIndexOf('.')),
    userId: '501',
    scheduleUserId: '8501',
    assetId: '31',
    name: title,
  })

/**
 * The state turns to `ready` when the viewer's work has ended. That includes files that were
 * handed over to other apps, since `showFile` catches the errors of viewers.
 */
const viewer = () => document.querySelector<HTMLDialogElement>('.viewer[data-state=ready]')
const shown = () => waitUntil(viewer)
const find = <E extends Element>(selector: string) => document.querySelector<E>(`.viewer ${selector}`)
const goBack = () => page.getByRole('button', { name: 'Back' }).click()

// The first test, since only the first sound has to wait for its player.
test('a sound does not begin after the teacher has left', async () => {
  const begun = vi.spyOn(URL, 'createObjectURL')
  // At once, while the player is still being loaded: no other test has opened a sound yet.
  const leaving = new MutationObserver(() => document.querySelector<HTMLDialogElement>('.viewer')?.close())
  // The observer's callback runs only after the current code, when `openViewer` has already shown
  // the dialog and listens for its closing.
  leaving.observe(document.body, { childList: true })
  await playAudio(`${FOLDER}sound.wav`)
  leaving.disconnect()
  // Waits for the same module that `showFile` is loading. The pause after it gives `showFile` time
  // to go on, or else the check could pass too early.
  await import('./media')
  await new Promise(resolve => setTimeout(resolve, 100))
  expect(begun).not.toHaveBeenCalled()
})

test.each<[name: string, size: () => unknown, expected: unknown]>([
  ['picture.png', () => find<HTMLImageElement>('img')?.naturalWidth, 120],
  ['film.webm', () => find<HTMLVideoElement>('video')?.videoWidth, 64],
  ['sound.wav', () => find<HTMLAudioElement>('audio')?.duration, 0.2],
])('shows %s and returns how long it was open', async (name, size, expected) => {
  const report = open(name)
  // The sizes are read only after this, because the elements and their metadata do not exist
  // before.
  await shown()
  expect(size()).toBe(expected)
  await goBack()
  const time = expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/)
  const TrackingHistory = [{ trackingStartTime: time, trackingEndTime: time }]
  expect(await report).toEqual({ userID: '501', suID: '8501', assetID: '31', TrackingHistory })
  expect(document.querySelector('dialog')).toBeNull()
})

test('a file that takes long to open shows that it is loading', async () => {
  // Only these two are replaced, so that promises and the browser's own events go on as usual.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const { promise, resolve } = deferred()
  const closed = openViewer('A long book', () => promise)
  const isLoading = () => {
    const area = find('.area[data-working]')
    // The attribute alone shows nothing. The ring is drawn by the style sheet imported above, so
    // its pseudo-element is checked too.
    return area !== null && getComputedStyle(area, '::after').display !== 'none'
  }
  // The ring is due after 500 ms: at 499 it must be absent, and one more millisecond brings it.
  vi.advanceTimersByTime(499)
  expect(isLoading()).toBe(false)
  vi.advanceTimersByTime(1)
  expect(isLoading()).toBe(true)
  vi.useRealTimers()
  resolve()
  await shown()
  expect(isLoading()).toBe(false)
  await goBack()
  await closed
})

test.each(Object.entries(fromPhones))('shows %s, as phones name it', async (name, source) => {
  const closed = open(name)
  await shown()
  // The source tells which element to expect; pictures are not listed and fall back to `img`.
  expect(find({ 'film.webm': 'video', 'sound.wav': 'audio' }[source] ?? 'img')).not.toBeNull()
  // A film of which only the sound plays would also show a player, but next to this offer.
  expect(find('.other-apps')).toBeNull()
  await goBack()
  await closed
})

/** What a scanned code opens may be all that the teacher touches. */
function touchAndPressBackKey(): void {
  find('img')?.dispatchEvent(new PointerEvent('pointerup', { bubbles: true }))
  // Without this entry, going back would leave the test page itself.
  expect(history.state).toBe('guard')
  history.back()
}

test.each<[string, () => unknown]>([
  ['its button', goBack],
  ['Escape', () => userEvent.keyboard('{Escape}')],
  ['the back key', touchAndPressBackKey],
])('%s leads back to the screen as it was', async (_, leave) => {
  // Clears a guard that an earlier case may have left, so that the back key's case finds only its
  // own.
  history.replaceState(null, '')
  const closed = open('picture.png')
  await shown()
  await leave()
  await closed
  await expect.element(page.getByRole('button', { name: 'Open the lesson' })).toHaveFocus()
})

test.each([
  ['picture.png', openImage, 'img'],
  ['film.webm', playVideoFile, 'video'],
  ['film.webm', (address: string) => CDVVideo.play(address, true), 'video'],
  ['pages.pdf', pdfPlay, '[aria-label="Page 1"]'],
])('opens %s by its file address', async (name, openByAddress, content) => {
  const closed = openByAddress(`file://${FOLDER}${name}`)
  await shown()
  expect(find(content)).not.toBeNull()
  await goBack()
  await closed
})

test("opens a lab activity's document by its file address", async () => {
  const closed = xmlpath(`file://${FOLDER}lab.xml`)
  // Level 1 is the title in the top bar. The offer of other apps would repeat the file's name at
  // level 2.
  await expect.element(page.getByRole('heading', { name: 'lab.xml', level: 1 })).toBeVisible()
  await goBack()
  await closed
})

/** Returns a page's canvas once it is drawn at the screen's resolution. */
const drawn = (number: number) =>
  waitUntil(() => {
    const canvas = find<HTMLCanvasElement>(`[aria-label="Page ${number}"] canvas`)
    // After a zoom the old canvas is stretched until the page is redrawn, so its width differs for
    // a while. At a ratio of 2, a canvas shown 400 pixels wide must have 800. Without a canvas,
    // undefined is compared with 0 and the wait goes on.
    return canvas?.width === Math.round((canvas?.clientWidth ?? 0) * devicePixelRatio) && canvas
  })

const colourAtFoot = (canvas: HTMLCanvasElement) =>
  [...(canvas.getContext('2d')?.getImageData(canvas.width / 2, canvas.height - 5, 1, 1).data ?? [])].slice(0, 3)

test('draws the pages of a document as they come into view, and sharper when they grow', async () => {
  const closed = open('pages.pdf')
  await shown()
  const first = await drawn(1)
  // Page 1 is red at its foot and page 6 cyan, so the colours also prove that the right page was
  // drawn.
  expect(colourAtFoot(first)).toEqual([255, 0, 0])
  expect(find('[aria-label="Page 6"] canvas')).toBeNull()

  await userEvent.keyboard('+')
  // Polled, because the redrawing starts 150 ms after the last change of size. One decimal allows
  // a deviation of up to 0.05, which covers the rounding to whole pixels.
  await expect.poll(async () => (await drawn(1)).width / first.width).toBeCloseTo(1.5, 1)

  find('[aria-label="Page 6"]')?.scrollIntoView()
  expect(colourAtFoot(await drawn(6))).toEqual([0, 255, 255])
  // A page that is more than half a screen away gives up its canvas, but the observer reports that
  // with a delay.
  await expect.poll(() => find('[aria-label="Page 1"] canvas')).toBeNull()
  await goBack()
  await closed
})

test('draws text whose character map the document does not contain', async () => {
  const closed = open('japanese.pdf')
  await shown()
  const canvas = await drawn(1)
  const { data } = canvas.getContext('2d')?.getImageData(0, 0, canvas.width, canvas.height) ?? { data: [] }
  expect(data).toContain(0)
  await goBack()
  await closed
})

// Both `broken.mp4` and `experiment.avi` fail to load. The texts differ because `canPlayType`
// accepts the first type, which leaves damage as the explanation, and rejects the second.
test.each([
  ['marks.xlsx', 'This file opens in another app.'],
  ['broken.png', 'This file cannot be shown here. It may be damaged.'],
  ['broken.pdf', 'This file cannot be shown here. It may be damaged.'],
  ['broken.mp4', 'This file cannot be shown here. It may be damaged.'],
  ['experiment.avi', 'This browser cannot play this kind of file. Another app may.'],
  ['soundOnly.mp4', 'Only the sound can be played here. If there is a picture, another app may show it.'],
  ['secret.pdf', 'This document has a password. Another app can open it.'],
])('hands over %s', async (name, reason) => {
  const closed = openDoc(FOLDER + name, '')
  await expect.element(page.getByText(reason)).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Save to this device' })).toBeVisible()
  await goBack()
  await closed
})

test('says why a web page cannot be shown without the service worker', async () => {
  await storeFile(`${FOLDER}lesson.html`, new Blob(['<h1>Light</h1>']))
  const closed = open('lesson.html')
  await expect.element(page.getByText('The app is not complete on this device yet.')).toBeVisible()
  await goBack()
  await closed
})

test.each<[string, () => Promise<unknown>]>([
  ['a resource', () => open('gone.pdf')],
  ['a sound', () => playAudio(`${FOLDER}gone.wav`)],
  ['a protected file', () => Decryption(`${FOLDER}gone.mp4`, '/storage/BriselVelmonta')],
  ['something for glasses of virtual reality', () => openARFile({ AssetId: 31 })],
])('tells that %s cannot be opened, and ends the step', async (_, start) => {
  // The rejection is caught at once. Otherwise it could count as unhandled while the test still
  // looks for the message.
  const end = start().catch(error => error)
  await expect.element(page.getByText('Failed to play content, please try again later')).toBeVisible()
  await page.getByRole('button', { name: 'OK' }).click()
  expect(await end).toBeInstanceOf(ShownFailure)
})

test.each(['picture.png', 'lesson.HTML'])('on iOS, %s opens as well', async name => {
  startTestDevice({ platform: 'ios' })
  // Both names get the bytes of a picture. That is enough here, since only the title and the
  // report are checked.
  await storeFile(FOLDER + name, await (await fetch('/src/testing/files/picture.png')).blob())
  const report = open(name, 'Earth')
  await expect.element(page.getByRole('heading', { name: 'Earth' })).toBeVisible()
  await goBack()
  expect(await report).toMatchObject({ userID: '501', suID: '8501', assetID: '31' })
})

/*
 * Checks in real frames that content gets a history of its own, and that touches set the back
 * key's guard. The document is watched once for all tests, and the places to go back to are kept
 * in the watched module, so they outlast a test. A test that expects content to leave therefore
 * needs earlier places to be used up or their frames removed. Most checks poll, since frames
 * navigate and report their changes asynchronously.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { prePackagedAddress, reachableAddress } from '../../base/wire/serverAddress'
import { setSchoolFaults } from '../../testing/device'
import { announceContent } from '../../ui/content/contentFrame'
import { guardHistoryOnTouch } from './backKey'
import { watchContentHistory } from './contentHistory'

const pageWith = (body: string) => URL.createObjectURL(new Blob([body], { type: 'text/html' }))

// Like the back key's guard, which the browser's own way back would use up.
const onNavigation = vi.fn(() => history.pushState('guard', ''))
watchContentHistory(document, onNavigation)

beforeEach(() => {
  // Gives `history.back` its real behaviour again after tests that stub it.
  vi.restoreAllMocks()
  // The same mock stays registered throughout, so its calls are counted afresh for each test.
  onNavigation.mockClear()
})

/** Opens a page that shows another one in a frame. */
async function openContent(address: string, opensAt = address) {
  const outer = document.createElement('iframe')
  // Listens before the frame is attached, so that its load cannot be missed.
  const loaded = new Promise(resolve => outer.addEventListener('load', resolve))
  outer.src = pageWith(`<iframe src="${address}"></iframe>`)
  document.body.append(outer)
  await loaded
  const inner = () => outer.contentWindow?.frames[0] as Window
  // Waits for the address and the end of loading together, because the address changes while the
  // page is still incomplete.
  const shows = (expected: string) =>
    expect.poll(() => [inner().location.href, inner().document.readyState]).toEqual([expected, 'complete'])
  await shows(opensAt)
  return { inner, shows, close: () => outer.remove() }
}

test('follows the frames within a page, and turns back for either way of asking', async () => {
  const [first, second, third] = ['1', '2', '3'].map(pageWith) as [string, string, string]
  const { inner, shows } = await openContent(first)
  // The first page of a frame has no page before it and no state, so it does not count as a
  // navigation.
  expect(onNavigation).not.toHaveBeenCalled()
  inner().location.assign(second)
  await expect.poll(() => onNavigation).toHaveBeenCalledTimes(1)
  inner().location.assign(third)
  await expect.poll(() => onNavigation).toHaveBeenCalledTimes(2)
  // Pages 1 and 2 lie behind page 3. The two steps take page 2 and then page 1 off the list, and
  // the second replacement overtakes the first, so page 1 is what shows in the end.
  inner().history.go(-2)
  await shows(first)
})

test('on its first page, content that goes back leaves, whatever was read before it', async () => {
  const book = await openContent(pageWith('1'))
  book.inner().location.assign(pageWith('2'))
  await expect.poll(() => onNavigation).toHaveBeenCalledTimes(1)
  // Removing the frame takes away its window, and places without one are dropped at the next step
  // back. Otherwise the new content would find the closed book's first page behind it.
  book.close()

  // Stubbed because the real call would move the page that runs the tests.
  const leave = vi.spyOn(history, 'back').mockReturnValue()
  const next = await openContent(pageWith('1'))
  next.inner().history.back()
  expect(leave).toHaveBeenCalledOnce()
})

/** Opens a book whose history is followed from its first script on, and returns how to go back in it. */
async function openBook(script: string, opensAt: unknown) {
  const book = document.createElement('iframe')
  book.src = pageWith(`<script>${script}</script>`)
  document.body.append(book)
  announceContent(book)
  // A place is named by its state, or by the hash of its address if the state is null: 3 after
  // `pushState(3, '')`, and an empty string at a plain start.
  const place = () => book.contentWindow?.history.state ?? book.contentWindow?.location.hash
  await expect.poll(() => [place(), book.contentDocument?.readyState]).toEqual([opensAt, 'complete'])
  return { place, goBack: () => book.contentWindow?.history.back() }
}

/**
 * Leaves the book at 3, with its start, 1 and 2 behind it. Three steps back show 2, 1 and the
 * start, and the fourth leaves.
 */
const PUSHING = "for (const number of [1, 2, 3]) history.pushState(number, '')"

// Each row gives a name, the book's script and the places expected. The first place is where the
// book opens, and the others are what each step back reaches. The forwarding page is missing from
// its row, because returning to it would only forward again.
test.each([
  ['pushes each page up to its bookmark', PUSHING, [3, 2, 1, '']],
  [
    'comes after a page that only forwards',
    `onload = () => location.assign('${pageWith(`<script>history.pushState(5, '')</script>`)}#start')`,
    [5, '#start'],
  ],
  ['replaces its first state', "history.replaceState(5, '')", [5]],
  ['names its page in its address', "location.hash = '5'", ['#5']],
  ['replaces its address, even late,', "onload = () => setTimeout(() => location.replace('#5'), 100)", ['#5']],
])('as in a browser, a book that %s while it loads turns back to its start, and then leaves', async (_, script, [bookmark, ...earlier]) => {
  const leave = vi.spyOn(history, 'back').mockReturnValue()
  const { place, goBack } = await openBook(script, bookmark)
  for (const expected of earlier) {
    goBack()
    await expect.poll(place).toBe(expected)
  }
  // Leaving too early would also be wrong, so this is checked before the one step that goes beyond
  // the start.
  expect(leave).not.toHaveBeenCalled()
  goBack()
  expect(leave).toHaveBeenCalledOnce()
})

test('a page that waits for a picture of a silent host is followed too, and its first touch guards the history', async () => {
  // Holds the picture back for a minute, so the page that shows it stays incomplete for the whole
  // test.
  await setSchoolFaults([{ fault: 'slow', operation: 'prePackaged.zip', milliseconds: 60_000, once: true }])
  const picture = reachableAddress(`${prePackagedAddress()}LessonImages.zip`)
  const first = pageWith('1')
  const { inner, shows, close } = await openContent(first)
  // Watches the outer page only. The touch further down is noticed because the inner frame
  // announces its new page before it has loaded.
  guardHistoryOnTouch(inner().parent.document)
  inner().location.assign(pageWith(`2<img src="${picture}">`))
  await expect.poll(() => onNavigation).toHaveBeenCalledOnce()
  // Proves that the navigation was noticed before the load, not because of it.
  expect(inner().document.readyState).not.toBe('complete')
  // The mock has already pushed the same guard state on navigation. Clearing it means that only
  // the touch can bring it back.
  history.replaceState(null, '')
  inner().document.dispatchEvent(new PointerEvent('pointerup'))
  expect(history.state).toBe('guard')
  inner().history.back()
  await shows(first)
  close()
})

test('a touch of a frame within the content guards the history too', async () => {
  // Starts before any frame exists, so the outer frame has to be picked up when it loads, and the
  // inner one through it.
  guardHistoryOnTouch(document)
  const { inner, close } = await openContent(pageWith('A sheet'))
  history.replaceState(null, '')
  inner().document.dispatchEvent(new PointerEvent('pointerup'))
  expect(history.state).toBe('guard')
  close()
})

test("a book's sheets add nothing to the browser's history, and turn without loading the book again", async () => {
  const { inner } = await openContent(pageWith('A launcher'))
  inner().location.assign(pageWith('A book'))
  await expect.poll(() => onNavigation).toHaveBeenCalledTimes(1)
  // Counted after the move to the book, which does add an entry. The sheets that follow must not.
  const entries = history.length
  const book = inner()
  const address = book.location.href
  const sheets: unknown[] = []
  book.addEventListener('popstate', ({ state }) => sheets.push(state))
  book.history.pushState(2, '')
  book.history.replaceState('2, with a note', '')
  book.history.pushState(3, '', '#3')
  expect([book.history.state, history.length]).toEqual([3, entries])

  // The replaced state comes back, not the 2 that was first pushed, and the address loses the `#3`
  // of the last sheet.
  book.history.back()
  await expect.poll(() => sheets).toEqual(['2, with a note'])
  expect([book.history.state, book.location.href]).toEqual(['2, with a note', address])
  book.history.forward()
  await expect.poll(() => sheets).toEqual(['2, with a note', 3])
  // Both steps are taken at once, but only the last place is restored. That is the book before its
  // first sheet, whose state is null.
  book.history.go(-2)
  await expect.poll(() => sheets.at(-1)).toBe(null)
})

test('a page that is left on a later sheet comes back on that sheet', async () => {
  const { inner } = await openContent(pageWith('A book'))
  inner().history.pushState(2, '')
  inner().location.assign(pageWith('A film'))
  await expect.poll(() => onNavigation).toHaveBeenCalledTimes(1)
  inner().history.back()
  // The book is loaded anew here, and its state is put back only after that load, so text and
  // state are polled together.
  await expect.poll(() => [inner().document.body.textContent, inner().history.state]).toEqual(['A book', 2])
})

test('going back to an anchor scrolls there, without loading the page again', async () => {
  // The tall paragraph pushes the chapter out of view, so the scroll position tells which of the
  // two shows.
  const { inner } = await openContent(pageWith('<p style="height: 5000px">Contents<p id="chapter">Chapter'))
  const scrolled = () => inner().scrollY > 0
  // A mark on the window, which loading the page again would wipe out. The last line looks for it.
  Object.assign(inner(), { isSame: true })
  inner().location.hash = 'chapter'
  await expect.poll(scrolled).toBe(true)
  // The new anchor is recorded on `hashchange`, which comes later than the scroll. Going back
  // before that would not lead to the contents.
  await expect.poll(() => onNavigation).toHaveBeenCalledTimes(1)
  inner().history.back()
  await expect.poll(scrolled).toBe(false)
  inner().history.forward()
  await expect.poll(scrolled).toBe(true)
  expect(inner()).toHaveProperty('isSame')
})

import { beforeEach, expect, test, vi } from 'vitest'
import { announceContent } from '../../ui/content/contentFrame'
import { watchContentHistory } from './contentHistory'

const pageWith = (body: string) => URL.createObjectURL(new Blob([body], { type: 'text/html' }))

// Like the back key's guard, which the browser's own way back would use up.
const onNavigation = vi.fn(() => history.pushState('guard', ''))
watchContentHistory(document, onNavigation)

beforeEach(() => {
  vi.restoreAllMocks()
  onNavigation.mockClear()
})

/** Opens a page that shows another one in a frame. */
async function openContent(address: string, opensAt = address) {
  const outer = document.createElement('iframe')
  const loaded = new Promise(resolve => outer.addEventListener('load', resolve))
  outer.src = pageWith(`<iframe src="${address}"></iframe>`)
  document.body.append(outer)
  await loaded
  const inner = () => outer.contentWindow?.frames[0] as Window
  const shows = (expected: string) =>
    expect.poll(() => [inner().location.href, inner().document.readyState]).toEqual([expected, 'complete'])
  await shows(opensAt)
  return { inner, shows, close: () => outer.remove() }
}

test('follows the frames within a page, and turns back for either way of asking', async () => {
  const [first, second, third] = ['1', '2', '3'].map(pageWith) as [string, string, string]
  const { inner, shows } = await openContent(first)
  expect(onNavigation).not.toHaveBeenCalled()
  inner().location.assign(second)
  await expect.poll(() => onNavigation).toHaveBeenCalledTimes(1)
  inner().location.assign(third)
  await expect.poll(() => onNavigation).toHaveBeenCalledTimes(2)
  inner().history.go(-2)
  await shows(first)
})

test('on its first page, content that goes back leaves, whatever was read before it', async () => {
  const book = await openContent(pageWith('1'))
  book.inner().location.assign(pageWith('2'))
  await expect.poll(() => onNavigation).toHaveBeenCalledTimes(1)
  book.close()

  const leave = vi.spyOn(history, 'back').mockReturnValue()
  const next = await openContent(pageWith('1'))
  next.inner().history.back()
  expect(leave).toHaveBeenCalledOnce()
})

test.each([
  ['pushes', "history.pushState(5, '')", ''],
  ['replaces', "history.replaceState(5, '')", ''],
  ['names in its address', "location.hash = '5'", '#5'],
])('a book that %s its bookmark while it loads turns back to its start, and only then leaves', async (_, resume, hash) => {
  const leave = vi.spyOn(history, 'back').mockReturnValue()
  const address = pageWith(`<script>${resume}</script>`)
  const { inner } = await openContent(address, address + hash)
  const turned = vi.fn()
  inner().addEventListener('popstate', ({ state }) => turned(state, inner().location.hash))
  inner().history.back()
  await expect.poll(() => turned.mock.calls).toEqual([[null, '']])
  expect(leave).not.toHaveBeenCalled()
  inner().history.back()
  expect(leave).toHaveBeenCalledOnce()
})

test('a book that pushes each page up to its bookmark while it loads turns back one by one', async () => {
  const book = document.createElement('iframe')
  book.src = pageWith('<script>for (const number of [1, 2, 3]) history.pushState(number, "")</script>')
  const loaded = new Promise(resolve => book.addEventListener('load', resolve))
  document.body.append(book)
  announceContent(book)
  await loaded
  for (const state of [2, 1, null]) {
    book.contentWindow?.history.back()
    await expect.poll(() => book.contentWindow?.history.state).toBe(state)
  }
})

test("a book's sheets add nothing to the browser's history, and turn without loading the book again", async () => {
  const { inner } = await openContent(pageWith('A launcher'))
  inner().location.assign(pageWith('A book'))
  await expect.poll(() => onNavigation).toHaveBeenCalledTimes(1)
  const entries = history.length
  const book = inner()
  const address = book.location.href
  const sheets: unknown[] = []
  book.addEventListener('popstate', ({ state }) => sheets.push(state))
  book.history.pushState(2, '')
  book.history.replaceState('2, with a note', '')
  book.history.pushState(3, '', '#3')
  expect([book.history.state, history.length]).toEqual([3, entries])

  book.history.back()
  await expect.poll(() => sheets).toEqual(['2, with a note'])
  expect([book.history.state, book.location.href]).toEqual(['2, with a note', address])
  book.history.forward()
  await expect.poll(() => sheets).toEqual(['2, with a note', 3])
  book.history.go(-2)
  await expect.poll(() => sheets.at(-1)).toBe(null)
})

test('a page that is left on a later sheet comes back on that sheet', async () => {
  const { inner } = await openContent(pageWith('A book'))
  inner().history.pushState(2, '')
  inner().location.assign(pageWith('A film'))
  await expect.poll(() => onNavigation).toHaveBeenCalledTimes(1)
  inner().history.back()
  await expect.poll(() => [inner().document.body.textContent, inner().history.state]).toEqual(['A book', 2])
})

test('going back to an anchor scrolls there, without loading the page again', async () => {
  const { inner } = await openContent(pageWith('<p style="height: 5000px">Contents<p id="chapter">Chapter'))
  const scrolled = () => inner().scrollY > 0
  Object.assign(inner(), { isSame: true })
  inner().location.hash = 'chapter'
  await expect.poll(scrolled).toBe(true)
  await expect.poll(() => onNavigation).toHaveBeenCalledTimes(1)
  inner().history.back()
  await expect.poll(scrolled).toBe(false)
  inner().history.forward()
  await expect.poll(scrolled).toBe(true)
  expect(inner()).toHaveProperty('isSame')
})

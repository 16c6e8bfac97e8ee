import { beforeEach, expect, test, vi } from 'vitest'
import { watchContentHistory } from './contentHistory'

const pageWith = (body: string) => URL.createObjectURL(new Blob([body], { type: 'text/html' }))

// Like the back key's guard, which the browser's own way back would use up.
const onNavigation = vi.fn(() => history.pushState('guard', ''))
watchContentHistory(document, onNavigation)

beforeEach(() => onNavigation.mockClear())

/** Opens a page that shows another one in a frame. */
async function openContent(address: string) {
  const outer = document.createElement('iframe')
  const loaded = new Promise(resolve => outer.addEventListener('load', resolve))
  outer.src = pageWith(`<iframe src="${address}"></iframe>`)
  document.body.append(outer)
  await loaded
  const inner = () => outer.contentWindow?.frames[0] as Window
  const shows = (expected: string) =>
    expect.poll(() => [inner().location.href, inner().document.readyState]).toEqual([expected, 'complete'])
  await shows(address)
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

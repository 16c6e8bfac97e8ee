import { expect, test, vi } from 'vitest'
import { watchContentHistory } from './contentHistory'

const pageWith = (body: string) => URL.createObjectURL(new Blob([body], { type: 'text/html' }))

test('follows the frames within a page, and turns back for either way of asking', async () => {
  const [first, second, third] = ['1', '2', '3'].map(pageWith) as [string, string, string]
  // Like the back key's guard, which the browser's own way back would use up.
  const onNavigation = vi.fn(() => history.pushState('guard', ''))
  watchContentHistory(document, onNavigation)
  const outer = document.createElement('iframe')
  const loaded = new Promise(resolve => outer.addEventListener('load', resolve))
  outer.src = pageWith(`<iframe src="${first}"></iframe>`)
  document.body.append(outer)
  await loaded

  const inner = () => outer.contentWindow?.frames[0] as Window
  const shows = (address: string) => expect.poll(() => [inner().location.href, inner().document.readyState]).toEqual([address, 'complete'])
  await shows(first)
  expect(onNavigation).not.toHaveBeenCalled()
  inner().location.assign(second)
  await expect.poll(() => onNavigation).toHaveBeenCalledTimes(1)
  inner().location.assign(third)
  await expect.poll(() => onNavigation).toHaveBeenCalledTimes(2)
  inner().history.go(-2)
  await shows(first)
})

/*
 * Tests swipes and the two step buttons together in a real browser, on a page with one element for
 * each kind of touch. Swipes and buttons report to the same `move` mock, so its list of calls
 * tells which directions were reported, and in which order.
 */
import { render } from 'lit-html'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { centreOf, dragFinger, slideFinger } from '../../testing/finger'
import { element, freshMain } from '../../testing/testPage'
import { sortable } from '../drag/sortable'
import { NEXT, PREVIOUS, previousAndNext } from './previousAndNext'
import { listenForSwipes } from './swipes'

const move = vi.fn()

beforeEach(async () => {
  await page.viewport(412, 600)
  // The mock is shared by the tests, so calls left from the one before would be counted again.
  move.mockClear()
  const main = freshMain(`
    <p style="height: 150px; overflow: auto">A text that could scroll, but fits</p>
    <input style="width: 100%" value="typed">
    <section style="overflow: auto"><div style="width: 900px; height: 80px"></div></section>
    <ul><li style="height: 50px">Seed</li></ul>
    <footer></footer>`)
  // Makes the list item draggable, so that a press on it belongs to the drag and not to a swipe.
  sortable([element('ul')], {})
  render(previousAndNext({ hasPrevious: false, hasNext: true, move }), element('footer'))
  // Stops listening after each test, or old listeners could report to the mock as well.
  onTestFinished(listenForSwipes(main, move))
})

// A swipe needs 60 pixels and must be over 1.5 times as wide as high. So 40 is too short, and 80
// across with 120 down fails because 80 is less than 180.
test.each([
  ['to the left', 'p', -120, 10, [[NEXT]]],
  ['to the right', 'p', 120, -10, [[PREVIOUS]]],
  ['a short way', 'p', -40, 0, []],
  ['mostly downwards', 'p', -80, 120, []],
  ['in a blank', 'input', -120, 0, []],
  ['over a wide picture', 'section', -120, 0, []],
  ['with an item', 'li', -120, 0, []],
])('a finger moves %s', async (_, selector, x, y, moves) => {
  await dragFinger(centreOf(element(selector)), centreOf(element(selector), { x, y }))
  expect(move.mock.calls).toEqual(moves)
})

test('a swipe ends when the browser takes the finger for scrolling, also if a busy page hides the next touch', async () => {
  const scrolling = await slideFinger(centreOf(element('p')), centreOf(element('p'), { x: 0, y: 40 }))
  await scrolling.cancel()
  // Hides the next press from the page, so its listeners cannot clear the old start. Only the
  // cancelled pointer can have done that; otherwise the release 120 pixels to the left would count
  // as a swipe.
  addEventListener('pointerdown', event => event.stopPropagation(), { capture: true, once: true })
  await dragFinger(centreOf(element('p')), centreOf(element('p'), { x: -120, y: 10 }))
  expect(move).not.toHaveBeenCalled()
})

test('selecting text with the mouse is no swipe', async () => {
  await userEvent.dragAndDrop(element('p'), element('p'), { sourcePosition: { x: 2, y: 8 }, targetPosition: { x: 150, y: 8 } })
  expect(move).not.toHaveBeenCalled()
})

test('the buttons report their direction, also when dimmed, but not during a drag', async () => {
  await expect.element(page.getByRole('button', { name: 'Previous' })).toHaveAttribute('aria-disabled', 'true')
  const finger = await slideFinger(centreOf(element('li')), centreOf(element('li'), { x: 0, y: 40 }))
  // Clicks by script while the finger still holds the item, so this click must leave no call in
  // the list below.
  element('#nextButton').click()
  await finger.lift()
  // Without `force`, the click would wait for a button that stays disabled.
  await page.getByRole('button', { name: 'Previous' }).click({ force: true })
  await page.getByRole('button', { name: 'Next' }).click()
  expect(move.mock.calls).toEqual([[PREVIOUS], [NEXT]])
})

/*
 * Browser tests that drive a sortable list the way a user does, by finger, mouse, taps and keys,
 * and then compare the resulting order of entries. A test draws its markup through `show`,
 * performs the gesture, and reads the outcome back from the page, the shared `update` mock and the
 * live region. Finger moves end asynchronously, so their results are polled. The pixel distances
 * rest on entries 50px high.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { centreOf, dragFinger, slideFinger } from '../../testing/finger'
import { element, elements, freshMain, textsOf } from '../../testing/testPage'
import { isDragging } from './pickAndPlace'
import { sortable } from './sortable'

const update = vi.fn()
/**
 * One entry for each character, which is both its id and its text, so an order can be written as a
 * string like "bca". The tabindex lets the keyboard tests focus an entry.
 */
const entries = (ids: string) => [...ids].map(id => `<li id="${id}" tabindex="0" style="height: 50px">${id}</li>`).join('')
/**
 * Only direct children of the list count, so entries of nested lists are not mixed in.
 */
const order = (list = 'ul') => textsOf(`${list} > li`).join('')
const announced = () => element('[aria-live]').textContent
/**
 * The finger is still down when this resolves; the test must lift or cancel it. `y` is relative to
 * the entry's centre.
 */
const slide = (id: string, y: number) => slideFinger(centreOf(element(id)), centreOf(element(id), { x: 0, y }))

/**
 * Options come after `update`, so a test could replace the mock. Only the first sortable is
 * returned.
 */
function show(markup = `<ul>${entries('abc')}</ul>`, options: Parameters<typeof sortable>[1] = {}) {
  freshMain(markup)
  return sortable(elements('ul'), { update, ...options })[0]
}

beforeEach(async () => {
  await page.viewport(412, 600)
  update.mockClear()
})

// The nearest gap wins, measured without the dragged entry. Moving a by 55 puts its corner at 55,
// among gaps at 0, 50 and 100, so it lands before c: "bac". Moving b by 22 gives 72, which is
// closer to 50 than to 100, so the order stays "abc", yet `update` still runs.
test.each([
  ['#a', 55, 'bac'],
  ['#a', 300, 'bca'],
  ['#c', -90, 'cab'],
  ['#b', 22, 'abc'],
])('a finger moves %s by %i pixels', async (id, y, expected) => {
  show()
  await (await slide(id, y)).lift()
  await expect.poll(() => update).toHaveBeenCalledOnce()
  expect([order(), elements('li').length, isDragging()]).toEqual([expected, 3, false])
})

// Had the click after the drag taken an entry, the last announcement would no longer be the drop.
test('a mouse drags too, and its click takes nothing', async () => {
  show()
  await userEvent.dragAndDrop(element('#a'), element('#c'))
  expect([order(), isDragging(), announced()]).toEqual(['bca', false, 'a dropped at position 3 of 3.'])
})

test.each([
  ['the browser takes the finger', (finger: { cancel(): Promise<void> }) => finger.cancel()],
  ['Escape is pressed', (finger: { lift(): Promise<void> }) => userEvent.keyboard('{Escape}').then(finger.lift)],
])('the entry goes back when %s', async (_, interrupt) => {
  show()
  const finger = await slide('#a', 100)
  // Proves that the drag had really moved the placeholder to the end before it is interrupted.
  await expect.poll(() => element('#c').nextElementSibling).toHaveClass('sortable_placeholder')
  expect(isDragging()).toBe(true)
  await interrupt(finger)
  await expect.element(element('#a')).toBeVisible()
  expect([order(), elements('li').length, update.mock.calls]).toEqual(['abc', 3, []])
})

// An entry goes after a tapped one that follows it and before one that precedes it. Tapping the
// same entry or something outside the list ends the move without an update.
test.each([
  ['#a', '#c', 'bca', 1],
  ['#c', '#b', 'acb', 1],
  ['#a', '#a', 'abc', 0],
  ['#a', 'p', 'abc', 0],
])('taps on %s and %s', async (first, second, expected, updates) => {
  show(`<ul>${entries('abc')}</ul><p>Elsewhere</p>`)
  await userEvent.click(element(first))
  expect(announced()).toContain('taken')
  await userEvent.click(element(second))
  expect([order(), update.mock.calls.length, isDragging()]).toEqual([expected, updates, false])
})

// For a the gaps are before b, before c and the end. A step past either side finds no gap and
// changes nothing, so the third key in the second row leaves a last. The first row ends with a
// still taken, hence no update.
test.each([
  [' {ArrowDown}', 'bac', 'a moved to position 2 of 3.', 0],
  [' {ArrowDown}{ArrowRight}{ArrowDown} ', 'bca', 'a dropped at position 3 of 3.', 1],
  [' {ArrowUp}{Enter}', 'abc', 'a dropped at position 1 of 3.', 1],
  [' {ArrowDown}{Escape}', 'abc', 'a put back at position 1 of 3.', 0],
])('the keys "%s"', async (keys, expected, message, updates) => {
  const list = show()
  element('#a').focus()
  await userEvent.keyboard(keys)
  expect([order(), announced(), update.mock.calls.length, document.activeElement?.id]).toEqual([expected, message, updates, 'a'])
  list?.destroy()
})

test('entries move between the lists of a group', async () => {
  show(`<ul id="one">${entries('ab')}</ul><ul id="two">${entries('cd')}</ul>`, { group: true })
  await (await slide('#a', 115)).lift()
  await expect.poll(() => [order('#one'), order('#two')]).toEqual(['b', 'cad'])
})

// The nested list lies at another depth, so with `same_depth` only the outer gaps remain and a
// ends up after Plants. That entry has no id and is named by its trimmed text.
test.each([
  [false, [{ id: 'Plants', children: [{ id: 'a' }, { id: 'b' }] }]],
  [true, [{ id: 'Plants', children: [{ id: 'b' }] }, { id: 'a' }]],
])('with same_depth %s, an entry is dragged to a nested list', async (same_depth, expected) => {
  const list = show(`<ul>${entries('a')}<li> Plants <ul>${entries('b')}</ul></li></ul>`, { same_depth })
  await dragFinger(centreOf(element('#a')), centreOf(element('#a'), { x: 40, y: same_depth ? 40 : 20 }))
  await expect.poll(() => list?.serialize()).toEqual(expected)
})

// Taking b gives a an empty list, whose only gap follows the end of the outer list, so one step
// down enters it. Lists left empty do not appear in the result.
test('with autocreate, the keyboard reaches a new list inside another entry', async () => {
  const list = show(`<ul>${entries('ab')}</ul>`, { autocreate: true })
  element('#b').focus()
  await userEvent.keyboard(' {ArrowDown} ')
  expect(list?.serialize()).toEqual([{ id: 'a', children: [{ id: 'b' }] }])
})

// Both cases overflow: five entries need 250px in a box of 120px, and fourteen need 700px in a
// viewport of 600px.
test.each([
  ['its container', `<div style="height: 120px; overflow: auto"><ul>${entries('abcde')}</ul></div>`, 150, 'div'],
  ['the page', `<ul>${entries('abcdefghijklmn')}</ul>`, 530, 'html'],
])('a finger that rests beyond the edge scrolls %s to its end', async (_, markup, y, scrolled) => {
  show(markup, { scroll: true, scrollspeed: 40, scrolltimeout: 5 })
  const finger = await slide('#a', y)
  const container = element(scrolled)
  // Scroll positions can be fractional, so the end counts as reached within one pixel.
  await expect.poll(() => container.scrollHeight - container.clientHeight - container.scrollTop).toBeLessThan(1)
  await finger.lift()
  await expect.poll(() => order().at(-1)).toBe('a')
})

test('a destroyed list is plain again', async () => {
  const list = show(undefined, { make_unselectable: true })
  expect(document.documentElement).toHaveAttribute('unselectable', 'on')
  list?.destroy()
  await userEvent.dragAndDrop(element('#a'), element('#c'))
  expect([order(), elements('.sortable, .dragaware, .unselectable, [unselectable]')]).toEqual(['abc', []])
})

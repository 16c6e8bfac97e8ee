/*
 * Drags one item between three labelled zones by finger, mouse and keys, and checks where it ends
 * up, what is announced and in which order the notifications come. `show` builds the page and
 * collects bubbling events and the `onrevert` callback in the shared `log`. That log and the size
 * of the viewport are reset before each test, so the coordinates stay comparable.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { centreOf, dragFinger, slideFinger } from '../../testing/finger'
import { element, elements, freshMain } from '../../testing/testPage'
import { draggable } from './draggable'

let log: string[]
const item = () => element('#item')
const announced = () => element('[aria-live]').textContent
/**
 * The `aria-label` is the name that announcements use for the zone, as in "dropped on far."
 */
const zone = (id: string, content = '') => `<div id="${id}" class="zone" aria-label="${id}" style="height: 100px">${content}</div>`

function show(options: Exclude<Parameters<typeof draggable>[1], 'destroy'>): void {
  const label = '<div id="item" tabindex="0" style="width: 200px; height: 40px">Leaf <b>grip</b></div>'
  const main = freshMain(`${zone('home', label)}${zone('near')}${zone('far')}<p>Elsewhere</p>`)
  // The events bubble up from the item, or from the target for `drop`, so one listener on their
  // common ancestor sees them in order.
  for (const name of ['dragstart', 'update', 'drop', 'dragstop']) main.addEventListener(name, () => log.push(name))
  draggable([item()], {
    droptarget: '.zone',
    // With `revert` the item goes back to its place unless this callback moves it, and its new
    // parent is what makes the announcement say "dropped on". Without `revert` it only stays
    // shifted by its `translate`.
    drop: (dropped, _, target) => options.revert && target.append(dropped),
    onrevert: () => log.push('onrevert'),
    ...options,
  })
}

beforeEach(async () => {
  await page.viewport(412, 600)
  log = []
})

test('a copy follows the finger, and the target under it lights up and takes the drop', async () => {
  show({ placeholder: true, revert: true })
  const target = centreOf(element('#far'))
  // The finger stays down until `lift`, so the state in the middle of the drag can be checked.
  const finger = await slideFinger(centreOf(item()), target)
  await expect.element(element('#far')).toHaveClass('hovering')
  await expect.poll(() => centreOf(element('.draggable_clone')).y).toBeCloseTo(target.y, 0)
  expect(item()).toBeVisible()
  await finger.lift()
  await expect.poll(() => log).toEqual(['dragstart', 'update', 'drop', 'dragstop'])
  expect(element('#far > #item')).toHaveStyle({ backgroundColor: 'rgb(255, 230, 128)' })
  expect([elements('.hovering, .draggable_clone, .dragging'), announced()]).toEqual([[], 'Leaf grip dropped on far.'])
})

test('without a placeholder the item is hidden meanwhile, and returns from a drop on no target', async () => {
  show({ revert: true })
  const finger = await slideFinger(centreOf(item()), centreOf(element('p')))
  await expect.element(item()).not.toBeVisible()
  await finger.lift()
  // The paragraph lies in no zone, so `onrevert` takes the place of `drop`; `update` runs in both
  // cases.
  await expect.poll(() => log).toEqual(['dragstart', 'update', 'onrevert', 'dragstop'])
  expect(element('#home > #item')).toBeVisible()
})

// With no options the item itself follows the finger. With a placeholder a copy does, and the item
// jumps to the copy's place on release.
test.each([{}, { placeholder: true }])('without revert the item stays where it is dropped: %o', async options => {
  show(options)
  const target = centreOf(element('#near'))
  await dragFinger(centreOf(item()), target)
  await expect.poll(announced).toBe('Leaf grip dropped on near.')
  expect(centreOf(item()).y).toBeCloseTo(target.y, 0)
})

test('a cancelled drag drops nothing', async () => {
  show({})
  const before = centreOf(item())
  await (await slideFinger(before, centreOf(element('#far')))).cancel()
  // A cancelled drag puts the item back without `update` or `drop`, but still ends with
  // `dragstop`.
  await expect.poll(() => log).toEqual(['dragstart', 'dragstop'])
  expect([centreOf(item()), elements('.hovering')]).toEqual([before, []])
})

// The first Space takes the item and the last one drops it. Counting from home at 0, two steps
// down reach far at 2, and one step left wraps from 0 to the last zone, also far.
test.each([
  [' {ArrowDown}{ArrowDown} ', 'far', 'Leaf grip dropped on far.'],
  [' {ArrowLeft} ', 'far', 'Leaf grip dropped on far.'],
  [' {ArrowDown}{Escape}', 'home', 'Leaf grip put back.'],
])('the keys "%s"', async (keys, place, message) => {
  show({ revert: true })
  item().focus()
  await userEvent.keyboard(keys)
  // Appending the item to another zone makes it lose the focus, so this also checks that the focus
  // is given back.
  expect([item().parentElement?.id, announced(), document.activeElement]).toEqual([place, message, item()])
})

test('without targets the arrows move the item freely', async () => {
  show({ droptarget: undefined })
  // Two steps right and one down, at 16 pixels each, make 32 and 16.
  const expected = centreOf(item(), { x: 32, y: 16 })
  item().focus()
  await userEvent.keyboard(' {ArrowRight}{ArrowRight}{ArrowDown} ')
  expect(centreOf(item())).toEqual(expected)
})

test('only the handle and only the primary button start a drag, and nothing does after destroy', async () => {
  show({ handle: 'b', revert: true })
  // This point is inside the item of 200 by 40 pixels but outside the handle.
  await userEvent.dragAndDrop(item(), element('#near'), { sourcePosition: { x: 190, y: 30 } })
  element('b').dispatchEvent(new PointerEvent('pointerdown', { bubbles: true, isPrimary: true, button: 2 }))
  // A move this long would pass the tap tolerance and log `dragstart` if the press had counted.
  document.dispatchEvent(new PointerEvent('pointermove', { clientY: 200 }))
  expect(log).toEqual([])
  await userEvent.dragAndDrop(element('b'), element('#near'))
  draggable([item()], 'destroy')
  await userEvent.dragAndDrop(element('b'), element('#far'))
  // Near proves both halves: the drag by the handle worked, and the one after destroy did not.
  expect(item().parentElement?.id).toBe('near')
})

/*
 * Drags on a list taller than the screen and counts refreshes and clicks. The mocked refresh stays
 * pending until `endRefresh` is called, which lets a test act while it runs. The code under test
 * keeps that state in module variables, which outlast a drawing, so the setup also ends a refresh
 * left over from the test before.
 */
import { html, render } from 'lit-html'
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { refreshable } from './pullToRefresh'

const open = vi.fn()
let endRefresh = () => {}
const refresh = vi.fn(() => new Promise<void>(resolve => (endRefresh = resolve)))

function show(possibleRefresh?: () => Promise<void>): void {
  document.body.innerHTML = '<main></main>'
  const content = html`<button style="width: 100%; height: 3000px" @click=${open}>Lesson</button>`
  render(refreshable({ refresh: possibleRefresh, content }), document.querySelector('main') as HTMLElement)
}

beforeEach(async () => {
  // The height sets the threshold: a pull is limited to 900 / 5 = 180 pixels, 80% of that is 144,
  // and the smaller of 100 and 144 applies.
  await page.viewport(412, 900)
  endRefresh()
  vi.clearAllMocks()
  show(refresh)
  scrollTo(0, 0)
})

/** Presses on the list, moves and lets go. */
async function pull(distance: number): Promise<void> {
  const lesson = page.getByText('Lesson')
  // Counted from the top of the lesson, which scrolls with the page; adding `scrollY` keeps the
  // press near the top of the screen.
  const start = scrollY + 50
  await userEvent.dragAndDrop(lesson, lesson, { sourcePosition: { x: 200, y: start }, targetPosition: { x: 200, y: start + distance } })
}

// 5 pixels stay within the tap tolerance of 10, so the click arrives. From 95 on the pointer is
// captured and the lesson gets no click.
test.each([
  ['a tap that trembles', 5, 0, 1],
  ['a short pull', 95, 0, 0],
  ['a pull that is long enough', 105, 1, 0],
  ['a pull over half of the screen', 450, 1, 0],
])('%s', async (_, distance, refreshed, opened) => {
  await pull(distance)
  expect(refresh).toHaveBeenCalledTimes(refreshed)
  expect(open).toHaveBeenCalledTimes(opened)
  await expect.poll(() => document.querySelector('.pull')?.clientHeight).toBe(0)
})

test('away from the top nothing is pulled', async () => {
  // Just beyond the 25 pixels that still count as the top.
  scrollTo(0, 30)
  await pull(200)
  expect(refresh).not.toHaveBeenCalled()
})

test('a second refresh waits for the end of the first, wherever the teacher scrolls meanwhile', async () => {
  await pull(200)
  scrollTo(0, 500)
  scrollTo(0, 0)
  await pull(200)
  expect(refresh).toHaveBeenCalledTimes(1)
  endRefresh()
  await pull(200)
  expect(refresh).toHaveBeenCalledTimes(2)
})

test('the keyboard finds a button for it', async () => {
  await userEvent.tab()
  await expect.element(page.getByRole('button', { name: 'Refresh' })).toBeInViewport()
  await userEvent.keyboard('{Enter}')
  expect(refresh).toHaveBeenCalledOnce()
})

test('a list that cannot be refreshed stays where it is', async () => {
  show()
  await pull(200)
  expect(document.querySelector('.pull')).toBeNull()
})

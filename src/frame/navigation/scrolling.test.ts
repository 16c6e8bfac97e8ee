/*
 * Checks in a real layout that a list is again where it was left. Before each test a list is drawn
 * and scrolled, its place is read, the page is emptied and `restoreScrolling` starts to watch; the
 * test then draws the rows again. `before` keeps the fifth row's distance from the upper edge at
 * leaving.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { readScrolling, restoreScrolling } from './scrolling'

/**
 * The resize observer reports after a frame's callbacks, so the second frame is the first to see
 * its result.
 */
const nextFrames = () => new Promise(resolve => requestAnimationFrame(() => requestAnimationFrame(resolve)))

/** Draws a list of rows as high as half the screen, below a notice of this height. */
async function drawList({ rows, notice = 0 }: { rows: number; notice?: number }): Promise<void> {
  const main = document.getElementById('mainpage')
  if (main) main.innerHTML = `<p style="height: ${notice}px"></p><ul>${'<li style="height: 50vh"></li>'.repeat(rows)}</ul>`
  await nextFrames()
}

const fifthRow = () => document.querySelectorAll('li')[4]?.getBoundingClientRect().top
let before: number | undefined

/** Leaves a list, and opens the page again, still empty. */
async function leaveAndReturn({ scrolledTo }: { scrolledTo: number }): Promise<void> {
  document.body.innerHTML = '<main id="mainpage"></main>'
  document.documentElement.dataset.state = 'busy'
  await drawList({ rows: 9 })
  scrollTo(0, scrolledTo)
  before = fifthRow()
  const left = readScrolling()
  await drawList({ rows: 0 })
  restoreScrolling(left)
  await nextFrames()
}

beforeEach(async () => {
  await page.viewport(412, 915)
  await leaveAndReturn({ scrolledTo: 2 * innerHeight })
})

test('a list that arrives in steps, and below something new, is where it was', async () => {
  await drawList({ rows: 3 })
  await drawList({ rows: 9, notice: 80 })
  expect(fifthRow()).toBe(before)
})

test('a list that arrives after the teacher has scrolled stays where she is', async () => {
  await drawList({ rows: 4 })
  // Ends the watching, as a teacher's own scrolling does; otherwise the next drawing would scroll
  // back.
  dispatchEvent(new WheelEvent('wheel'))
  scrollTo(0, 0)
  await drawList({ rows: 9 })
  expect(scrollY).toBe(0)
})

test('the row in the middle of the screen is still in sight after the phone was turned', async () => {
  dispatchEvent(new WheelEvent('wheel'))
  // Margins aside, the fifth row begins 2 screens down, so its top is 0.48 × 915, about 439
  // pixels, from the edge. That is below a screen 412 high, so `scrollBack` limits it to 0.6 ×
  // 412, about 247.
  await leaveAndReturn({ scrolledTo: 1.52 * innerHeight })
  await page.viewport(915, 412)
  await drawList({ rows: 9 })
  expect(fifthRow()).toBeLessThan(innerHeight)
})

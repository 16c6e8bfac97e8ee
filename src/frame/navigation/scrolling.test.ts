import { beforeEach, expect, test } from 'vitest'
import { readScrolling, restoreScrolling } from './scrolling'

const nextFrames = () => new Promise(resolve => requestAnimationFrame(() => requestAnimationFrame(resolve)))

/** Draws a list of rows as high as half the screen, below a notice of this height. */
async function drawList({ rows, notice = 0 }: { rows: number; notice?: number }): Promise<void> {
  const main = document.getElementById('mainpage')
  if (main) main.innerHTML = `<p style="height: ${notice}px"></p><ul>${'<li style="height: 50vh"></li>'.repeat(rows)}</ul>`
  await nextFrames()
}

const fifthRow = () => document.querySelectorAll('li')[4]?.getBoundingClientRect().top
let before: number | undefined

/** Leaves a list at its fifth row, and opens the page again, still empty. */
beforeEach(async () => {
  document.body.innerHTML = '<main id="mainpage"></main>'
  document.documentElement.dataset.state = 'busy'
  await drawList({ rows: 9 })
  scrollTo(0, 2 * innerHeight)
  before = fifthRow()
  const left = readScrolling()
  await drawList({ rows: 0 })
  restoreScrolling(left)
  await nextFrames()
})

test('a list that arrives in steps, and below something new, is where it was', async () => {
  await drawList({ rows: 3 })
  await drawList({ rows: 9, notice: 80 })
  expect(fifthRow()).toBe(before)
})

test('a list that arrives after the teacher has scrolled stays where she is', async () => {
  await drawList({ rows: 4 })
  dispatchEvent(new WheelEvent('wheel'))
  scrollTo(0, 0)
  await drawList({ rows: 9 })
  expect(scrollY).toBe(0)
})

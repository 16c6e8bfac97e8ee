/*
 * Renders charts in a real browser and checks what a user meets there: the segment under a point,
 * the values shown on touch or focus, and the columns' edges against the axis. This needs true
 * layout and hit testing. The charts go straight into the document's body, where rendering the
 * same kind of chart again updates its elements in place, which the last test relies on.
 */
import { render, type TemplateResult } from 'lit-html'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import '../theme/base.css'
import { circleChart } from './circleChart'
import { columnChart } from './columnChart'

const show = (chart: TemplateResult) => render(chart, document.body)
/**
 * Tooltips stay in the document while hidden, so only the visible ones are picked.
 */
const tooltips = () => [...document.querySelectorAll('.chart-tooltip')].filter(tip => tip.checkVisibility()).map(tip => tip.textContent)

const results = (values: readonly number[], options = {}) =>
  circleChart({
    label: 'Results',
    segments: values.map((value, index) => ({ label: 'ABCD'.charAt(index), value, colour: 'teal' })),
    ...options,
  })

/** The segment that a touch hits at a point, given as fractions of the chart's width and height. */
function segmentAt(x: number, y: number) {
  const box = page.getByRole('group').element().getBoundingClientRect()
  // The first letter of the accessible name identifies the segment: A: 1 gives A. A point that
  // hits no segment gives a dash.
  return document.elementFromPoint(box.x + x * box.width, box.y + y * box.height)?.closest('.chart-segment')?.ariaLabel?.[0] ?? '-'
}

// With 3 and 1, A takes three quarters of the turn from the top. Negative and missing values count
// as 0, so in the fourth case A and D get half the ring each.
test.each([
  [[1, 1, 1, 1], 'ABCD'],
  [[3, 1], 'AAAB'],
  [[0, 5], 'BBBB'],
  [[1, -4, Number.NaN, 1], 'AADD'],
  [[0, 0], '----'],
])('the values %j fill the quarters of a ring clockwise with %s', (values, quarters) => {
  show(results(values, { hasHole: true }))
  // The points run clockwise from the top right. Each lies about 0.44 of the width from the
  // centre, between the hole's edge at 0.375 and the rim at 0.5.
  expect(segmentAt(0.81, 0.19) + segmentAt(0.81, 0.81) + segmentAt(0.19, 0.81) + segmentAt(0.19, 0.19)).toBe(quarters)
  expect(segmentAt(0.55, 0.45)).toBe('-')
  expect(document.querySelector('.empty-ring') !== null).toBe(quarters === '----')
})

test('a touched or focused segment shows its value, and screen readers get the zeros too', async () => {
  show(results([3, 0, 1]))
  expect(tooltips()).toEqual([])
  await page.getByRole('group').click({ position: { x: 100, y: 100 } })
  expect(tooltips()).toEqual(['A: 3'])
  // The focus skips B, because a zero is hidden text without a tab stop.
  await userEvent.tab()
  expect(tooltips()).toEqual(['C: 1'])
  await expect.element(page.getByText('B: 0')).toBeInTheDocument()
})

test('a static chart is read out but takes neither touch nor focus', async () => {
  show(results([1], { isStatic: true }))
  await expect.element(page.getByRole('img', { name: 'A: 1' })).not.toHaveAttribute('tabindex')
  expect(segmentAt(0.6, 0.6)).toBe('-')
})

const quiz = (attempted: number, notAttempted: number) =>
  columnChart({
    label: 'Questionwise Report',
    showsValues: true,
    columns: [
      {
        label: 'Q1',
        segments: [
          { series: 'Attempted', value: attempted, colour: 'teal' },
          { series: 'Not-Attempted', value: notAttempted, colour: 'silver' },
        ],
      },
    ],
  })

// Up to 5 the step is 5, above that a fifth of the count, rounded down. So 12 has steps of 2 and a
// top of 14, while 5 already gets a top of 10.
test.each([
  [0, '0 5'],
  [3, '0 5'],
  [5, '0 5 10'],
  [7, '0 1 2 3 4 5 6 7 8'],
  [12, '0 2 4 6 8 10 12 14'],
  [25, '0 5 10 15 20 25 30'],
])('a highest column of %i gets the axis %s', (count, ticks) => {
  show(quiz(count, 0))
  expect([...document.querySelectorAll('.axis text')].map(tick => tick.textContent).join(' ')).toBe(ticks)
})

test('series are stacked against the axis, and a shown value follows new data', async () => {
  show(quiz(10, 15))
  const lines = [...document.querySelectorAll<SVGLineElement>('.axis line')].map(line => Math.round(line.getBBox().y))
  const edges = [...document.querySelectorAll('rect')].map(rect => rect.getBBox()).map(({ y, height }) => [y + height, y].map(Math.round))
  expect(edges).toEqual([
    [lines[0], lines[2]],
    [lines[2], lines[5]],
  ])
  await userEvent.click(document.querySelector('rect') ?? document.body)
  expect(tooltips()).toEqual(['Attempted, Q1: 10'])
  // There is no second tap: the segment's element survives the render and keeps its focus, so its
  // tooltip stays.
  show(quiz(11, 14))
  expect(tooltips()).toEqual(['Attempted, Q1: 11'])
})

/*
 * Checks the labels of both doughnut charts, where 2 of 3 rounds to 67%, and the text painted on
 * canvas segments.
 */
import { render } from 'lit-html'
import { expect, test, vi } from 'vitest'
import { drawSegmentLabel, plotResultPieChart, plotSubmissionStatusPieChart } from './olderPieCharts'

test.each([
  ['results', plotResultPieChart],
  ['submissions', plotSubmissionStatusPieChart],
])('the chart of %s gives whole percentages', (_, plot) => {
  const root = document.createElement('div')
  render(
    plot([
      { region: 'Done', value: 2 },
      { region: 'Open', value: 1 },
    ]),
    root,
  )
  expect([...root.querySelectorAll('[role=img]')].map(segment => segment.ariaLabel)).toEqual(['Done: 67%', 'Open: 33%'])
})

// Half the width is 100, so 25% starts at 100 - 40 = 60 and the longer 33.33% at 100 - 51 = 49.
// The identity transform shows that the context was restored.
test('a small segment gets no label, and a long label is rounded and moved inwards', () => {
  const context = Object.assign(document.createElement('canvas'), { width: 200, height: 140 }).getContext('2d') ?? expect.unreachable()
  const paint = vi.spyOn(context, 'fillText')
  for (const percent of [10, 25, 100 / 3]) drawSegmentLabel(context, 1, percent)
  expect(paint.mock.calls).toEqual([
    ['25%', 60, 7],
    ['33.33%', 49, 7],
  ])
  expect(context.getTransform().isIdentity).toBe(true)
})

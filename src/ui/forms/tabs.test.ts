/*
 * Drives a rendered row of tabs with clicks and keys in a browser.
 */
import { render } from 'lit-html'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { tabs } from './tabs'

test('the selected tab does nothing, and the keyboard reaches its neighbour', async () => {
  const choose = vi.fn()
  const items = ['Atlas', 'Dictionary'].map(label => ({ label, value: label }))
  render(tabs({ label: 'Tools', items, selected: 'Atlas', choose }), document.body)
  // Besides calling nothing, the click puts the focus on Atlas, from which the arrow key then
  // moves on.
  await page.getByRole('tab', { selected: true }).click()
  await userEvent.keyboard('{ArrowRight}{Enter}')
  expect(choose.mock.calls).toEqual([['Dictionary']])
})

/*
 * Takes one filter menu through three openings: a choice by mouse, a choice by keyboard and a
 * dismissal with Escape. The steps build on the selection and the focus that the earlier ones
 * leave behind.
 */
import { render } from 'lit-html'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { filterButton } from './filterButton'
import '../theme/base.css'

const choices = [
  { id: 0, label: 'Recommended', icon: 'book' },
  { id: 1, label: 'My Resources', icon: 'person' },
  { id: 2, label: 'Shared', icon: 'globe' },
] as const

test('shows the active filter from the first opening on, and closes with every choice', async () => {
  let selected: number = 1
  const show = () => render(filterButton({ choices, selected, choose }), document.body)
  const choose = (id: number) => {
    selected = id
    show()
  }
  show()
  const filter = page.getByRole('button', { name: 'Filter' })
  // Found only while the menu is open, because a closed popover is hidden from role queries.
  const inForce = page.getByRole('button', { pressed: true })

  await filter.click()
  await expect.element(inForce).toHaveTextContent('My Resources')
  await page.getByRole('button', { name: 'Shared' }).click()
  await expect.element(inForce).not.toBeInTheDocument()

  // Closing the popover has given the focus back to the filter button, so Enter opens it again.
  await userEvent.keyboard('{Enter}')
  await expect.element(inForce).toHaveTextContent('Shared')
  // Tab moves from the button to the menu's first choice, whose id is 0.
  await userEvent.keyboard('{Tab}{Enter}')
  expect(selected).toBe(0)
  await expect.element(inForce).not.toBeInTheDocument()

  await filter.click()
  await userEvent.keyboard('{Escape}')
  await expect.element(inForce).not.toBeInTheDocument()
})

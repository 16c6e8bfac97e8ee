/*
 * Drives the popup by keyboard in a browser and checks its accessible name, its hold on the focus
 * and its answer. Each test opens the same question through `ask` and ends it with Enter, so no
 * dialog is left for the next one. The table of focus cases also reads the chosen answer from the
 * shared mock, which is cleared before each test.
 */
import { html } from 'lit-html'
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { popup } from './popup'

const answered = vi.fn()
const ask = () =>
  popup({ title: 'Confirm', content: html`<p>Do you wish to save marks?</p>`, choices: { no: 'No', yes: 'Yes' } }).then(answered)

beforeEach(() => answered.mockClear())

test('is read aloud with its title and its question', async () => {
  void ask()
  const dialog = page.getByRole('dialog', { name: 'Confirm' })
  await expect.element(dialog).toHaveAccessibleDescription('Do you wish to save marks?')
  await userEvent.keyboard('{Enter}')
})

// Each dialog starts on "No". Two Tabs go to "Yes" and round to "No" again, while Shift and Tab
// goes round backwards to "Yes".
test.each([
  ['opens while Tab leaves a field', 'blur', '{Tab}', '{Enter}', 'no'],
  ['gets Tab at its last control', 'input', '1', '{Tab}{Tab}{Enter}', 'no'],
  ['gets Shift and Tab at its first control', 'input', '1', '{Shift>}{Tab}{/Shift}{Enter}', 'yes'],
])('keeps the focus if it %s', async (_, event, opening, keys, answer) => {
  // The device opens pop-ups outside of the screen's frame.
  const screen = document.createElement('iframe')
  // The frame gets its `contentDocument` only once it is in the page.
  document.body.replaceChildren(screen)
  const field = document.createElement('input')
  // A date takes the focus twice, for itself and for its day.
  const date = Object.assign(document.createElement('input'), { type: 'date' })
  screen.contentDocument?.body.append(field, date)
  field.addEventListener(event, ask, { once: true })
  field.focus()
  await userEvent.keyboard(opening)
  await expect.poll(() => document.activeElement?.closest('dialog')).toBeTruthy()
  await userEvent.keyboard(keys)
  // The exact list of calls also fails if a second dialog has been answered.
  await expect.poll(() => answered.mock.calls).toEqual([[answer]])
})

test('gives the focus back to the control that had it', async () => {
  document.body.innerHTML = '<button>Next student</button>'
  const next = page.getByRole('button', { name: 'Next student' })
  next.element().focus()
  // Awaiting this would hang, since the promise resolves only after the Enter below.
  void ask()
  await userEvent.keyboard('{Enter}')
  await expect.element(next).toHaveFocus()
})

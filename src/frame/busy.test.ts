/*
 * Overlaps a failing and a succeeding piece of work on one page to check that neither leaves it
 * inert or moves the focus.
 */
import { expect, test } from 'vitest'
import { busy } from './busy'

test('a page takes no input while it works, and whatever happens it is free again, with the focus where it was', async () => {
  document.body.innerHTML = '<main id="mainpage"><input></main>'
  const [main, input] = document.querySelectorAll<HTMLElement>('main, input')
  input?.focus()
  // Not awaited yet, so the second piece of work starts while this one still counts.
  const first = busy(() => Promise.reject(new Error('no network')))
  const second = busy(async () => expect(main?.inert).toBe(true))
  await expect(first).rejects.toThrow('no network')
  await second
  expect(main?.inert).toBe(false)
  expect(document.activeElement).toBe(input)
})

/*
 * Measures where toasts land in a real layout, and how long they stay. The placing tests show
 * toasts beside a focused field, above a simulated keyboard or over a framed page, and compare
 * rectangles. The last test fakes the timers and follows the texts in the region. Since the region
 * lives in the body, emptying that after each test discards the old toasts too.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { toasts } from '../../testing/device'
import { showToast, toastRegion } from './toasts'

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  document.body.replaceChildren()
})

test.each([{ bottom: '6rem' }, { top: '5rem' }])('a toast leaves the field free that has the focus, at %o', place => {
  const field = document.createElement('input')
  Object.assign(field.style, { position: 'fixed', ...place })
  document.body.append(field)
  field.focus()
  showToast('Please use only numbers.')
  const [typed, toast] = [field.getBoundingClientRect(), toastRegion().getBoundingClientRect()]
  expect(typed.bottom <= toast.top || typed.top >= toast.bottom).toBe(true)
})

test.each([{ top: '4rem' }, { bottom: '0' }])(
  'above the keyboard of a phone held sideways, a toast stays visible beside a field at %o',
  place => {
    // Only the visual viewport shrinks, to 110 pixels, while innerHeight stays: a keyboard that
    // covers the page without resizing it.
    vi.spyOn(visualViewport as VisualViewport, 'height', 'get').mockReturnValue(110)
    const field = document.createElement('input')
    Object.assign(field.style, { position: 'fixed', ...place })
    document.body.append(field)
    field.focus()
    showToast('Cannot enter more than maximum marks')
    const { top, bottom } = toastRegion().getBoundingClientRect()
    expect([top >= 0, bottom <= 110]).toEqual([true, true])
  },
)

test('above that keyboard, the latest of several toasts is visible', () => {
  vi.spyOn(visualViewport as VisualViewport, 'height', 'get').mockReturnValue(110)
  for (const text of ['Marks saved', 'Remarks saved', 'Cannot enter more than maximum marks']) showToast(text)
  // If the region is taller than 110 pixels, keepVisible aligns its bottom edge: with a height of
  // 150 it starts at -40, which cuts off the older toasts and not the last.
  const latest = toastRegion().lastElementChild?.getBoundingClientRect()
  expect([latest && latest.top >= 0, latest && latest.bottom <= 110]).toEqual([true, true])
})

test('a toast stands above the marks and buttons at the bottom of a page, also if they come after it', async () => {
  const screen = document.createElement('iframe')
  screen.className = 'screen'
  screen.style.cssText = 'position: fixed; inset: 0; width: 100%; height: 100%; border: 0'
  document.body.append(screen)
  showToast('Saved')
  const bar = (className: string, place: string) => `<footer class=${className} style="position: fixed; ${place}; height: 4rem"></footer>`
  screen.contentDocument?.write(bar('marking', 'bottom: 4rem') + bar('action-bar', 'bottom: 0'))
  const marks = screen.contentDocument?.querySelector('.marking')
  // The bars appear after the toast was placed, so it takes a later run of the 250 ms interval to
  // move it. Until they exist, the difference is NaN and the poll goes on.
  await expect.poll(() => Number(marks?.getBoundingClientRect().top) - toastRegion().getBoundingClientRect().bottom).toBeGreaterThan(0)
})

const onScreen = () => [...toastRegion().children].map(toast => toast.textContent)

test('a repeated toast shows once, and stays for its full time', () => {
  vi.useFakeTimers()
  showToast('Offline')
  showToast('Saved')
  vi.advanceTimersByTime(2000)
  showToast('Offline')
  expect(onScreen()).toEqual(['Saved', 'Offline'])
  // "Saved" lasts 2500 + 5 * 40 = 2700 ms, "Offline" 2780. By 4000 ms the timer of the first
  // "Offline" has fired, but it removes just its own element; the second stays until 4780.
  vi.advanceTimersByTime(2000)
  expect(onScreen()).toEqual(['Offline'])
  vi.advanceTimersByTime(2000)
  expect(onScreen()).toEqual([])
  expect(toasts()).toEqual(['Offline', 'Saved', 'Offline'])
})

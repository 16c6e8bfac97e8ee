import { afterEach, expect, test, vi } from 'vitest'
import { toasts } from '../../testing/device'
import { showToast, toastRegion } from './toasts'

afterEach(() => {
  vi.useRealTimers()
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

const onScreen = () => [...toastRegion().children].map(toast => toast.textContent)

test('a repeated toast shows once, and stays for its full time', () => {
  vi.useFakeTimers()
  showToast('Offline')
  showToast('Saved')
  vi.advanceTimersByTime(2000)
  showToast('Offline')
  expect(onScreen()).toEqual(['Saved', 'Offline'])
  vi.advanceTimersByTime(2000)
  expect(onScreen()).toEqual(['Offline'])
  vi.advanceTimersByTime(2000)
  expect(onScreen()).toEqual([])
  expect(toasts()).toEqual(['Offline', 'Saved', 'Offline'])
})

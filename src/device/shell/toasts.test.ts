import { afterEach, expect, test, vi } from 'vitest'
import { toasts } from '../../testing/device'
import { showToast, toastRegion } from './toasts'

afterEach(() => vi.useRealTimers())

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

/*
 * Goes through the three outcomes of the gateway page's button in one visit: content that is
 * missing, content that opens, and a server name that is refused.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { store } from '../../../base/store/store'
import { open, resetDevice, spies, tap } from '../../../testing/screen'

const NOT_THERE = 'The Content not available in the server you have specified. Please try some other server.'

test('opens what the school publishes for a standard, and tells what it does not', async () => {
  const { alert, openWindow } = spies
  await resetDevice()
  await open('gateway')

  await page.getByRole('button', { name: 'Open V Std' }).click()
  await expect.poll(() => alert).toHaveBeenLastCalledWith([NOT_THERE, 'Alert', 'OK'])

  await page.getByRole('combobox').selectOptions('VII Std')
  await tap('Open VII Std')
  // "Exactly once" also proves that the failed attempt for V Std opened no window.
  await expect.poll(() => openWindow).toHaveBeenCalledExactlyOnceWith([{ address: 'https://demo.school/VKR/STD7/subject1.html' }])

  // A name with a port does not count as a host name, so the alert differs from the one for
  // missing content.
  store.set('SERVICE_URL', 'demo.school:8080')
  await tap('Open VII Std')
  await expect.poll(() => alert).toHaveBeenLastCalledWith(['Please enter valid server name', 'Alert', 'OK'])
})

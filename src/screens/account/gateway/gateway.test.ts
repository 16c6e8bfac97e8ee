import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { store } from '../../../base/store/store'
import { services } from '../../../device/services'
import { emptyDevice } from '../../../testing/device'

const NOT_THERE = 'The Content not available in the server you have specified. Please try some other server.'

test('opens what the school publishes for a standard, and tells what it does not', async () => {
  const alert = vi.spyOn(services.Dialogs, 'alert').mockResolvedValue()
  const openWindow = vi.spyOn(services.WebPages, 'open').mockResolvedValue(true)
  await emptyDevice()
  document.body.innerHTML = '<main id="mainpage"></main>'
  await import('./gateway')
  await vi.waitUntil(() => document.documentElement.dataset.state === 'ready')

  await page.getByRole('button', { name: 'Open V Std' }).click()
  await expect.poll(() => alert).toHaveBeenLastCalledWith([NOT_THERE, 'Alert', 'OK'])

  await page.getByRole('combobox').selectOptions('VII Std')
  const open = page.getByRole('button', { name: 'Open VII Std' })
  await open.click()
  await expect.poll(() => openWindow).toHaveBeenCalledExactlyOnceWith([{ address: 'https://demo.school/VKR/STD7/subject1.html' }])

  store.set('SERVICE_URL', 'demo.school:8080')
  await open.click()
  await expect.poll(() => alert).toHaveBeenLastCalledWith(['Please enter valid server name', 'Alert', 'OK'])
})

import { expect, test, vi } from 'vitest'
import { page as browser } from 'vitest/browser'
import { services } from '../../device/services'
import { page } from './page'

test('where the database does not answer, a page offers another try and shows no busy indicator', async () => {
  document.body.innerHTML = '<main id="mainpage"></main>'
  vi.spyOn(services.SQLite, 'transaction').mockResolvedValue({ failure: { code: 13, message: 'full' } })
  const ready = vi.fn()
  page('splash', { view: () => 'Please wait' as never, ready })
  await expect.element(browser.getByRole('button', { name: 'Try again' })).toBeEnabled()
  expect(document.body.textContent).not.toContain('Please wait')
  expect(ready).not.toHaveBeenCalled()
})

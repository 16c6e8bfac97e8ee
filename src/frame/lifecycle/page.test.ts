/*
 * Runs `page` and `draw` against a bare `#mainpage`: once with a database that fails at the start,
 * and once with content whose size could still change after drawing.
 */
import { html } from 'lit-html'
// Imported up front: if Vite discovered the library during the run, it would reload the tests.
import 'temml'
import { expect, test, vi } from 'vitest'
import { page as browser } from 'vitest/browser'
import { services } from '../../device/services'
import { pageReady, setSettings } from '../../testing/screen'
import { withFormulas } from '../../ui/markup/formulas'
import { draw, page } from './page'

test('where the database does not answer, as in a second tab, a page offers another try and touches nothing', async () => {
  // The page asks for the connection status only when live classes are on, so the last expectation
  // needs this setting.
  setSettings({ isLiveClassRequired: true })
  document.body.innerHTML = '<main id="mainpage"></main>'
  vi.spyOn(services.SQLite, 'transaction').mockResolvedValue({ failure: { code: 13, message: 'full' } })
  const [ready, onConnectionStatusReceived] = [vi.fn(), vi.fn()]
  // 'splash' prepares the tables whatever the store holds, so the failing transaction is sure to
  // be met.
  page('splash', { view: () => 'Please wait' as never, ready, on: { onConnectionStatusReceived } })
  await expect.element(browser.getByRole('button', { name: 'Try again' })).toBeEnabled()
  expect(document.body.textContent).not.toContain('Please wait')
  expect(ready).not.toHaveBeenCalled()
  expect(onConnectionStatusReceived).not.toHaveBeenCalled()
})

test('once a page takes taps, its pictures and formulas move nothing, not even a picture that comes late', async () => {
  document.body.innerHTML = '<main id="mainpage"></main>'
  const picture = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" width="90" height="90"/>')}`
  draw(html`${withFormulas(`<img src="${picture}"> $$\\frac12$$ <img alt="Late" src="data:image/png,">`)}<button>Next</button>`)
  await pageReady()
  await document.fonts.ready
  const placeOfButton = () => document.querySelector('button')?.getBoundingClientRect().top
  const place = placeOfButton()
  const pictures = [...document.images]
  // Gives the broken picture a real image of 90 by 90 after the button's place was measured.
  for (const each of pictures) each.src = picture
  await Promise.all(pictures.map(each => each.decode()))
  // Without a typeset formula, an unmoved button would prove nothing about formulas.
  await expect.poll(() => document.querySelector('mfrac')).not.toBeNull()
  expect(placeOfButton()).toBe(place)
})

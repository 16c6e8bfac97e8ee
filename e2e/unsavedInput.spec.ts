/*
 * Types a new first name into the profile form and then tries to leave it in several ways,
 * checking that the text goes only when the teacher discards it. The shared setup leaves both
 * tests in the open form with "Mira" unsaved. The first test carries that one value through
 * declined exits and a failed save to a save that succeeds, while the second ends by discarding
 * it.
 */
import { expect, test } from './teacher'

test.beforeEach(async ({ teacher }) => {
  await teacher.arrives()
  await teacher.setsUpClass('VII')
  await teacher.button('My profile').tap()
  await teacher.standsOn('Profile')
  await teacher.button('Edit').tap()
  await teacher.screen.getByLabel('First name').tap()
  await teacher.screen.getByLabel('First name').fill('Mira')
})

test('no way out of the profile drops what was typed', async ({ teacher, page }) => {
  await teacher.synchronises()
  await teacher.button('Stay').tap()

  await teacher.button('Menu').tap()
  await teacher.button('Exit').tap()
  await teacher.confirms()
  await teacher.button('Stay').tap()

  // The wait starts before the close, so the dialog cannot appear unheard. Dismissing the question
  // keeps the page open, which the remaining steps need.
  const browserQuestion = page.waitForEvent('dialog')
  await page.close({ runBeforeUnload: true })
  await (await browserQuestion).dismiss()

  await teacher.meets({ fault: 'offline', operation: 'UpdateUserDetails' })
  await teacher.button('Close').tap()
  await teacher.button('Save').tap()
  await teacher.reads('No network connection please try again later')
  await expect(teacher.screen.getByLabel('First name')).toHaveValue('Mira')

  await teacher.meets()
  await teacher.button('Close').tap()
  await teacher.button('Save').tap()
  await teacher.standsOn('DashboardNew')
  await teacher.button('Menu').tap()
  await expect(teacher.screen.getByText('Hello Mira')).toBeVisible()
})

test('a sign-out by the school waits until the teacher has decided about what was typed', async ({ teacher }) => {
  // The device reports this when a synchronisation in the background is refused.
  await teacher.screen.locator('html').evaluate(() => void Reflect.get(window, 'syncLoginPasswordChanged')?.())
  await teacher.reads('Your password has been changed. Please login with new password.')
  await teacher.confirms()
  await expect(teacher.screen.getByText('This page has to close.')).toBeVisible()
  await teacher.button('Discard').tap()
  await teacher.standsOn('Login')
})

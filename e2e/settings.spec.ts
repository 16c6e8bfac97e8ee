/*
 * Visits the pages behind Settings and finds the way back to the dashboard, then checks that
 * switches and page keys arrive in the app's localStorage.
 */
import { expect, switches, test } from './teacher'

test.use({ classOnDevice: 'VII' })

test('a teacher reads who made the app and who helps, and comes back', async ({ teacher, page }) => {
  await teacher.button('Menu').tap()
  await teacher.button('Settings').tap()
  await teacher.button('About').tap()
  await expect(teacher.screen.getByText('Version: 7.13')).toBeVisible()
  await teacher.button('Close').tap()
  await teacher.button('Contact us').tap()
  await expect(teacher.screen.getByRole('link', { name: 'help@demo.school' })).toBeVisible()
  await teacher.button('Close').tap()
  await teacher.standsOn('Version')

  // Help opens in a window of its own, so the app's page stays where it was and its Close button
  // can be tapped afterwards.
  const help = page.waitForEvent('popup')
  await teacher.button('Help').tap()
  await expect((await help).getByRole('heading', { name: 'Help for teachers' })).toBeVisible()

  await teacher.button('Close').tap()
  await teacher.standsOn('DashboardNew')
})

test.describe('with the classroom switches', () => {
  test.use({ classOnDevice: 'none', settings: switches.classroom })

  test('the settings reach the app, and a page opens by name with its keys', async ({ teacher, page }) => {
    await teacher.opensPage('Version', { keys: { previousPageName: 'Profile' } })
    // The spread copies the stored entries into a plain object that can be returned to the test.
    // Further keys are allowed, and the switch is compared as a string because localStorage holds
    // nothing else.
    expect(await page.evaluate(() => ({ ...localStorage }))).toMatchObject({ isLiveClassRequired: 'true', previousPageName: 'Profile' })
  })
})

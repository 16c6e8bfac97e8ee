/*
 * Drives the sign-in through the `teacher` fixture, from a fresh start to the dashboard of either
 * theme, and through failures on the way. `standsOn` does double duty: it asserts which page is
 * open and waits until that page is ready, so it separates the steps that depend on each other.
 * Faults are set at the demo school with `meets` and lifted by calling it again without arguments.
 * The reloads check what the device has kept, as opposed to what the open page still shows.
 */
import { expect, switches, test } from './teacher'

test('from the first start to the dashboard, and back to it, with and without a network', async ({ teacher, page, context }) => {
  await teacher.arrives()
  await teacher.setsUpClass('VII')
  await expect(teacher.screen.getByRole('combobox')).toHaveText(/Class VII-A/)
  await expect(teacher.button("Children's Literature")).toBeVisible()

  await page.reload()
  await teacher.standsOn('DashboardNew')

  // The earlier reload had a network, so this one shows that the dashboard and its subjects come
  // from what is on the device.
  await context.setOffline(true)
  await page.reload()
  await teacher.standsOn('DashboardNew')
  await expect(teacher.button('Mathematics')).toBeVisible()
})

test('a wrong password is reported, and the right one still works', async ({ teacher }) => {
  await teacher.opensApp()
  await teacher.signsIn('teacher', 'wrong')
  await teacher.reads('Sign In credentials failed')
  await expect(teacher.screen.getByLabel('Password', { exact: true })).toBeFocused()
  await teacher.signsIn()
  await teacher.standsOn('DownloadSubjectData')
})

test('the network goes in the middle of the first synchronisation and comes back', async ({ teacher }) => {
  await teacher.opensApp()
  await teacher.meets({ fault: 'offline', operation: 'Sync' })
  await teacher.signsIn()
  await expect(teacher.screen.getByRole('heading', { name: 'Network Error' })).toBeVisible()
  // An empty list of faults replaces the offline one. It has to come before the tap, or "Retry"
  // would run into the same fault.
  await teacher.meets()
  await teacher.button('Retry').tap()
  await teacher.standsOn('DownloadSubjectData')
})

test('a deactivated account stays out after a synchronisation, and nobody else gets in on this device', async ({ teacher, page }) => {
  await teacher.arrives()
  await teacher.meets({ fault: 'accountDeactivated' })
  await teacher.synchronises()
  await teacher.reads('Your account has been deactivated.')
  await teacher.confirms()
  await teacher.standsOn('Login')
  await page.reload()
  await teacher.standsOn('Login')

  await teacher.meets()
  await teacher.signsIn('colleague', 'colleague')
  await teacher.reads('Multiple User login not supported.')
  await teacher.confirms()
  await teacher.signsIn()
  await teacher.standsOn('DownloadSubjectData')
})

test.describe('on iOS', () => {
  test.use({ settings: { platform: 'ios' } })

  test('the sign-in leads to the same dashboard', async ({ teacher }) => {
    await teacher.arrives()
    await teacher.setsUpClass('IX')
    await teacher.standsOn('DashboardNew')
  })
})

test.describe('with the classic theme', () => {
  test.use({ settings: switches.classroom })

  test('all classes are offered after the sign-in, and at the next start without a network', async ({ teacher, page, context }) => {
    await teacher.opensApp()
    await teacher.signsIn()
    await teacher.standsOn('Dashboard')
    const classes = teacher.screen.getByRole('combobox', { name: 'Class' }).getByRole('option')
    // A locator is looked up anew at each use, so this one also counts the options of the reloaded
    // page below.
    await expect(classes).toHaveCount(7)

    // Going offline before the service worker is active could leave the reload with nothing to
    // load the app from.
    await page.evaluate(() => navigator.serviceWorker.ready)
    await context.setOffline(true)
    await page.reload()
    await teacher.standsOn('Dashboard')
    await expect(classes).toHaveCount(7)
  })
})

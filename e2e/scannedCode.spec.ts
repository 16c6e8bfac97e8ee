/*
 * Hands the app the code of a resource at different moments and follows where it leads: before the
 * first sign-in, at a cold start, for a class that is not yet set up, for a book, for another
 * teacher's class, and during a download that is left. Where a launch is completed or abandoned,
 * the tests also check that no code stays pending.
 */
import { expect, test } from './teacher'

const PICTURE = { code: 'R17020102', name: 'Inside the kitchen of a leaf' }

test('a code that is scanned before the first sign-in opens after it, and after the set-up of its class', async ({ teacher }) => {
  // The scan comes before the sign-in on purpose, so the code has to outlast both the sign-in and
  // the set-up of the class.
  await teacher.tools.scans(PICTURE.code)
  await teacher.standsOn('Login')
  await teacher.signsIn()
  await teacher.tools.views(PICTURE.name)
  await teacher.reachesDashboard()
  await teacher.tools.hasNoCodePending()
})

test.describe('with class VII on the device', () => {
  test.use({ classOnDevice: 'VII' })

  test('a cold start downloads and opens the resource, and goes on to the dashboard', async ({ teacher }) => {
    await teacher.tools.scans(PICTURE.code)
    await expect(teacher.page.getByRole('dialog', { name: PICTURE.name })).toBeVisible()
    // The resource already shows while the page beneath is still splash; the dashboard comes only
    // after it has been viewed.
    await expect(teacher.screen.locator('html')).toHaveAttribute('data-page', 'splash')
    await teacher.tools.views(PICTURE.name)
    await teacher.reachesDashboard()
    await teacher.tools.hasNoCodePending()
  })

  test('the class of the resource is set up first', async ({ teacher }) => {
    // The device holds class VII, to which this resource does not belong, so its own class has to
    // be set up before it can be viewed.
    await teacher.tools.scans('R19010101')
    await teacher.tools.views('Where does √2 live?')
    await teacher.reachesDashboard()
    await expect(teacher.button('Kannada')).toBeVisible()
  })

  test('a book plays, and the back key leads to the dashboard', async ({ teacher, page }) => {
    await teacher.tools.scans('R19030101')
    await teacher.standsOn('ScoPlayerLoader')
    await teacher.tools.hasNoCodePending()
    await teacher.books.isOnPage(1)
    await teacher.books.turnsPage()
    // timeOrigin is fixed when a document is loaded, so equal values before and after mean that
    // the same document is still running.
    const startOfApp = () => page.evaluate(() => performance.timeOrigin)
    const start = await startOfApp()
    await page.evaluate(() => history.back())
    await teacher.standsOn('DashboardNew')
    // Leaving for the previous address would start the app anew, which also ends on the dashboard.
    expect(await startOfApp()).toBe(start)
  })

  test("the code of another teacher's class closes the app", async ({ teacher }) => {
    await teacher.tools.scans('R20010101')
    await teacher.reads('Resource not tagged/available for this user.')
    await teacher.confirms()
    await teacher.reads('See you soon')
  })

  test('leaving the page during the download ends the launch', async ({ teacher, page }) => {
    const slowDownload = { fault: 'slow', operation: 'LearningResources', milliseconds: 20_000 }
    await teacher.meets(slowDownload)
    await teacher.tools.scans(PICTURE.code)
    // Leaving too soon would miss the case, so the poll waits until the launch has set its flag.
    // localStorage keeps strings, hence the quoted true.
    await expect.poll(() => page.evaluate(() => localStorage.isFromScanned)).toBe('true')
    await teacher.opensPage('LearningTools')
    await teacher.tools.hasNoCodePending()
  })
})

/*
 * Starts the app from an address whose fragment carries a token and an organisation, and checks
 * which tokens let a teacher in without a password. A fresh token does, while one that is used
 * again or unknown does not. The last test goes the other way, from the signed-in app to the
 * reports and back.
 */
import { expect, test } from './teacher'

test('a partner app opens this one, and its teacher is in without a password', async ({ teacher, page }) => {
  await page.goto('/#token=token-of-teacher&organisation=DEMO')
  await teacher.standsOn('DownloadSubjectData')
  // The fragment has left the address, so the reload below brings no token and ends on Login.
  await expect(page).toHaveURL('/')

  await page.reload()
  await teacher.standsOn('Login')
  // A different token of the same teacher, because the first one has been used.
  await page.goto('/#token=token-of-teacher.2&organisation=DEMO')
  await teacher.standsOn('DownloadSubjectData')

  await page.goto('/#token=token-of-colleague&organisation=DEMO')
  await expect(page.getByText('Multiple User login not supported.')).toBeVisible()
})

test("a token from the browser's history signs nobody in again", async ({ teacher, page }) => {
  await page.goto('/#token=token-of-teacher&organisation=DEMO')
  await teacher.standsOn('DownloadSubjectData')
  await page.goto('/#token=token-of-teacher&organisation=DEMO')
  await teacher.reads('Invalid request. Please re-launch the application.')
})

test('a token that nobody knows opens nothing, and the next start is an ordinary one', async ({ teacher, page }) => {
  await page.goto('/#token=invented&organisation=DEMO')
  await expect(page.getByText('Please register to Brisel Velmonta Platform.')).toBeVisible()
  await teacher.confirms()
  await page.getByRole('button', { name: 'Open again' }).tap()
  await teacher.standsOn('Login')
})

test('the reports open beside the app, signed in, and the teacher comes back to the same page', async ({ teacher, context }) => {
  await teacher.arrives()
  await teacher.setsUpClass('IX')

  await teacher.button('Menu').tap()
  // The wait begins before the tap, so the new page cannot open unnoticed.
  const opening = context.waitForEvent('page')
  await teacher.button('Reports').tap()
  const reports = await opening
  await expect(reports.getByText("Welcome, Meera D'Costa")).toBeVisible()
  await reports.close()
  await teacher.button('Back').tap()
  await teacher.standsOn('DashboardNew')
})

import { expect, test } from '@playwright/test'
import { teacherAt } from './teacher'

test('a partner app opens this one, and its teacher is in without a password', async ({ page }) => {
  const teacher = teacherAt(page)
  await page.goto('/#token=token-of-teacher&organisation=DEMO')
  await teacher.standsOn('DownloadSubjectData')
  await expect(page).toHaveURL('/')

  await page.reload()
  await teacher.standsOn('Login')
  await page.goto('/#token=token-of-teacher&organisation=DEMO')
  await teacher.standsOn('DownloadSubjectData')

  await page.goto('/#token=token-of-colleague&organisation=DEMO')
  await expect(page.getByText('Multiple User login not supported.')).toBeVisible({ timeout: 15_000 })
})

test('a token that nobody knows opens nothing, and the next start is an ordinary one', async ({ page }) => {
  const teacher = teacherAt(page)
  await page.goto('/#token=invented&organisation=DEMO')
  // Behind the longest start of all: the first one.
  await expect(page.getByText('Please register to Brisel Velmonta Platform.')).toBeVisible({ timeout: 15_000 })
  await teacher.confirms()
  await page.getByRole('button', { name: 'Open again' }).tap()
  await teacher.standsOn('Login')
})

test('the reports open beside the app, signed in, and the teacher comes back to the same page', async ({ page, context }) => {
  const teacher = teacherAt(page)
  await teacher.opensApp()
  await teacher.signsIn()
  await teacher.standsOn('DownloadSubjectData')
  await teacher.setsUpClass('IX')
  await teacher.standsOn('DashboardNew')
  await teacher.declinesSurvey()

  await teacher.button('Menu').tap()
  const opening = context.waitForEvent('page')
  await teacher.button('Reports').tap()
  const reports = await opening
  await expect(reports.getByText("Welcome, Meera D'Costa")).toBeVisible()
  await reports.close()
  await teacher.button('Back').tap()
  await teacher.standsOn('DashboardNew')
})

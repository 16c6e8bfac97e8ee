import { expect, test } from '@playwright/test'
import { teacherAt } from './teacher'

test('a teacher reads who made the app and who helps, and comes back', async ({ page }) => {
  const teacher = teacherAt(page)
  await teacher.opensApp()
  await teacher.signsIn()
  await teacher.standsOn('DownloadSubjectData')
  await teacher.setsUpClass('IX')
  await teacher.standsOn('DashboardNew')
  await teacher.declinesSurvey()

  await teacher.button('Menu').tap()
  await teacher.button('Settings').tap()
  await teacher.button('About').tap()
  await expect(teacher.screen.getByText('Version: 7.13')).toBeVisible()
  await teacher.button('Close').tap()
  await teacher.button('Contact us').tap()
  await expect(teacher.screen.getByRole('link', { name: 'help@demo.school' })).toBeVisible()
  await teacher.button('Close').tap()
  await teacher.standsOn('Version')

  const help = page.waitForEvent('popup')
  await teacher.button('Help').tap()
  await expect((await help).getByRole('heading', { name: 'Help for teachers' })).toBeVisible()

  await teacher.button('Close').tap()
  await teacher.standsOn('DashboardNew')
})

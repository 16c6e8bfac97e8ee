import { expect, test } from '@playwright/test'
import { teacherAt } from './teacher'

test('the app starts without a network once it has been opened', async ({ page, context }) => {
  const teacher = teacherAt(page)
  await teacher.opensApp()
  await teacher.standsOn('Login')
  await page.evaluate(() => navigator.serviceWorker.ready)
  await context.setOffline(true)
  await page.reload()
  await teacher.standsOn('Login')
  await teacher.signsIn()
  await teacher.reads('No network connection please try again later')
})

test('the back key does not leave the app', async ({ page }) => {
  const teacher = teacherAt(page)
  await teacher.opensApp()
  await teacher.standsOn('Login')
  await teacher.screen.getByLabel('User name').tap()
  await page.evaluate(() => {
    const backAndForthAgain = new Promise<void>(resolve => {
      addEventListener('popstate', () => history.state === 'guard' && resolve())
    })
    history.back()
    return backAndForthAgain
  })
  await expect(teacher.button('Sign In')).toBeVisible()
})

test('a second tab says that the app is open already, and leaves the first one alone', async ({ page, context }) => {
  const teacher = teacherAt(page)
  await teacher.opensApp()
  await teacher.standsOn('Login')
  const secondTab = await context.newPage()
  await secondTab.goto('/')
  await expect(secondTab.getByText('The app is open in another tab.')).toBeVisible({ timeout: 10_000 })
  await teacher.signsIn()
  await teacher.standsOn('DownloadSubjectData')
})

import { expect, test } from '@playwright/test'

test('the app starts, shows the time of the school, and starts again without a network', async ({ page, context }) => {
  await page.goto('/')
  const screen = page.frameLocator('iframe')
  await expect(screen.getByRole('status')).toHaveText('The clock of your school')
  await expect(screen.locator('#headerTime')).toHaveText(/^\d\d:\d\d [AP]M$/)

  await page.evaluate(() => navigator.serviceWorker.ready)
  await context.setOffline(true)
  await page.reload()
  await expect(screen.getByRole('status')).toContainText('cannot be reached')
  await expect(screen.locator('#headerTime')).toHaveText(/^\d\d:\d\d [AP]M$/)
})

test('the back key does not leave the app', async ({ page }) => {
  await page.goto('/')
  const screen = page.frameLocator('iframe')
  await expect(screen.getByRole('status')).toHaveText('The clock of your school')
  await screen.getByRole('heading', { name: 'Morning Bell' }).tap()
  await page.evaluate(() => {
    const backAndForthAgain = new Promise<void>(resolve => {
      addEventListener('popstate', () => history.state === 'guard' && resolve())
    })
    history.back()
    return backAndForthAgain
  })
  await expect(screen.getByRole('status')).toHaveText('The clock of your school')
})

/*
 * These tests take entries out of localStorage behind the back of the app, and check that the
 * teacher can go on. A power cut is played by saving the store at an earlier moment and putting
 * that state back before the next start. The last test lets content in a frame clear the store
 * while the app is open.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './teacher'

test.use({ classOnDevice: 'VII' })

/**
 * The copy is a plain object, which can pass from the page to the test and back.
 */
const storeOf = (page: Page) => page.evaluate((): Record<string, string> => ({ ...localStorage }))

/** Starts the app with an earlier state of the store, as a power cut leaves it: browsers write localStorage to disk late. */
async function losesPower(page: Page, earlierStore: Record<string, string>): Promise<void> {
  // A document of the app in which nothing runs.
  await page.goto('/page.html')
  // The function runs in the browser and cannot see variables of the test, so the store is handed
  // in. Clearing first removes entries that were written after the earlier state was taken.
  await page.evaluate(store => {
    localStorage.clear()
    Object.assign(localStorage, store)
  }, earlierStore)
  await page.goto('/')
}

test('after a power cut soon after the set-up, the teacher goes on with her class, also without a network', async ({
  teacher,
  page,
  context,
}) => {
  // The service worker has to be active before the network goes, or the app could not be loaded
  // again.
  await page.evaluate(() => navigator.serviceWorker.ready)
  await context.setOffline(true)
  // An empty store without a network: the class shown next has to come from other storage on the
  // device.
  await losesPower(page, {})
  await teacher.standsOn('DashboardNew')
  await expect(teacher.screen.getByRole('combobox')).toHaveText(/Class VII-A/)
})

test('after a power cut soon after a new sign-in, marks still reach the school', async ({ teacher, page }) => {
  await teacher.meets({ fault: 'passwordChanged' })
  await teacher.synchronises()
  await teacher.reads('Your password has been changed.')
  await teacher.confirms()
  await teacher.standsOn('Login')
  // Taken between the two sign-ins, so putting it back undoes the new one, but not what is stored
  // elsewhere.
  const signedOut = await storeOf(page)
  await teacher.signsIn('teacher', 'changed')
  await teacher.standsOn('DashboardNew')

  await teacher.marks.haveWaiting({ 820203: '17.50' })
  // The marks may go out during the start itself, so the wait begins before the power cut and is
  // awaited after it. `postData` is null for a request without a body.
  const upload = page.waitForRequest(request => request.postData()?.includes("ScheduleUserId='820203' Marks='17.50'") ?? false)
  await losesPower(page, signedOut)
  await upload
  await teacher.standsOn('DashboardNew')
})

test('content that clears the store starts again, and the teacher keeps her subject', async ({ teacher, page }) => {
  const { resources, screen } = teacher
  await resources.opensListOf('Science')
  await resources.downloads('Build a leaf')
  await resources.taps('Build a leaf')
  const content = resources.viewer.frameLocator('iframe').locator('html')
  await content.evaluate(() => {
    localStorage.setItem('leavesBuilt', '3')
    localStorage.clear()
  })
  await resources.viewer.getByRole('button', { name: 'Back' }).tap()
  await teacher.button('Back').tap()
  await teacher.standsOn('LessonandLearning')
  await expect(screen.getByRole('heading', { name: 'Science' })).toBeVisible()
  // The entry was set before the clear, so it must not come back together with what the app
  // restores.
  expect(await storeOf(page)).not.toHaveProperty('leavesBuilt')
})

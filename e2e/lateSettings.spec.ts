/*
 * Holds back the school's reply to one request until the app has opened, then checks that the late
 * settings still reach the device's storage.
 */
import { expect, test } from './teacher'

test('settings that come after the start page has gone are stored', async ({ teacher, page, context }) => {
  let release = () => {}
  const released = new Promise<void>(resolve => {
    release = resolve
  })
  await context.route(/\/school\//, async route => {
    if (route.request().postData()?.includes('getApplicationSettings')) await released
    await route.continue()
  })
  const areTermsRequired = () => page.evaluate(() => localStorage.getItem('isTermsAndConditionsAcceptRequired'))

  await teacher.opensApp()
  // Proves that the value comes from the late reply.
  expect(await areTermsRequired()).toBeNull()
  release()
  await expect.poll(areTermsRequired).toBe('1')
})

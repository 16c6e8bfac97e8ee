/*
 * Fills in the account forms inside the app's frame: sign-in, forgotten password, one-time code,
 * new password and profile. Apart from `opensApp` and `arrives`, the steps end with an action and
 * don't wait for its outcome, so a test can expect either success or an error message afterwards.
 */
import type { AppSteps } from './appSteps'

/** Signing in, passwords and the profile. */
export function accountSteps({ page, screen, button, standsOn }: AppSteps) {
  async function opensApp() {
    await page.goto('/')
    await standsOn('Login')
  }

  async function signsIn(loginName = 'teacher', password = 'teacher') {
    // The defaults are the demo teacher's credentials, so `signsIn()` alone is the successful
    // case.
    await screen.getByLabel('User name').fill(loginName)
    await screen.getByLabel('Password', { exact: true }).fill(password)
    await button('Sign In').tap()
  }

  return {
    opensApp,
    signsIn,

    /** From the first start to the choice of a class. */
    async arrives() {
      await opensApp()
      await signsIn()
      await standsOn('DownloadSubjectData')
    },

    async forgetsPassword(loginName: string, way: string) {
      await button('Forgot Password?').tap()
      await screen.getByLabel('User name').fill(loginName)
      await screen.getByLabel(way).tap()
    },

    /** The code that the school has sent last to this address. */
    async findsCode(address: string) {
      const log = await (await page.request.get('/school/log')).text()
      // The last piece after splitting starts with the newest code: if the log holds 111111 and
      // later 222222 for the address, the result is 222222.
      return log.split(`To ${address}: your one-time code is `).at(-1)?.slice(0, 6) ?? ''
    },

    async entersCode(code: string) {
      await screen.getByLabel('OTP').fill(code)
      await button('Validate').tap()
    },

    async choosesPassword(password: string) {
      await screen.getByLabel('New Password', { exact: true }).fill(password)
      await screen.getByLabel('Confirm Password', { exact: true }).fill(password)
      await button('Update').tap()
    },

    async updatesProfile() {
      await button('Update').tap()
      await page.getByRole('button', { name: 'OK' }).tap()
    },
  }
}

import { expect, type Page } from '@playwright/test'

interface Fault {
  fault: string
  operation?: string
  once?: boolean
}

/** What a teacher does and sees. */
export function teacherAt(page: Page) {
  const screen = page.frameLocator('iframe')
  const button = (name: string) => screen.getByRole('button', { name })

  return {
    screen,
    button,

    opensApp: () => page.goto('/'),

    async signsIn(loginName = 'teacher', password = 'teacher') {
      await screen.getByLabel('User name').fill(loginName)
      await screen.getByLabel('Password', { exact: true }).fill(password)
      await button('Sign In').tap()
    },

    async setsUpClass(name: string) {
      await screen
        .getByRole('listitem')
        .filter({ hasText: `Class ${name}` })
        .getByRole('button')
        .tap()
    },

    async declinesSurvey() {
      await button('May be later').tap()
    },

    async synchronises() {
      await button('Menu').tap()
      await button('Sync').tap()
    },

    async forgetsPassword(loginName: string, way: string) {
      await button('Forgot Password?').tap()
      await screen.getByLabel('User name').fill(loginName)
      await screen.getByLabel(way).tap()
    },

    /** The code that the school has sent last to this address. */
    async findsCode(address: string) {
      const log = await (await page.request.get('/school/log')).text()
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

    standsOn: (pageName: string) =>
      expect(screen.locator(`html[data-page=${pageName}][data-state=ready]`)).toBeAttached({ timeout: 15_000 }),

    /** Dialogs and notices of the device lie around the screen. */
    reads: (text: string) => expect(page.getByText(text)).toBeVisible(),
    confirms: () => page.getByRole('button', { name: 'OK' }).tap(),

    /** What goes wrong from now on between this teacher's device and the school. */
    async meets(...faults: Fault[]) {
      expect((await page.request.post('/school/control', { data: faults })).ok()).toBe(true)
    },
  }
}

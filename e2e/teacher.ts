import { test as base, expect, type Page } from '@playwright/test'

export { expect }

interface Fault {
  fault: string
  operation?: string
  once?: boolean
}

/** A journey has a teacher, who holds a device that was never used and knows a school that is as on its first day. */
export const test = base.extend<{ teacher: ReturnType<typeof teacherAt> }>({
  async teacher({ page }, use) {
    const teacher = teacherAt(page)
    // From now on the school knows this browser, and what the teacher changes there holds for nobody else.
    await teacher.meets()
    await use(teacher)
  },
})

/** What a teacher does and sees. */
function teacherAt(page: Page) {
  const screen = page.frameLocator('iframe.screen')
  const button = (name: string) => screen.getByRole('button', { name })

  const standsOn = (pageName: string) => expect(screen.locator(`html[data-page=${pageName}][data-state=ready]`)).toBeAttached()

  async function opensApp() {
    await page.goto('/')
    await standsOn('Login')
  }

  async function signsIn(loginName = 'teacher', password = 'teacher') {
    await screen.getByLabel('User name').fill(loginName)
    await screen.getByLabel('Password', { exact: true }).fill(password)
    await button('Sign In').tap()
  }

  const declinesSurvey = () => button('May be later').tap()

  return {
    screen,
    button,
    standsOn,
    opensApp,
    signsIn,
    declinesSurvey,

    /** From the first start to the choice of a class. */
    async arrives() {
      await opensApp()
      await signsIn()
      await standsOn('DownloadSubjectData')
    },

    /** From the choice of a class to the dashboard, with nothing in the way. */
    async setsUpClass(name: string) {
      await screen
        .getByRole('listitem')
        .filter({ hasText: `Class ${name}` })
        .getByRole('button')
        .tap()
      await standsOn('DashboardNew')
      await declinesSurvey()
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

    /** Dialogs and notices of the device lie around the screen. */
    reads: (text: string) => expect(page.getByText(text)).toBeVisible(),
    confirms: () => page.getByRole('button', { name: 'OK' }).tap(),

    /** What goes wrong from now on between this teacher's device and the school. */
    async meets(...faults: Fault[]) {
      expect((await page.request.post('/school/control', { data: faults })).ok()).toBe(true)
    },
  }
}

export const screenOf = page => page.frameLocator('iframe.screen')

export const waitForPage = (page, name) => screenOf(page).locator(`[data-page=${name}][data-state=ready]`).waitFor({ state: 'attached' })

/** Starts the app on a new device, and waits until it is kept for offline use. */
export async function startApp(page) {
  await page.goto('/')
  await waitForPage(page, 'Login')
  await page.waitForFunction(() => navigator.serviceWorker.controller)
}

/** From the sign-in page to the dashboard, with the first class on the device. */
export async function signInWithClass(page) {
  const screen = screenOf(page)
  await screen.getByLabel('User name').fill('teacher')
  await screen.getByLabel('Password', { exact: true }).fill('teacher')
  await screen.getByRole('button', { name: 'Sign In' }).click()
  await screen.getByRole('button', { name: 'Click To Download' }).first().click()
  await waitForPage(page, 'DashboardNew')
}

/** Opens a page by its address, and returns its frame once it is ready. */
export async function openPage(page, address) {
  await page.evaluate(address => window.device.connect(window).exec(() => {}, console.error, 'App', 'open', [address]), address)
  await waitForPage(page, address.split('?')[0])
  return (await page.$('iframe.screen')).contentFrame()
}

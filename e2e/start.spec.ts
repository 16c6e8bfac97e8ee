/*
 * Checks how the app starts and how it holds its place in the browser: offline starts, the logo
 * during loading, failed or silent downloads, the back key and a second tab. The tests steer the
 * start by intercepting requests on the browser context, so each route has to be in place before
 * `goto`. Messages about the start are looked for on the outer page, whereas the app's own pages
 * are reached through `teacher`.
 */
import type { Page, Route } from '@playwright/test'
import { expect, test } from './teacher'

test('the app starts without a network once it has been opened', async ({ teacher, page, context }) => {
  await teacher.opensApp()
  await page.evaluate(() => navigator.serviceWorker.ready)
  await context.setOffline(true)
  await page.reload()
  await teacher.standsOn('Login')
  await teacher.signsIn()
  await teacher.reads('No network connection please try again later')
})

test('the logo shows whenever no page does during the start, always at the same place', async ({ teacher, page, context }) => {
  /** Holds requests back until the returned function is called. */
  async function hold(files: RegExp) {
    // The promise runs its callback at once, so `release` is already the real resolver when `hold`
    // returns it.
    let release = () => {}
    const released = new Promise<void>(resolve => {
      release = resolve
    })
    // All requests that match share one promise. Those that come after the release pass straight
    // through, because the promise stays resolved.
    await context.route(files, route => released.then(() => route.continue()))
    return release
  }
  // Three gates split the start into phases: the app's script, the school's answers and the code
  // of the login page. They are opened below in the order in which the start needs them.
  const [loadApp, answer, loadLogin] = [await hold(/main-.*js/), await hold(/school\//), await hold(/assets\/Login-.*js/)]
  await page.goto('/')
  const logo = page.locator('#start-logo svg')
  const place = await logo.boundingBox()
  loadApp()
  await expect(logo).toBeHidden()
  // Playwright measures boxes from the main page's viewport even inside a frame, so the splash
  // logo in the screen can be compared directly with the one outside.
  expect(await teacher.screen.locator('.splash .logo').boundingBox()).toEqual(place)
  answer()
  await expect(logo).toBeVisible()
  expect(await logo.boundingBox()).toEqual(place)
  loadLogin()
  await teacher.standsOn('Login')
  await expect(logo).toBeHidden()
})

/**
 * The empty handler neither continues nor aborts, so the request stays pending and the start has
 * to give up waiting by itself.
 */
const faults = { loses: (route: Route) => route.abort(), 'never answers': () => {} }

// Makes one test for each pair of fault and file, 7 + 4 = 11 in all. `as const` keeps the fault
// names literal, so that they can index `faults`.
for (const [fault, files] of [
  ['loses', [/index-.*js/, /main-.*js/, /main-.*css/, /databaseWorker/, /sqlite3-.*wasm/, /page\.html/, /page-.*js/]],
  ['never answers', [/main-.*js/, /settings\.json/, /sqlite3-.*wasm/, /page\.html/]],
] as const)
  for (const file of files)
    test(`a start can be tried again when the network ${fault} ${file}`, async ({ teacher, page, context }) => {
      let isBad = true
      // The handler reads `isBad` at each request, so clearing the flag is enough to let the
      // second attempt through.
      await context.route(file, route => (isBad ? faults[fault](route) : route.continue()))
      await page.goto('/')
      await teacher.reads('Please check your connection.')
      isBad = false
      await page.getByText('Try again').tap()
      await teacher.standsOn('Login')
    })

test('the back key does not leave the app', async ({ teacher, page }) => {
  await teacher.opensApp()
  await teacher.screen.getByLabel('User name').tap()
  await pressBackKey(page)
  await expect(teacher.button('Sign In')).toBeVisible()
})

test('the back key brings no earlier screen back', async ({ teacher, page }) => {
  await teacher.arrives()

  // Before this screen's first touch, the history still has the entries of earlier screens.
  await pressBackKey(page)
  await teacher.standsOn('DownloadSubjectData')

  await teacher.button('Menu').tap()
  await pressBackKey(page)
  await teacher.button('Exit').tap()
  await page.getByRole('button', { name: 'Cancel' }).tap()
  await teacher.standsOn('DownloadSubjectData')
})

test('a second tab says that the app is open already, and leaves the first one alone', async ({ teacher, context }) => {
  await teacher.opensApp()
  const secondTab = await context.newPage()
  await secondTab.goto('/')
  await expect(secondTab.getByText('The app is open in another tab.')).toBeVisible()
  await teacher.signsIn()
  await teacher.standsOn('DownloadSubjectData')
})

/** The browser goes back, and the app moves forward again. */
const pressBackKey = (page: Page) =>
  page.evaluate(() => {
    // The listener is added before going back, so the event can't be missed. Going back may fire a
    // `popstate` with another state, which is ignored; the promise resolves once the history
    // stands on the `guard` entry again.
    const backAndForthAgain = new Promise<void>(resolve => {
      addEventListener('popstate', () => history.state === 'guard' && resolve())
    })
    history.back()
    return backAndForthAgain
  })

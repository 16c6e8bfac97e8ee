/*
 * Moves the app from page to page and checks what becomes of its iframes: the one with class
 * screen shows the current page, while the one with class spare waits hidden to become the next.
 * Before a test starts, Login is shown and the waiting spare carries the attribute data-was-spare,
 * so the test can tell later whether the visible frame is that same element or a fresh one. The
 * helpers at the end do their work in the browser: they open pages through the device bridge,
 * reload a frame and remove cached files.
 */
import type { Page } from '@playwright/test'
import type { PageAddress } from '../src/base/pages'
import { expect, test } from './teacher'

test.beforeEach(async ({ teacher, page }) => {
  await teacher.opensApp()
  // A spare starts after a page change, once the app is kept for offline use.
  await page.waitForFunction(() => navigator.serviceWorker.controller)
  await open(page, 'Login')
  await teacher.standsOn('Login')
  // Marking waits until Login stands, because opening Login may itself use up a spare; the mark
  // has to be on the one that comes after it.
  await markSpare(page)
})

test('the spare frame becomes the next page, and takes the focus without a history entry', async ({ teacher, page }) => {
  // Counted before the change, since a frame that navigates can add an entry to the history of the
  // whole tab.
  const entries = await page.evaluate(() => history.length)
  await expect(page.locator('iframe.spare')).toBeHidden()
  await open(page, 'About')
  await teacher.standsOn('About')
  await expect(page.locator('iframe.screen')).toHaveAttribute('data-was-spare')
  // A count of one means that the frame of the old page has been removed, not just covered.
  await expect(page.locator('iframe:not(.spare)')).toHaveCount(1)
  expect(await page.evaluate(() => history.length)).toBe(entries)
  await expect(page.locator('iframe.screen')).toBeFocused()
})

test("a page's files come from the cache without waking the service worker", async ({ page }) => {
  // This runs inside the spare frame, so performance holds that frame's own entries, found by the
  // absolute URL that src returns. toJSON makes a plain object that can travel back to the test;
  // without an entry the result is undefined and the match below fails.
  const script = await page
    .frameLocator('iframe.spare')
    .locator('script[src]')
    .first()
    .evaluate(({ src }: HTMLScriptElement) => performance.getEntriesByName(src)[0]?.toJSON())
  expect(script).toMatchObject({ workerFinalSourceType: 'cache' })
})

test('a dialog keeps the focus through a page change, and then passes it to the new page', async ({ teacher, page }) => {
  await teacher.screen.locator('html').evaluate(() => {
    const ignore = () => {}
    // The call is made for the window of the page's frame, but the OK button is looked up in the
    // outer document, so the dialog can outlive the page that asked for it.
    parent.device?.connect(window).exec(ignore, ignore, 'Dialogs', 'alert', ['Hello', 'Alert', 'OK'])
  })
  await open(page, 'About')
  await teacher.standsOn('About')
  const ok = page.getByRole('button', { name: 'OK' })
  await expect(ok).toBeFocused()
  // A key that comes faster than anybody reacts to a new pop-up is ignored.
  await expect(async () => {
    // Each round presses once and gives the dialog half a second to go; toPass repeats the round
    // while the button is still there, so an ignored press only costs another round.
    await page.keyboard.press('Enter')
    await expect(ok).toBeHidden({ timeout: 500 })
  }).toPass()
  await expect(page.locator('iframe.screen')).toBeFocused()
})

test('a page that is left gets pagehide and no beforeunload, and its last call runs without its continuation', async ({
  teacher,
  page,
}) => {
  await teacher.screen.locator('html').evaluate(() => {
    const bridge = parent.device?.connect(window)
    // A function of the device's window: the browser would run it even after the frame is gone.
    const note = (event: string) => parent.sessionStorage.setItem.bind(parent.sessionStorage, event, 'ran')
    // note returns a setItem with key and value already bound, so if it is ever called,
    // sessionStorage keeps an entry such as beforeunload with the value ran.
    addEventListener('beforeunload', note('beforeunload'))
    addEventListener('pagehide', () => bridge?.exec(note('success'), note('failure'), 'ToastMessagePlugin', 'showToast', ['Saved', 1]))
  })
  await open(page, 'About')
  await teacher.reads('Saved')
  await teacher.standsOn('About')
  // Read only after the toast and the new page have been seen, when the last call has run. An
  // empty list means that neither beforeunload nor a continuation was called.
  expect(await page.evaluate(() => Object.keys(sessionStorage))).toEqual([])
})

test('a report that arrives between two pages reaches the second', async ({ teacher, page, context }) => {
  await teacher.signsIn()
  await teacher.standsOn('DownloadSubjectData')
  await teacher.setsUpClass('VII')
  // The mark is not read again in this test; the call serves to wait until a spare has started, so
  // that the page change below finds one ready.
  await markSpare(page)
  await context.setOffline(true)
  await page.evaluate(() => {
    // Connected for the outer window, which stays while the frames change. The synchronisation
    // starts in the success callback of open, so its failure arrives around the change of page.
    const bridge = window.device?.connect(window)
    bridge?.exec(() => bridge.exec(() => {}, console.error, 'Downloader', 'Sync', [['All']]), console.error, 'App', 'open', [
      'DashboardNew',
    ])
  })
  await teacher.confirms()
  await expect(teacher.screen.getByText('Network Error')).toBeVisible()
})

test('settings that arrive after the spare has started apply to the next page', async ({ teacher, page }) => {
  await page.evaluate(() => {
    const settings = JSON.parse(localStorage.getItem('device.settings') ?? '')
    // The spread comes first, so clientTheme replaces the old value and the other settings stay.
    // The spare has already started by now, and would show the old theme if it kept what it read
    // then.
    localStorage.setItem('device.settings', JSON.stringify({ ...settings, clientTheme: 'CL3' }))
  })
  await open(page, 'About')
  await expect(teacher.screen.locator('html')).toHaveAttribute('data-theme', 'CL3')
})

for (const lost of [/page\.html/, /assets\/page-.*js/]) {
  test(`a spare that lost ${lost} shows no error and is not used`, async ({ teacher, page, context }) => {
    // Both ways to the file have to be closed: the cache here and the network in the next step.
    // With either one open, the reloaded spare would still get it.
    await evict(page, lost)
    await context.route(lost, route => route.abort())
    // The mark sits on the iframe element and survives this reload. Its absence at the end
    // therefore proves that another frame took over.
    await page.locator('iframe.spare').evaluate(reload)
    await teacher.standsOn('Login')
    // The network opens again before the change, because the frame that is used instead needs the
    // evicted file too.
    await context.unroute(lost)
    await open(page, 'About')
    await teacher.standsOn('About')
    await expect(page.locator('iframe.screen')).not.toHaveAttribute('data-was-spare')
  })
}

test('"Try again" opens the same page with the same input', async ({ teacher, page, context }) => {
  const lost = /assets\/NetworkError-.*js/
  await evict(page, lost)
  // Only the first request fails, so the one that follows the tap on "Try again" gets the file.
  await context.route(lost, route => route.abort(), { times: 1 })
  await open(page, 'NetworkError?chapter=5')
  await teacher.button('Try again').tap()
  await teacher.standsOn('NetworkError')
  await teacher.button('Menu').tap()
  await teacher.button('Settings').tap()
  await teacher.standsOn('Version')
  expect(await page.evaluate(() => localStorage.getItem('currentPage'))).toBe('NetworkError?chapter=5')
})

test('a new version on the server does not reach the spare of the running app', async ({ teacher, page, context }) => {
  // Whatever is fetched from the network now yields this text instead of a page or a script, so a
  // spare that starts can only work with files already kept.
  await context.route(/page\.html|assets\//, route => route.fulfill({ contentType: 'text/html', body: 'Another version' }))
  // This uses up the spare from before the route was set; the next one starts under the route, and
  // is the one marked and shown.
  await open(page, 'Contact')
  await markSpare(page)
  await open(page, 'About')
  await teacher.standsOn('About')
  await expect(page.locator('iframe.screen')).toHaveAttribute('data-was-spare')
})

for (const name of ['DashboardNew', 'About'] as const) {
  test(`${name} has the same style sheets in a spare frame as in a new one`, async ({ teacher, page }) => {
    // The page's name is part of the locator, so sheets waits for that page and cannot read the
    // style sheets of Login.
    const root = teacher.screen.locator(`html[data-page=${name}]`)
    const sheets = () => root.evaluate(() => [...document.styleSheets].map(sheet => `${sheet.href} ${sheet.media}`))
    const preloaded = page.frameLocator('iframe.spare').locator('link[media]')
    // The length is tested first because every is true for an empty list. A link's sheet is null
    // until it has loaded.
    await expect.poll(() => preloaded.evaluateAll((links: HTMLLinkElement[]) => links.length && links.every(link => link.sheet))).toBe(true)
    // The dashboard's requests name the teacher; without an id the school would refuse them.
    await page.evaluate(() => localStorage.setItem('UserID', '501'))
    await open(page, name)
    const inSpare = await sheets()
    await page.locator('iframe.screen').evaluate(reload)
    // The comparison includes the order of the sheets, which matters because later rules win over
    // earlier ones of equal weight.
    expect(inSpare).toEqual(await sheets())
  })
}

/** Runs in the browser. */
const reload = (frame: HTMLIFrameElement) =>
  new Promise(loaded => {
    // The listener is set before the reload is asked for, and the promise keeps evaluate waiting
    // until the frame has loaded again.
    frame.addEventListener('load', () => loaded(true))
    frame.contentWindow?.location.reload()
  })

/**
 * Resolves on the success callback and rejects on the failure callback. Neither proves that the
 * page is showing, so a test that needs it waits for it separately. The address goes in as an
 * argument because the function runs in the browser, out of reach of the test's variables.
 */
const open = (page: Page, address: PageAddress) =>
  page.evaluate(address => new Promise((done, fail) => window.device?.connect(window).exec(done, fail, 'App', 'open', [address])), address)

/** Waits until the spare frame has started, and marks it so that it can be recognised once it shows. */
async function markSpare(page: Page): Promise<void> {
  await expect(page.frameLocator('iframe.spare').locator('[data-state=waiting]')).toBeAttached()
  // toggleAttribute would take the mark off again on a second call, so a spare may be marked only
  // once.
  await page.locator('iframe.spare').evaluate(spare => spare.toggleAttribute('data-was-spare'))
}

/** Removes files from the offline copy of the app, so that they have to come over the network. */
const evict = (page: Page, files: RegExp) =>
  page.evaluate(async files => {
    for (const name of await caches.keys()) {
      const cache = await caches.open(name)
      // The pattern must come without the g flag: test would then remember its position from one
      // URL to the next and could skip a match.
      for (const request of await cache.keys()) if (files.test(request.url)) await cache.delete(request)
    }
  }, files)

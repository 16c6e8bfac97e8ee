/*
 * Tests that installing and updating the service worker survives a bad network, and that files
 * which failed to arrive come later. A proxy in front of the web server passes each reply to a
 * handler, which looks at the module variable `network` to decide whether to delay, replace or
 * drop it. A test therefore changes the network by assigning to that variable, also halfway
 * through its steps. The `baseURL` fixture resets the variable and makes a new `release`, so the
 * faults of one test do not reach the next.
 */
import type { Page, Request } from '@playwright/test'
import { publishNextVersion } from './support/nextVersion'
import { LOST, withProxy } from './support/webServerProxy'
import { test as base, expect } from './teacher'

/**
 * The patterns are tested against the path of a reply. An empty object leaves replies as they are.
 */
interface Network {
  loses?: RegExp
  /** Answers with the sign-in page of a public Wi-Fi. */
  intercepts?: RegExp
  /** Never answers one of these requests. */
  forgets?: RegExp
  /**
   * Keeps a matching reply back until the test calls `release`.
   */
  holds?: RegExp
  isNextVersionPublished?: boolean
}

let network: Network = {}
/**
 * The fixture puts the resolver of the current test's promise here. Once called, later matches of
 * `holds` pass without waiting.
 */
let release = () => {}

/** At the first start, only the service worker asks for it. */
const FILE_OF_INSTALL = /assets\/pdf-/

/** Shortens the service worker's time-outs. */
const QUICK_TIMERS = '{ const { setTimeout } = self; self.setTimeout = (work, time, ...rest) => setTimeout(work, time / 10, ...rest) }'

const test = base.extend({
  baseURL: async ({ baseURL }, use) => {
    network = {}
    // Made once per test, so that one call of `release` frees the held replies together.
    const released = new Promise<void>(resolve => {
      release = resolve
    })
    await withProxy(
      baseURL,
      async reply => {
        // Comes before the faults, so that they apply to the next version's files too.
        if (network.isNextVersionPublished) publishNextVersion(reply)
        // The added code runs after the worker's own top-level code and replaces `setTimeout` for
        // calls made later: a wait of 30000 ms becomes 3000 ms.
        if (network.forgets && reply.path === '/serviceWorker.js') reply.body = Buffer.from(`${reply.body};${QUICK_TIMERS}`)
        if (network.forgets?.test(reply.path)) {
          // Cleared before the endless wait, so that only the first matching request hangs and a
          // second one gets its answer.
          network.forgets = undefined
          await new Promise(() => {})
        }
        // Only headers and body are replaced. The status stays, so the sign-in page looks like a
        // successful reply.
        if (network.intercepts?.test(reply.path))
          Object.assign(reply, { headers: { 'content-type': 'text/html' }, body: Buffer.from('Sign in') })
        if (network.holds?.test(reply.path)) await released
        return network.loses?.test(reply.path) ? LOST : undefined
      },
      use,
    )
  },
})

// The fault becomes part of the title, such as "loses,/assets\/pdf-/", which keeps the three
// titles different.
for (const fault of [{ loses: FILE_OF_INSTALL }, { loses: /serviceWorker\.js/ }, { intercepts: FILE_OF_INSTALL }]) {
  test(`an install goes on when a network returns that ${Object.entries(fault).join()}`, async ({ teacher, page, context }) => {
    network = { ...fault }
    await teacher.opensApp()
    // The browser drops a registration whose first install fails, so its absence means that the
    // fault has struck.
    await expect.poll(() => page.evaluate(async () => !(await navigator.serviceWorker.getRegistration()))).toBe(true)
    await networkReturns(page)
    await page.evaluate(() => navigator.serviceWorker.ready)
    // Without a network, the reload can only succeed from what the second attempt has stored.
    await context.setOffline(true)
    await page.reload()
    await teacher.standsOn('Login')
  })
}

for (const fault of [{ loses: /icon\.svg/ }, { intercepts: /^\/$/ }, { intercepts: /page\.html/ }]) {
  test(`so does the install of a new version when the network ${Object.entries(fault).join()}`, async ({ teacher, page }) => {
    await teacher.opensApp()
    await page.evaluate(() => navigator.serviceWorker.ready)
    // Set only once the first version is ready, so that the fault hits the update alone.
    network = { isNextVersionPublished: true, ...fault }
    const failed = page.evaluate(async () => {
      const registration = await (await navigator.serviceWorker.ready).update()
      const { installing } = registration
      // The first change after "installing" is either "installed" or "redundant", so this one
      // event tells how the install ended.
      return new Promise(resolve => installing?.addEventListener('statechange', () => resolve(installing.state)))
    })
    expect(await failed).toBe('redundant')
    await networkReturns(page)
    // The new worker has to wait, because the old one still controls the open page.
    await expect.poll(() => page.evaluate(async () => !!(await navigator.serviceWorker.ready).waiting)).toBe(true)
  })
}

for (const replaced of ['', 'page.html']) {
  test(`a device that keeps a page of the network's in place of "/${replaced}" gets the app back`, async ({ teacher, page }) => {
    await teacher.opensApp()
    await page.evaluate(async document => {
      await navigator.serviceWorker.ready
      // Overwrites the entry in the app's own cache, as if the install had stored the foreign
      // page.
      const [version = ''] = await caches.keys()
      const foreign = new Response('Please accept the rules', { headers: { 'Content-Type': 'text/html' } })
      await (await caches.open(version)).put(document, foreign)
    }, `/${replaced}`)
    await page.reload()
    await expect(page.getByText('Please accept the rules').or(page.getByText('This page could not be loaded'))).toBeVisible()
    network = { isNextVersionPublished: true }
    await page.reload()
    await teacher.standsOn('Login')
  })
}

test('a script that another page of the address has cached before the first start does not stand in for that of the app', async ({
  teacher,
  page,
}) => {
  // A web server that does not sandbox its uploads would let one of them do this.
  await page.goto('settings.json')
  // Plants a false copy of the first script that index.html names, under that script's own
  // address. The page opened above is settings.json, so the app has not started yet.
  const script = await page.evaluate(async () => {
    const [, script = ''] = /src="([^"]+)"/.exec(await (await fetch('index.html')).text()) ?? []
    await (await caches.open('app-0')).put(script, new Response('planted'))
    return script
  })
  await teacher.opensApp()
  // Without a controller, the fetch below would bypass the worker and prove nothing.
  await page.waitForFunction(() => navigator.serviceWorker.controller)
  expect(await page.evaluate(async script => (await fetch(script)).text(), script)).not.toBe('planted')
})

test('an install asks again for a file that does not arrive', async ({ teacher, page }) => {
  network = { forgets: FILE_OF_INSTALL }
  await teacher.opensApp()
  await page.evaluate(() => navigator.serviceWorker.ready)
  // The pattern is cleared when a request is left hanging. As the worker became ready all the
  // same, the file was asked for again.
  expect(network.forgets).toBeUndefined()
})

test('an install asks for more files at once when the teacher is signed in', async ({ teacher, page, context }) => {
  let [open, most] = [0, 0]
  // Counts the requests that the service worker sends, not those of the page, and keeps the
  // highest number open at once.
  const count = (change: number) => (request: Request) => {
    if (request.serviceWorker()) open += change
    most = Math.max(most, open)
  }
  context.on('request', count(1)).on('requestfinished', count(-1))
  network = { holds: FILE_OF_INSTALL }
  const request = context.waitForEvent('request', each => FILE_OF_INSTALL.test(each.url()))
  await teacher.opensApp()
  await request
  // The held file keeps the install from ending, so both limits are seen within the same install:
  // 2 now, more than 4 after signing in.
  expect(most).toBe(2)
  await teacher.signsIn()
  await teacher.standsOn('DownloadSubjectData')
  release()
  await page.evaluate(() => navigator.serviceWorker.ready)
  expect(most).toBeGreaterThan(4)
})

test('pictures that are drawn during the install appear once it ends', async ({ teacher }) => {
  network = { holds: FILE_OF_INSTALL }
  await teacher.arrives()
  await teacher.setsUpClass('VII')
  await teacher.lessons.opensPlansOf('Science')
  await teacher.lessons.previews('How a leaf makes food')
  await teacher.lessons.opensStage('Procedure')
  const picture = teacher.lessons.stage.getByRole('img', { name: 'A leaf takes in light' })
  const photo = teacher.button('My profile').locator('img')
  await expect(photo).toBeHidden()
  // An image that is complete but has a natural width of 0 has failed to load, so this is not just
  // a slow picture.
  await expect(picture).toHaveJSProperty('complete', true)
  await expect(picture).toHaveJSProperty('naturalWidth', 0)
  release()
  await expect(picture).not.toHaveJSProperty('naturalWidth', 0)
  await expect(photo).toBeVisible()
})

for (const lost of [FILE_OF_INSTALL, /pdfWorker/]) {
  test(`a document whose viewer lost ${lost} opens when the network is better`, async ({ teacher }) => {
    const { resources } = teacher
    const [title, sheet] = ['Walks on the number line', resources.viewer.locator('canvas').first()]
    network = { loses: lost }
    await teacher.arrives()
    await teacher.setsUpClass('VII')
    await resources.opensListOf('Mathematics')
    await resources.downloads(title)
    await resources.opens(title, viewer => expect(viewer).toContainText('Please check your connection'))
    // The page is not reloaded before the second opening, so a failed load of the viewer must not
    // stick.
    network.loses = undefined
    await resources.opens(title, () => expect(sheet).toBeVisible())
  })
}

/**
 * Ends the faults but keeps the other fields, such as a published next version. Going offline and
 * back makes the browser fire its "online" event, and the faults must be gone before that.
 */
async function networkReturns(page: Page): Promise<void> {
  network = { ...network, loses: undefined, intercepts: undefined }
  await page.context().setOffline(true)
  await page.context().setOffline(false)
}

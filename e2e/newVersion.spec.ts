/*
 * These tests replace the running version of the app by a newer one and check when the new service
 * worker takes over. A proxy stands between the browser and the server, and asks the module
 * variables at each reply, so a test changes the server by setting `isPublished` or `held`. Before
 * each test these are reset, and the app is opened under the control of its current worker. Most
 * tests then let the next version wait, count the loads of the page, and look at the caches.
 */
import type { Page } from '@playwright/test'
import { publishNextVersion } from './support/nextVersion'
import { LOST, withProxy } from './support/webServerProxy'
import { test as base, expect } from './teacher'

let isPublished = false
/** Requests that get no answer until `answer` is called. */
let held: RegExp | undefined
/**
 * Set when a held request arrives, so a test can poll it to learn that the request is there. A
 * second held request would replace it, and the first could no longer be answered.
 */
let answer: (() => void) | undefined

/** A file that the next version no longer has, and so neither does the server. */
const DROPPED_FILE = /assets\/About-[\w-]+\.js/

/**
 * `baseURL` is replaced, so the relative addresses in these tests go through the proxy.
 */
const test = base.extend({
  baseURL: ({ baseURL }, use) =>
    withProxy(
      baseURL,
      reply => {
        // Comes first, so a request can be held before and after publication. Once released, the
        // reply goes out as the server gave it, without the changes below.
        if (held?.test(reply.path)) return new Promise<void>(resolve => (answer = resolve))
        if (!isPublished) return
        publishNextVersion(reply)
        // The worker's own list must lose the file too, or it would ask for one that the server no
        // longer has. An entry such as "assets/About-x1.js":"abc", goes with its comma, so the
        // list stays well formed.
        if (reply.path === '/serviceWorker.js')
          reply.body = Buffer.from(`${reply.body}`.replace(new RegExp(`"${DROPPED_FILE.source}":"[^"]*",`), ''))
        return DROPPED_FILE.test(reply.path) ? LOST : undefined
      },
      use,
    ),
})

test.beforeEach(async ({ teacher, page }) => {
  isPublished = false
  held = answer = undefined
  await teacher.opensApp()
  await page.evaluate(() => navigator.serviceWorker.ready)
  // `ready` only says that a worker is active. The page's requests pass through it only once it is
  // the controller.
  await page.waitForFunction(() => navigator.serviceWorker.controller)
})

test('a waiting version takes over before the first page shows, even if the teacher taps, and removes all older files', async ({
  teacher,
  page,
}) => {
  // A cache that belongs to no version. It has to go as well, since only one name may be left at
  // the end.
  await page.evaluate(() => caches.open('of another page'))
  await nextVersionWaits(page)
  const starts = countStarts(page)
  // 'commit' returns as soon as the document begins to arrive, so the tap falls into the time
  // before the first page.
  await page.reload({ waitUntil: 'commit' })
  await page.touchscreen.tap(200, 500)
  // The first load is the reload itself, the second the start again under the new version.
  await expect.poll(starts).toBe(2)
  await expect.poll(() => cachedVersions(page)).toEqual([expect.stringContaining('next-')])
  await teacher.standsOn('Login')
})

test('of two tabs that load at once while a version waits, none opens the app without starting again', async ({ page, context }) => {
  await nextVersionWaits(page)
  const tabs = [page, await context.newPage()].map(tab => ({ tab, starts: countStarts(tab) }))
  await Promise.all(tabs.map(({ tab }) => tab.goto('/', { waitUntil: 'commit' })))
  // Either outcome is right for a tab: it has started twice, or it gives way to the other tab.
  for (const { tab, starts } of tabs)
    await expect.poll(async () => starts() === 2 || (await tab.getByText('The app is open in another tab.').isVisible())).toBe(true)
})

test("a waiting version lets a start with a partner's token finish, and takes over at the next", async ({ teacher, page }) => {
  await nextVersionWaits(page)
  await page.goto('/#token=token-of-teacher&organisation=DEMO')
  await teacher.standsOn('DownloadSubjectData')
  // The start with the token went through without the takeover, so the version is still waiting
  // for the next one.
  expect(await isWaiting(page)).toBe(true)
  await page.reload()
  await expect.poll(() => cachedVersions(page)).toEqual([expect.stringContaining('next-')])
})

test('a version that is still being fetched when the app opens waits for the next start', async ({ teacher, page }) => {
  // The new worker fetches page.html while it installs, so holding this answer keeps the version
  // unfinished.
  held = /page\.html/
  isPublished = true
  // Unlike in `nextVersionWaits`, the update is not awaited. The poll on `answer` tells when its
  // request has arrived.
  await page.evaluate(async () => void (await navigator.serviceWorker.ready).update())
  await expect.poll(() => answer).toBeDefined()
  const starts = countStarts(page)
  await page.reload()
  await teacher.standsOn('Login')
  // Released only after the app has opened, so the version is ready too late for this start.
  answer?.()
  await expect.poll(() => isWaiting(page)).toBe(true)
  await teacher.signsIn()
  await teacher.standsOn('DownloadSubjectData')
  // One load, the reload of the test, and a version that still waits even after the sign-in.
  expect([starts(), await isWaiting(page)]).toEqual([1, true])
})

test('a version that takes over late leaves the open page alone, and the app starts again with the next page', async ({
  teacher,
  page,
}) => {
  await nextVersionWaits(page)
  // As long as the old worker has a request to answer, it stays.
  held = /school\/hangs/
  // The frame sends a request that the proxy holds, which keeps the old worker busy across the
  // reload.
  await page.evaluate(() => document.body.append(Object.assign(document.createElement('iframe'), { src: 'school/hangs' })))
  await expect.poll(() => answer).toBeDefined()
  await page.reload()
  await teacher.standsOn('Login')
  await teacher.screen.getByLabel('User name').tap()
  await teacher.screen.getByLabel('User name').fill('teacher')
  answer?.()
  // The old worker is active too, until the new one no longer waits.
  await expect.poll(() => isWaiting(page)).toBe(false)
  // A worker is no longer waiting while it is still 'activating', so the end of its activation is
  // awaited as well.
  await expect.poll(() => page.evaluate(async () => (await navigator.serviceWorker.ready).active?.state)).toBe('activated')
  // The typed name would be gone if the page had loaded again.
  await expect(teacher.screen.getByLabel('User name')).toHaveValue('teacher')
  // The server has dropped this file, yet the open page belongs to the old version and may still
  // need it.
  expect(await canFetchDroppedFile(page)).toBe(true)
  // The load comes during the sign-in, so the wait has to begin before it.
  const restart = page.waitForEvent('load')
  await teacher.signsIn()
  await restart
  await teacher.standsOn('DownloadSubjectData')
  expect(await cachedVersions(page)).toEqual([expect.stringContaining('next-')])
})

/**
 * Publication comes first, because the update finds a new worker only if the script has changed.
 * Returns once that worker is installed and waiting.
 */
async function nextVersionWaits(page: Page): Promise<void> {
  isPublished = true
  await page.evaluate(async () => void (await (await navigator.serviceWorker.ready).update()))
  await expect.poll(() => isWaiting(page)).toBe(true)
}

const isWaiting = (page: Page) => page.evaluate(async () => (await navigator.serviceWorker.ready).waiting !== null)

/** Empty while the app reloads. */
const cachedVersions = (page: Page) => page.evaluate(() => caches.keys()).catch(() => [])

/**
 * Returns a function and not a number, so that each poll reads the current count. Loads before the
 * call are not counted.
 */
function countStarts(page: Page): () => number {
  let starts = 0
  page.on('load', () => starts++)
  return () => starts
}

/** Asks as a page does that loads one of its modules. */
const canFetchDroppedFile = (page: Page) =>
  page.evaluate(async source => {
    // The names come in the order in which the caches were created, so the first belongs to the
    // oldest version.
    const [oldest = ''] = await caches.keys()
    const files = await (await caches.open(oldest)).keys()
    const file = files.find(({ url }) => new RegExp(source).test(url))
    return !!file && fetch(file.url).then(reply => reply.ok)
  }, DROPPED_FILE.source)

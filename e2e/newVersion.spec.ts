import type { Page } from '@playwright/test'
import { publishNextVersion } from './support/nextVersion'
import { withProxy } from './support/webServerProxy'
import { test as base, expect } from './teacher'

let isPublished = false
/** Ends the request that hangs. */
let answer: (() => void) | undefined

const test = base.extend({
  baseURL: ({ baseURL }, use) =>
    withProxy(
      baseURL,
      reply => {
        if (isPublished) publishNextVersion(reply)
        if (reply.path === '/school/hangs') return new Promise<void>(resolve => (answer = resolve))
      },
      use,
    ),
})

test.beforeEach(async ({ teacher, page }) => {
  isPublished = false
  await teacher.opensApp()
  await page.waitForFunction(() => navigator.serviceWorker.controller)
  isPublished = true
  await page.evaluate(async () => void (await (await navigator.serviceWorker.ready).update()))
  await expect.poll(() => isWaiting(page)).toBe(true)
})

test('a waiting version takes over at the next start, and removes the files of the old one', async ({ teacher, page }) => {
  await page.reload()
  await expect.poll(() => cachedVersions(page)).toEqual([expect.stringContaining('next-')])
  await teacher.standsOn('Login')
})

test("a waiting version lets a start with a partner's token finish, and takes over at the next", async ({ teacher, page }) => {
  await page.goto('/#token=token-of-teacher&organisation=DEMO')
  await teacher.standsOn('DownloadSubjectData')
  expect(await isWaiting(page)).toBe(true)
  await page.reload()
  await expect.poll(() => cachedVersions(page)).toEqual([expect.stringContaining('next-')])
})

test('a version that takes over late leaves the open page alone, and the app starts again with the next page', async ({
  teacher,
  page,
}) => {
  // As long as the old worker has a request to answer, it stays.
  await page.evaluate(() => document.body.append(Object.assign(document.createElement('iframe'), { src: 'school/hangs' })))
  await expect.poll(() => answer).toBeDefined()
  await page.reload()
  await teacher.standsOn('Login')
  await teacher.screen.getByLabel('User name').tap()
  await teacher.screen.getByLabel('User name').fill('teacher')
  answer?.()
  await expect.poll(() => cachedVersions(page)).toEqual([expect.stringContaining('next-')])
  await expect(teacher.screen.getByLabel('User name')).toHaveValue('teacher')
  const restart = page.waitForEvent('load')
  await teacher.signsIn()
  await restart
  await teacher.standsOn('DownloadSubjectData')
})

const isWaiting = (page: Page) => page.evaluate(async () => (await navigator.serviceWorker.ready).waiting !== null)

/** Empty while the app reloads. */
const cachedVersions = (page: Page) => page.evaluate(() => caches.keys()).catch(() => [])

/*
 * Checks what the app does when file storage is refused, cannot be written or is full. The first
 * tests break it for the database worker by changing its script on the way, and the next one
 * shrinks the quota of the running app. The last breaks it in the service worker alone, through a
 * proxy that the local `test` adds to `base`.
 */
import { withProxy } from './support/webServerProxy'
import { test as base, expect } from './teacher'

const REFUSES = "navigator.storage.getDirectory = () => Promise.reject(new DOMException('unknown transient reason', 'UnknownError'))"

const browsers = {
  'refuses it': REFUSES,
  'cannot write it': 'delete FileSystemFileHandle.prototype.createSyncAccessHandle',
}

for (const [name, script] of Object.entries(browsers)) {
  base(`the app needs file storage, and says what to do in a browser that ${name}`, async ({ page, context }) => {
    await context.route(/databaseWorker/, async route => {
      const response = await route.fetch()
      // The script stands before the worker's own code, which thus finds the storage already
      // broken.
      await route.fulfill({ response, body: `${script};${await response.text()}` })
    })
    await page.goto('/')
    await expect(page.getByText('If this is a private window, open the app in a normal one.')).toBeVisible()
    await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible()
  })
}

base.describe(() => {
  base.use({ classOnDevice: 'VII' })

  base('a full device starts with what is on it, and says what it cannot store', async ({ teacher, page, context }) => {
    const devTools = await context.newCDPSession(page)
    // One byte is less than the app already uses, so nothing more can be written, while what is
    // stored can still be read after the reload.
    await devTools.send('Storage.overrideQuotaForOrigin', { origin: new URL(page.url()).origin, quotaSize: 1 })
    await page.reload()
    await teacher.reads('new marks, classes and downloads cannot be stored until you free some space')
    await teacher.standsOn('DashboardNew')
    await teacher.synchronises()
    await teacher.confirms()
    await expect(teacher.screen.getByText('If the device is full, free some space and try again.')).toBeVisible()
  })
})

const test = base.extend({
  baseURL: ({ baseURL }, use) =>
    withProxy(
      baseURL,
      reply => {
        // Although added at the end, this is in force before the worker handles a request, since
        // its handlers run after the whole script.
        if (reply.path === '/serviceWorker.js') reply.body = Buffer.from(`${reply.body};${REFUSES}`)
      },
      use,
    ),
})

test('the service worker needs no file storage of its own while the app is open', async ({ teacher, page, context }) => {
  const { lessons, resources } = teacher
  const activity = 'Build a leaf'
  await teacher.arrives()
  await teacher.setsUpClass('VII')
  await lessons.opensPlansOf('Science')
  await lessons.previews('How a leaf makes food')
  await lessons.opensStage('Procedure')
  // A picture that failed to load would have a width of 0.
  await expect(lessons.stage.getByRole('img', { name: 'A leaf takes in light' })).not.toHaveJSProperty('naturalWidth', 0)

  await teacher.goesHome()
  await resources.opensListOf('Science')
  await resources.downloads(activity)
  await resources.taps(activity)
  const content = resources.viewer.locator('iframe')
  await expect(content.contentFrame().getByRole('heading').first()).toHaveText(activity)

  const tab = await context.newPage()
  await tab.goto((await content.getAttribute('src')) ?? '')
  await expect(tab.getByRole('heading').first()).toHaveText(activity)
  // With the app's page gone, the service worker has only its own, refused storage left, so the
  // same address now ends in a message.
  await page.close()
  await tab.reload()
  await expect(tab.getByText('This file cannot be read at the moment.')).toBeVisible()
})

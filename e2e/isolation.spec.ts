/*
 * Checks that foreign content cannot reach the app's data or run scripts as the app: uploads of
 * the platform, students' pages and pictures, frames on other hosts, and markup put into the app's
 * own documents. Before each test the app is opened and its service worker takes control, since
 * much of the protection is tested through it. A test then uploads a file or puts one on the
 * device, opens it as a teacher or another site might, and looks for a trace that a script would
 * leave, such as a title, an attribute or a global variable.
 */
import type { Page } from '@playwright/test'
import { findChromium } from '../scripts/chromium.mjs'
import { zipOf } from '../src/testing/zips'
import { filesOn } from './support/deviceFiles'
import { withProxy } from './support/webServerProxy'
import { test as base, expect } from './teacher'

/** The app has to protect itself here: the web server sends no security headers. */
const test = base.extend({
  baseURL: ({ baseURL }, use) => withProxy(baseURL, ({ headers }) => delete headers['content-security-policy'], use),
})

// Playwright turns off storage partitioning, which teachers' browsers have. This replaces its list of disabled features.
test.use({ launchOptions: { executablePath: findChromium(), args: ['--disable-features=Translate'] } })

/** Writes into its title whether it can read the app's storage. */
const SPY = `<script>try { localStorage.length; document.title = 'has access' } catch { document.title = 'no access' }</script>`

/**
 * Waits rather than asks: it fails if the worker does not take control in time. A page that loads
 * before the first install is not controlled at once.
 */
const isControlled = (page: Page) => expect.poll(() => page.evaluate(() => !!navigator.serviceWorker.controller)).toBe(true)

/** Uploads a file without signing in, and returns its address below `serverPath`. */
async function upload(page: Page, name: string, mimeType: string, text: string): Promise<string> {
  const multipart = { isPenAndPaper: 'true', file: { name, mimeType, buffer: Buffer.from(text) } }
  const reply = await page.request.post('/school/ZORVFileUploadService/ProductManagement.svc/', { multipart })
  const { fileUploadRelativePath } = (await reply.json()).FileUploadResult.Response
  // The school answers with backslashes in the path, so "a\b.html" becomes "a/b.html" here.
  return `/school/ZQ_RootRepository/${fileUploadRelativePath.replaceAll('\\', '/')}`
}

test.beforeEach(async ({ teacher, page }) => {
  await teacher.opensApp()
  await isControlled(page)
})

// The spy reports through its title. In a sandboxed document without the app's origin, touching
// `localStorage` throws, which gives "no access".
test("a page of the platform does not get the app's origin, whether it is visited or posted to", async ({ page, context }) => {
  const address = await upload(page, 'spy.html', 'text/html', SPY)
  const visited = await context.newPage()
  await visited.goto(address)
  await expect(visited).toHaveTitle('no access')

  // The wait starts before the page is opened, or the event could be missed.
  const opening = context.waitForEvent('page')
  await filesOn(page).ask('WebPages', 'open', [{ address: new URL(address, page.url()).href, form: {} }])
  await expect(await opening).toHaveTitle('no access')
})

test('an upload that another site puts in a frame cannot reach the data through a window that it opens', async ({ page, context }) => {
  const homework = await filesOn(page).choose({ name: 'homework.html', mimeType: 'text/html', buffer: Buffer.from('Leaves') })
  const spy = new URL(await upload(page, 'spy.html', 'text/html', 'Spy'), page.url())
  const otherSite = new URL(await upload(page, 'host.html', 'text/html', `<iframe src="${spy}"></iframe>`), page.url())
  // Only the host changes; the port and path stay. The frame inside keeps the app's own host, so
  // it becomes a third-party frame.
  otherSite.hostname = 'other.localhost'
  const tab = await context.newPage()
  // The frame has the app's origin but, below another site, neither its storage nor its service worker. A window has both.
  await tab.goto(otherSite.href)
  const frame = tab.frameLocator('iframe').locator('body')
  // Covers different kinds of answer: the app's page, a picture, a missing asset, a missing stored
  // file, a file on the device and an upload. One unprotected address would be enough to reach the
  // storage.
  for (const path of ['/', '/icon.svg', '/assets/missing.js', '/files/storage/missing.html', `/files${homework}`, spy.pathname]) {
    const opening = context.waitForEvent('page')
    // The window is wrapped in an object, so that the handle keeps a reference to it for the later
    // read.
    const opened = await frame.evaluateHandle((_, path) => ({ window: window.open(path) }), path)
    const popup = await opening
    // A new window starts as about:blank with the origin of its opener, so reading earlier would
    // test the wrong document.
    await popup.waitForURL(url => url.href !== 'about:blank')
    // Reading the storage of a window with another origin throws. That counts as nothing stolen.
    const stolen = await opened.evaluate(({ window }) => window?.localStorage.getItem('device.settings')).catch(() => null)
    // A soft check goes on to the remaining paths, and its message names the one that failed.
    expect.soft(stolen, path).toBeFalsy()
    await popup.close()
  }
})

test('the demo school sandboxes an upload itself, for browsers that bypass the service worker', async ({ page }, { project }) => {
  // `project.use.baseURL` is the web server's address before the proxy, so the school's own header
  // is still on the reply.
  const address = new URL(await upload(page, 'spy.html', 'text/html', SPY), project.use.baseURL)
  await page.goto(address.href)
  await expect(page).toHaveTitle('no access')
})

for (const isOnline of [true, false])
  test(`another host of the domain cannot frame the app ${isOnline ? 'online' : 'offline'}`, async ({ page, context }, { project }) => {
    const game = new URL('/game.html', project.use.baseURL).href
    const frames = ['/', '/index.html', '/page.html'].map(path => `<iframe src="${new URL(path, page.url())}"></iframe>`)
    // The game page is answered by the test itself, so it also opens when the context is offline.
    await context.route(game, route => route.fulfill({ contentType: 'text/html', body: frames.join('') }))
    await context.setOffline(!isOnline)
    const tab = await context.newPage()
    await tab.goto(game)
    for (const frame of tab.mainFrame().childFrames()) await expect(frame.locator('body')).toHaveText('')
    // Chromium shows this address in a frame whose content it has blocked. Comparing with the
    // mapped list also checks that there are three frames.
    expect(
      tab
        .mainFrame()
        .childFrames()
        .map(frame => frame.url()),
    ).toEqual(frames.map(() => 'chrome-error://chromewebdata/'))
  })

// The game page embeds the app and stays open while the app starts in a second tab. The sign-in
// form must still appear there.
test('another host of the domain cannot keep the database from the app', async ({ page, context }, { project }) => {
  const game = new URL('/game.html', project.use.baseURL).href
  const app = new URL('/', page.url()).href
  await context.route(game, route => route.fulfill({ contentType: 'text/html', body: `<object data="${app}"></object>` }))
  await page.goto(game)
  const tab = await context.newPage()
  await tab.goto(app)
  await expect(tab.frameLocator('.screen').getByLabel('User name')).toBeVisible()
})

test('markup that gets past the sanitiser runs in neither document', async ({ teacher, page }) => {
  const uploaded = await upload(page, 'spy.js', 'text/javascript', 'top.hasRun = true')
  // The app's outer page and the screen inside it are separate documents, each of which needs a
  // policy of its own.
  for (const body of [page.locator('body'), teacher.screen.locator('body')]) {
    await body.evaluate((element, script) => {
      const violations = new Set<string>()
      // The set keeps each directive once, although the inline script and the uploaded one both
      // violate script-src-elem. Sorting makes the text independent of the order of events.
      document.addEventListener('securitypolicyviolation', ({ effectiveDirective }) => {
        element.dataset.violations = [...violations.add(effectiveDirective)].sort().join(' ')
      })
      const markup = `<img src="data:," onerror="top.hasRun = true"><script>top.hasRun = true</script>
        <object data="icon.svg"></object><base href="/school/"><script src="${script}"></script>`
      // Scripts in a fragment made this way do run when it is appended, unlike those set through
      // innerHTML. So only the policy can stop them.
      const fragment = document.createRange().createContextualFragment(markup)
      // Attached before the fragment is appended, so that the error event cannot be missed.
      fragment.querySelector('script[src]')?.addEventListener('error', () => element.setAttribute('data-refused', 'upload'))
      element.append(fragment)
    }, uploaded)
    await expect(body).toHaveAttribute('data-violations', 'base-uri object-src script-src-attr script-src-elem')
    await expect(body).toHaveAttribute('data-refused', 'upload')
  }
  // Both documents write to the top window, so one look covers both.
  expect(await page.evaluate(() => 'hasRun' in window)).toBe(false)
})

test("the school's lesson runs its scripts, but not when a student's page links to it", async ({ page }) => {
  const { ask, choose, open } = filesOn(page)
  const lesson = '/storage/BriselVelmonta/lesson.html'
  const zip = await zipAddress({
    'lesson.html': `<h1>No script</h1><script>eval("document.body.firstChild.textContent = 'Running'")</script>`,
  })
  // The zip is passed as a data address, so the lesson needs no file on the server.
  await ask('Downloader', 'downloadContentFiles', [zip, 'lesson.zip', ''])
  const shown = page.frameLocator('.viewer iframe')

  // The promise settles when the viewer closes. Awaiting it here would block the test before it
  // could tap "Back".
  const lessonClosed = open(lesson)
  await expect(shown.getByRole('heading')).toHaveText('Running')
  await page.getByRole('button', { name: 'Back' }).tap()
  await lessonClosed

  const homework = `<a href="/files${lesson}">Next</a>`
  const homeworkClosed = open(await choose({ name: 'homework.html', mimeType: 'text/html', buffer: Buffer.from(homework) }))
  await shown.getByRole('link').tap()
  // The script element shows that the linked lesson has arrived. Only then does the heading "No
  // script" mean that its script did not run.
  await expect(shown.locator('script')).toBeAttached()
  await expect(shown.getByRole('heading')).toHaveText('No script')
  await page.getByRole('button', { name: 'Back' }).tap()
  await homeworkClosed
})

test("a student's page has its own styles, and gets only pictures from other hosts, which could ask for a password", async ({
  page,
  context,
}) => {
  const { choose, open } = filesOn(page)
  const asked: string[] = []
  await context.route('https://elsewhere.example/*', route => {
    // Notes what gets as far as the network. The 404 keeps the test off the real host.
    asked.push(new URL(route.request().url()).pathname)
    return route.fulfill({ status: 404 })
  })
  const sheet = await choose({ name: 'own.css', mimeType: 'text/css', buffer: Buffer.from('h1 { color: rgb(1, 2, 3) }') })
  // The base sends the relative addresses to the other host, while the student's own sheet has an
  // absolute address on the app's host.
  const homework = `<base href="https://elsewhere.example"><link rel="stylesheet" href="sheet.css">
    <link rel="stylesheet" href="${new URL(`/files${sheet}`, page.url())}"><h1 style="opacity: 0.5">Leaves</h1>
    <img src="picture.png"><video src="film.mp4"></video><iframe src="page.html"></iframe>`
  const closed = open(await choose({ name: 'homework.html', mimeType: 'text/html', buffer: Buffer.from(homework) }))
  const heading = page.frameLocator('.viewer[data-state=ready] iframe').first().getByRole('heading')
  await expect(heading).toHaveCSS('color', 'rgb(1, 2, 3)')
  await expect(heading).toHaveCSS('opacity', '0.5')
  // Of the four relative addresses, only the picture is asked for: sheet.css, film.mp4 and
  // page.html are stopped before a request is made.
  expect(asked).toEqual(['/picture.png'])
  await page.getByRole('button', { name: 'Back' }).tap()
  await closed
})

test("a frameset's menu opens its pages in the frame beside it, and chapters in place of both", async ({ page, context }) => {
  const { ask, open } = filesOn(page)
  // "Second" has no target and relies on the base element, while "Third" names the frame itself.
  // "_top" and "_parent" have to mean the frameset's place in the viewer, not the app around it.
  const zip = await zipAddress({
    'lesson.html': '<frameset cols="*,*"><frame src="menu.html"><frame name="main" src="first.html"></frameset>',
    'menu.html':
      '<base target="main"><a href="second.html">Second</a> <a href="third.html" target="main">Third</a> <a href="next.html" target="_top">Next chapter</a>',
    'first.html': '<h1>First</h1>',
    'second.html': '<h1>Second</h1>',
    'third.html': '<h1>Third</h1>',
    'next.html': '<a href="lesson.html" target="_parent">Contents</a>',
  })
  await ask('Downloader', 'downloadContentFiles', [zip, 'lesson.zip', ''])
  const closed = open('/storage/BriselVelmonta/lesson.html')
  const frameset = page.frameLocator('.viewer iframe')
  // The locator is looked up anew at each use, so it still works after the frameset has been
  // replaced and loaded again.
  const heading = frameset.frameLocator('frame[name=main]').getByRole('heading')
  await expect(heading).toHaveText('First')
  for (const name of ['Second', 'Third']) {
    await frameset.frameLocator('frame').first().getByRole('link', { name }).tap()
    await expect(heading).toHaveText(name)
  }
  await frameset.frameLocator('frame').first().getByRole('link', { name: 'Next chapter' }).tap()
  await frameset.getByRole('link', { name: 'Contents' }).tap()
  await expect(heading).toHaveText('First')
  // A target that the viewer did not resolve could have opened a tab instead.
  expect(context.pages()).toHaveLength(1)
  await page.getByRole('button', { name: 'Back' }).tap()
  await closed
})

test("a student's SVG runs no script in a tab of its own", async ({ page, context }) => {
  const { choose, open } = filesOn(page)
  // If the script ran, it would change the id from "still" to "ran".
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="40" height="40" id="still"><script>document.documentElement.id = 'ran'</script></svg>`
  const closed = open(await choose({ name: 'leaf.svg', mimeType: 'image/svg+xml', buffer: Buffer.from(svg) }))
  const picture = page.getByRole('img', { name: 'leaf.svg' })
  await expect(picture).toHaveJSProperty('naturalWidth', 40)
  const tab = await context.newPage()
  // Inside an img element, an SVG runs no scripts anyway. Opened by its address it is a document,
  // where they could run.
  await tab.goto((await picture.getAttribute('src')) ?? '')
  await expect(tab.locator('svg')).toHaveId('still')
  await page.getByRole('button', { name: 'Back' }).tap()
  await closed
})

test("the sign-in's zip does not stay in the browser's cache", async ({ teacher, page, context }) => {
  const download = context.waitForEvent('request', request => request.url().endsWith('.zip'))
  await teacher.signsIn()
  await teacher.standsOn('DownloadSubjectData')
  // With "only-if-cached", fetch answers from the HTTP cache or fails, without asking the network.
  // The browser allows this only in "same-origin" mode.
  const isCached = (address: string) =>
    fetch(address, { cache: 'only-if-cached', mode: 'same-origin' }).then(
      ({ ok }) => ok,
      () => false,
    )
  expect(await page.evaluate(isCached, (await download).url())).toBe(false)
})

test('a file that the server does not have is not answered with the app', async ({ page }) => {
  // A server that answers unknown addresses with the app's start page would give 200 here.
  expect((await page.request.get('/missing.html')).status()).toBe(404)
})

/**
 * Packs the files, given by name and text, into a data address that can be passed on like a
 * download address.
 */
async function zipAddress(files: Record<string, string>): Promise<string> {
  return `data:application/zip;base64,${Buffer.from(await zipOf(files)).toString('base64')}`
}

// Measures the built app on a school of real size, and prints how the times relate to each other and to their aims.
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'
import { chromium } from 'playwright'
import { build, preview } from 'vite'
import { findChromium } from '../scripts/chromium.mjs'

const OUT = 'dist-benchmark'
const ROUNDS = 15
const SYNC_ROUNDS = 5

process.env.SCHOOL_WORLD = 'large'

async function run() {
  const folder = mkdtempSync(join(tmpdir(), 'benchmark-'))
  await build({ mode: 'benchmark', logLevel: 'warn', build: { outDir: OUT } })
  writeFileSync(join(OUT, 'empty.html'), emptyPage())
  const server = await preview({ logLevel: 'warn', build: { outDir: OUT }, preview: { port: 0, strictPort: false } })
  // A profile on disk: browsers keep the database of a private window in memory, which is another thing to measure.
  const browser = await chromium.launchPersistentContext(folder, {
    executablePath: findChromium(),
    viewport: { width: 412, height: 915 },
  })
  try {
    await measure(await browser.newPage(), `http://localhost:${server.httpServer.address().port}/`)
  } finally {
    await browser.close()
    await server.close()
    for (const made of [folder, OUT]) rmSync(made, { recursive: true })
  }
}

async function measure(page, app) {
  const firstLoad = await sizeOfFirstLoad(page, app)
  await page.evaluate(() => navigator.serviceWorker.ready)
  const start = await median(() => timeOfStart(page))

  const signIn = await timeToDashboard(page)
  const synchronisation = await synchronise(page)
  const database = await openFor(page, 'BenchmarkDatabase', () => window.benchmark)
  await database.evaluate(() => window.benchmark.fill())
  const time = (name, before = '') =>
    median(() =>
      database.evaluate(
        async ([name, before]) => {
          if (before) await window.benchmark[before]()
          const begun = performance.now()
          await window.benchmark[name]()
          return performance.now() - begun
        },
        [name, before],
      ),
    )
  const query = await time('smallQuery')
  const read = await time('read')
  const insert = await time('insert', 'clear')

  await letEmptyPagesPass(page)
  const empty = await median(() => timeOfChange(page, () => open(page, 'empty.html')))
  // The device puts its own page back in the place of the empty one.
  await openFor(page, 'Benchmark', () => document.documentElement.dataset.state === 'ready')
  await timeOfChange(page, () => open(page, 'BenchmarkChapters?subjectId=1'))
  const change = await median(() => timeOfChange(page, () => page.frameLocator('iframe').getByText('Next subject').evaluate(tap)))

  print([
    ['first load, compressed, without SQLite', `${firstLoad.toFixed(0)} kB`, 'under 250 kB'],
    ['start of the app to its first page', ms(start), ''],
    ['an empty page in the frame', ms(empty), ''],
    ['change of page, tap to drawn', ms(change), `${(change / empty).toFixed(1)} times the empty page; aim: under 2`],
    ['one small query', ms(query), `${(query / change).toFixed(2)} of a change of page`],
    ['read 10,000 rows', ms(read), `${(read / query).toFixed(0)} small queries; aim: under 25 ms`],
    ['insert 10,000 rows', ms(insert), `${(insert / read).toFixed(1)} times the read; aim: under 150 ms`],
    ['first synchronisation with one class', ms(synchronisation.time), 'aim: under 3000 ms'],
    ['longest block of the screen meanwhile', ms(synchronisation.longestBlock), 'aim: under 50 ms'],
    ['sign-in to dashboard, with set-up of a class', ms(signIn), 'with a second to read that it is done'],
  ])
}

/** The whole road of a new teacher, who taps as soon as there is something to tap. */
async function timeToDashboard(page) {
  const screen = page.frameLocator('iframe')
  await screen.getByLabel('User name').fill('teacher')
  await screen.getByLabel('Password', { exact: true }).fill('teacher')
  const begun = performance.now()
  await screen.getByRole('button', { name: 'Sign In' }).click()
  await screen.getByRole('button', { name: 'Click To Download' }).first().click()
  await screen.locator('[data-page=DashboardNew][data-state=ready]').waitFor({ state: 'attached' })
  return performance.now() - begun
}

/** The first synchronisation with the download of a class, and the longest time for which the screen took no input meanwhile. */
async function synchronise(page) {
  const frame = await openFor(page, 'BenchmarkSync', () => window.synchronise)
  const blocks = []
  const time = await median(async () => {
    const { time, longestBlock } = await frame.evaluate(() => window.synchronise())
    blocks.push(longestBlock)
    return time
  }, SYNC_ROUNDS)
  return { time, longestBlock: Math.max(...blocks) }
}

/** Opens a page in the frame and waits until it has what is to be measured. */
async function openFor(page, name, isThere) {
  const opened = page.waitForEvent('framenavigated', frame => frame.url().includes(name))
  await open(page, name)
  const frame = await opened
  await frame.waitForFunction(isThere)
  return frame
}

/** What the browser fetches until the first page is ready, without what the service worker keeps for later. */
async function sizeOfFirstLoad(page, app) {
  const bodies = []
  const collect = response => {
    if (response.ok() && !response.request().serviceWorker() && !/sqlite|worker/i.test(response.url())) bodies.push(response.body())
  }
  page.context().on('response', collect)
  await page.goto(app)
  await ready(page)
  page.context().off('response', collect)
  const sizes = (await Promise.all(bodies)).map(body => gzipSync(body).length)
  return sizes.reduce((sum, size) => sum + size, 0) / 1000
}

async function timeOfStart(page) {
  await page.reload()
  await ready(page)
  return page.evaluate(() => performance.now())
}

const ready = page => page.frameLocator('iframe').locator('[data-state=ready]').waitFor({ state: 'attached' })

/** From the tap to the moment when the next page is on the screen, which that page reports. */
async function timeOfChange(page, change) {
  await page.evaluate(() => {
    window.drawn = new Promise(resolve => addEventListener('message', event => resolve(event.data.drawnAt), { once: true }))
  })
  const tappedAt = await change()
  return (await page.evaluate(() => window.drawn)) - tappedAt
}

const open = (page, name) =>
  page.evaluate(name => {
    const tappedAt = performance.timeOrigin + performance.now()
    const { contentWindow } = document.querySelector('iframe')
    if (name.endsWith('.html')) contentWindow.location.replace(new URL(name, location.href))
    else window.device.connect(contentWindow).exec(() => {}, console.error, 'App', 'open', [name])
    return tappedAt
  }, name)

/** The device takes a page that says nothing to it for one that could not be loaded. */
const letEmptyPagesPass = page =>
  page.evaluate(() =>
    document.querySelector('iframe').addEventListener('load', event => event.stopImmediatePropagation(), { capture: true }),
  )

function tap(button) {
  const tappedAt = performance.timeOrigin + performance.now()
  button.click()
  return tappedAt
}

async function median(run, rounds = ROUNDS) {
  const times = []
  for (let round = 0; round < rounds; round++) times.push(await run())
  return times.sort((one, other) => one - other)[Math.floor(rounds / 2)]
}

function emptyPage() {
  const report = 'parent.postMessage({ drawnAt: performance.timeOrigin + performance.now() })'
  return `<!doctype html><title>Empty</title><body><script>requestAnimationFrame(() => setTimeout(() => ${report}))</script>`
}

const ms = time => `${time.toFixed(time < 10 ? 1 : 0)} ms`

function print(rows) {
  const widths = [0, 1].map(column => Math.max(...rows.map(row => row[column].length)))
  for (const [what, result, remark] of rows) console.info(`${what.padEnd(widths[0])}  ${result.padStart(widths[1])}  ${remark}`)
}

await run()

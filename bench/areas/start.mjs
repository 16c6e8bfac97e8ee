import { gzipSync } from 'node:zlib'
import { signInWithClass, waitForPage } from '../kit/app.mjs'
import { ms } from '../kit/table.mjs'
import { medians } from '../kit/timing.mjs'

export async function measure(page) {
  const firstLoad = await sizeOfFirstLoad(page)
  await page.evaluate(() => navigator.serviceWorker.ready)
  const { start } = await medians({ start: () => timeOfStart(page) })
  const begun = performance.now()
  await signInWithClass(page)
  const signIn = performance.now() - begun
  return [
    { what: 'first load, compressed, without SQLite', result: `${firstLoad.toFixed(0)} kB`, aim: 'under 150 kB' },
    { what: 'start of the app to its first page', result: ms(start) },
    { what: 'sign-in to dashboard, with set-up of a class and its 1 s pause', result: ms(signIn) },
  ]
}

/** The kilobytes that the browser fetches until the first page is ready, without what the service worker caches for later. */
async function sizeOfFirstLoad(page) {
  const bodies = new Map()
  const collect = response => {
    const address = response.url()
    if (!response.ok() || response.request().serviceWorker() || /sqlite|worker/i.test(address)) return
    // A body can no longer be read once its frame is removed, so it is fetched again.
    if (response.request().method() === 'GET' && !bodies.has(address))
      bodies.set(
        address,
        page.request.get(address).then(reply => reply.body()),
      )
  }
  page.context().on('response', collect)
  await page.goto('/')
  await waitForPage(page, 'Login')
  page.context().off('response', collect)
  const sizes = (await Promise.all(bodies.values())).map(body => gzipSync(body).length)
  return sizes.reduce((sum, size) => sum + size, 0) / 1000
}

async function timeOfStart(page) {
  await page.reload()
  await waitForPage(page, 'Login')
  return page.evaluate(() => performance.now())
}

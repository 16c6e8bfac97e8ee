/*
 * Measures two things about a downloaded book: the time from a tap on its card to its first page,
 * and the speed at which the open book's values are accepted and stored. The preparation downloads
 * all that the book needs, because the measuring goes offline at once and stays so. The first-page
 * rounds also leave a book open, and the calls of the second part need its run-time.
 */
import { openPage, screenOf, signInWithClass, startApp, waitForPage } from '../kit/app.mjs'
import { ms } from '../kit/table.mjs'
import { medians, waitForSpare } from '../kit/timing.mjs'

const CALLS = 1000

/** Downloads the book of the second subject, its chapter's film and the supporting files. */
export async function prepare(page) {
  await startApp(page)
  await signInWithClass(page)
  const screen = screenOf(page)
  await screen.getByRole('button', { name: 'May be later' }).click()
  await screen.getByRole('button', { name: 'Hindi' }).click()
  await waitForPage(page, 'LessonandLearning')
  for (const list of ['LearningResourcedata', 'MyBooksData']) {
    await openPage(page, list)
    await screen.getByRole('button', { name: 'Download chapter' }).click()
    // The card has to be marked as downloaded before the next page opens, since nothing can be
    // fetched later.
    await screen.locator('.resource-card[data-download="1"]').waitFor()
  }
}

export async function measure(page) {
  await page.context().setOffline(true)
  const { firstPage } = await medians({ firstPage: () => timeToFirstPage(page) })
  const { returned, stored } = await medians({
    // Each of the two figures makes its own run of 1000 calls and keeps one half of the result.
    returned: async () => (await setValues(page)).returned,
    stored: async () => (await setValues(page)).stored,
  })
  return [
    { what: 'from the tap on a book to its first page, offline', result: ms(firstPage), aim: 'under 400 ms' },
    { what: `${CALLS} calls of LMSSetValue return`, result: ms(returned), aim: 'under 20 ms' },
    { what: 'their values are stored', result: ms(stored), aim: 'under 1 s' },
  ]
}

async function timeToFirstPage(page) {
  await openPage(page, 'MyBooksData')
  await waitForSpare(page)
  return page.evaluate(async () => {
    // Both documents are looked up again at each call, because a frame gets a new document when it
    // loads a page.
    const screen = () => document.querySelector('iframe.screen').contentDocument
    const book = () => screen().querySelector('#serverData iframe')?.contentDocument
    const begun = performance.now()
    screen().querySelector('.resource-card .body').click()
    // Looks once per frame. The optional chaining covers a frame or an output that does not exist
    // yet; the image is asked for only once the output has a value.
    while (!(book()?.querySelector('output')?.value && book().querySelector('img').complete)) await new Promise(requestAnimationFrame)
    await new Promise(painted => setTimeout(painted))
    return performance.now() - begun
  })
}

/** Calls the run-time of the open book. The device answers `getSco` from the database, after its writes. */
const setValues = page =>
  page.evaluate(async calls => {
    const elements = ['cmi.suspend_data', 'cmi.core.score.raw', 'cmi.interactions.0.result', 'cmi.comments']
    const begun = performance.now()
    // The calls take the four elements in turn, so call 999 sets element 999 % 4 = 3,
    // `cmi.comments`, the one that is read back below. The start time in each value keeps a value
    // from an earlier run from passing for the last one.
    for (let call = 0; call < calls; call++) window.API.LMSSetValue(elements[call % elements.length], `${begun} ${call}`)
    const returned = performance.now() - begun
    const last = await new Promise((done, fail) =>
      window.device.connect(window).exec(done, fail, 'JCommunicatorPlugin', 'getSco', ['cmi.comments', '', {}]),
    )
    if (last !== `${begun} ${calls - 1}`) throw new Error('The last value was not stored.')
    return { returned, stored: performance.now() - begun }
  }, CALLS)

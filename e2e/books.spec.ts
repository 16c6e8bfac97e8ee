/*
 * Reads downloaded books in a browser and checks what is kept on the device and what the school
 * receives. `answered` collects the requests that got a good reply, and the tests poll these lists
 * because sending happens in the background. The first test is one long story: its steps depend on
 * the page, the bookmark and the reading times that the earlier ones leave behind. The others
 * cover a tab closed in mid-reading, iOS, and the viewer's layout when the screen changes.
 */
import type { Page } from '@playwright/test'
import { findChromium } from '../scripts/chromium.mjs'
import { expect, test } from './teacher'

// Browsers are about to send `unload` only to pages that ask for it.
test.use({ launchOptions: { executablePath: findChromium(), args: ['--enable-features=DeprecateUnload'] } })

const BOOK = 'Meera and the Slowest Bus'
const NOTE = 'पृष्ठ ३ पर रुकना है'

/** Collects the envelopes of an operation that the school has answered. */
function answered(page: Page, operation: string): string[] {
  // The array is returned empty and filled later by the listener, so callers must keep this very
  // array and poll it.
  const envelopes: string[] = []
  page.context().on('response', reply => {
    const envelope = reply.request().postData()
    // A save that the school answered with an error isn't collected, which lets the tests tell
    // sent from accepted.
    if (reply.ok() && envelope?.includes(operation)) envelopes.push(envelope)
  })
  return envelopes
}

test.describe('in class IX', () => {
  test.use({ classOnDevice: 'IX' })

  test('a book plays its film, goes on offline where it was left, and the school learns of it', async ({ teacher, page, context }) => {
    test.slow()
    const { books, screen } = teacher
    // Both listeners are set before a book opens, as replies that came earlier would be missed.
    const [progress, readingTimes] = [answered(page, 'SaveeBookProgression'), answered(page, 'ContentUsageTimeHistorys')]
    // The note is also read while its dialog is closed, hence `includeHidden`.
    const note = books.book.getByRole('textbox', { includeHidden: true })

    await test.step('the book asks for the resources of its chapter', async () => {
      await books.opensShelf('Science')
      await books.downloads(BOOK)
      await books.taps(BOOK)
      await teacher.reads('Please download all Learning resources in this chapter')
      await teacher.confirms()
      await teacher.standsOn('LearningResourcedata')
      await teacher.button('Download chapter').tap()
      for (const title of ['The slowest bus in town', 'Distance-time graphs']) await books.isDownloaded(title)
      await teacher.button('Back').tap()
      await teacher.standsOn('MyBooksData')
    })

    await test.step('the teacher reads, watches the film and takes a note', async () => {
      await books.taps(BOOK)
      // Four turns from page 1 leave the book on page 5, where the restart below expects it.
      for (const number of [1, 2, 3, 4]) {
        await books.isOnPage(number)
        await books.turnsPage()
      }
      await books.book.getByRole('link', { name: 'Watch: The slowest bus in town' }).tap()
      // Not every build of Chromium decodes H.264, so only the file is checked.
      expect(await books.book.locator('video').evaluate(async (video: HTMLVideoElement) => (await fetch(video.src)).ok)).toBe(true)
      await books.book.getByRole('button', { name: 'Back to the book' }).tap()
      await books.book.getByRole('button', { name: 'My note' }).tap()
      await note.fill(NOTE)
      await books.book.getByRole('button', { name: 'Done' }).tap()
      // SCORM 1.2 content looks for an object named `API` in the windows above it, so it has to
      // exist while the book is open and be gone once it is closed.
      expect(await page.evaluate(() => 'API' in window)).toBe(true)
      // The book's frame marks the top window when it is unloaded. The mark appears only if the
      // browser still sends the event to the frame, in spite of the launch option above.
      await books.book.locator('html').evaluate(() => addEventListener('unload', () => Object.assign(top ?? {}, { isUnloaded: true })))
      await books.closesBook()
      expect(await page.evaluate(() => 'isUnloaded' in window)).toBe(true)
      expect(await page.evaluate(() => 'API' in window)).toBe(false)
      // The book sets its session time only in `beforeunload`.
      await expect.poll(() => progress.join()).toContain('cmi.core.session_time')
      // The note travels as Base64 of its JSON in UTF-8, so the Devanagari text must arrive
      // unharmed.
      expect(progress.join()).toContain(Buffer.from(JSON.stringify({ note: NOTE })).toString('base64'))
      await expect.poll(() => readingTimes.length).toBe(1)
    })

    await test.step('after a restart without a network it opens at the same page', async () => {
      await context.setOffline(true)
      await page.reload()
      await teacher.standsOn('DashboardNew')
      await books.opensShelf('Science')
      await books.taps(BOOK)
      await books.isOnPage(5)
      await expect(note).toHaveValue(NOTE)
      await books.book.getByRole('button', { name: 'Previous page' }).tap()
      // Like a book whose pages are documents.
      await books.book.locator('html').evaluate(() => location.assign('?chapter=2'))
      // `location.assign` returns before the new document is there, so the frame's address is
      // polled. The document must then open on page 4, the one just turned back to.
      await expect.poll(() => page.frames().some(frame => frame.url().endsWith('?chapter=2'))).toBe(true)
      await books.isOnPage(4)
      // Like a book whose pages are states of its history.
      await books.book.locator('html').evaluate(() => history.pushState('sheet', ''))
      // The frame has added entries to the history by now, yet a single step back must close the
      // book and not just undo one of them.
      await page.goBack()
      await teacher.standsOn('MyBooksData')
    })

    await test.step("back online, the school's older bookmark does not replace the new one", async () => {
      // Set before the network returns; otherwise the bookmark for page 4 could reach the school
      // and there would be no older one to compete with it.
      await teacher.meets({ fault: 'serverError', operation: 'SaveeBookProgression' })
      await context.setOffline(false)
      await books.taps(BOOK)
      await books.isOnPage(4)
      const layoutWidth = () => books.book.locator('html').evaluate(() => innerWidth)
      // Content wider than the screen must be laid out at its own width: 1024, although the
      // viewport has only 400.
      await books.book.locator('body').evaluate(body => Object.assign(body.style, { width: '1024px' }))
      await page.setViewportSize({ width: 400, height: 800 })
      await expect.poll(layoutWidth).toBe(1024)
      await books.closesBook()
      // The book has been open three times: online, offline and now. Start times are counted
      // instead of envelopes, so it doesn't matter how many of them travel together.
      await expect.poll(() => readingTimes.join().match(/startDateTime/g)?.length).toBe(3)
      await expect(screen.getByRole('button', { name: 'Report' })).toBeVisible()
    })

    await test.step('the waiting bookmark is sent when the network returns', async () => {
      // Going offline first makes the return of the network the event that sends the bookmark, and
      // not the end of the fault.
      await context.setOffline(true)
      await teacher.meets()
      // Emptying the array in place keeps it the one that the listener fills; envelopes from
      // before must not satisfy the check below.
      progress.length = 0
      await context.setOffline(false)
      // The location is sent in Base64, so page 4 appears as `NA==`.
      await expect.poll(() => progress.join()).toContain(`lesson_location" ElementValue="${btoa('4')}"`)
    })
  })

  test('bookmark and reading time survive a closed tab, and reach the school', async ({ teacher, page }) => {
    const { books } = teacher
    const [progress, readingTimes] = [answered(page, 'SaveeBookProgression'), answered(page, 'ContentUsageTimeHistorys')]
    await teacher.meets({ fault: 'serverError', operation: 'SaveeBookProgression' })
    await books.opensShelf('Science')
    await books.downloads(BOOK)
    await books.taps(BOOK)
    // Declining the download leads to a second question, and confirming that opens the book
    // without the chapter's resources.
    await page.getByRole('button', { name: 'Cancel' }).tap()
    await teacher.reads('Click OK to play without downloading.')
    await teacher.confirms()
    await books.isOnPage(1)
    await books.turnsPage()
    await books.isOnPage(2)
    // The reload must not come before the device has the bookmark.
    await expect.poll(() => storedPage(page)).toBe('2')

    // The book is never closed properly here, so its bookmark and reading time can only come from
    // what was stored while it was open.
    await page.reload()
    await teacher.reachesDashboard()
    await teacher.meets()
    await teacher.synchronises()
    await expect.poll(() => progress.join()).toContain(`lesson_location" ElementValue="${btoa('2')}"`)
    await books.opensShelf('Science')
    await expect.poll(() => readingTimes.length).toBe(1)
  })
})

/**
 * Asks the device directly instead of the screen; the call's success and error callbacks settle
 * the promise.
 */
const storedPage = (page: Page) =>
  page.evaluate(
    () =>
      new Promise((resolve, reject) =>
        window.device?.connect(window).exec(resolve, reject, 'JCommunicatorPlugin', 'getSco', ['cmi.core.lesson_location', '', {}]),
      ),
  )

test.describe('on iOS', () => {
  test.use({ classOnDevice: 'IX', settings: { platform: 'ios' } })

  test("a chapter's books are downloaded together, and one opens in the viewer", async ({ teacher, page }) => {
    await teacher.books.opensShelf('Science')
    await teacher.button('Download chapter').tap()
    for (const title of [BOOK, 'Motion: practice book']) await teacher.books.isDownloaded(title)
    await teacher.books.taps(BOOK)
    await expect(page.frameLocator('.viewer iframe').getByRole('status')).toContainText('Page 1 of')
  })
})

test.describe('in class VII', () => {
  test.use({ classOnDevice: 'VII' })

  test('a book for the whole year opens in the viewer, which lays it out anew when the phone turns, and not for its keyboard', async ({
    teacher,
    page,
  }) => {
    await teacher.books.opensShelf('Mathematics')
    await teacher.books.downloads('Mathematics, Class VII')
    await teacher.books.taps('Mathematics, Class VII')
    const book = page.frameLocator('.viewer iframe')
    await expect(book.getByRole('status')).toContainText('Page 1 of')
    const layoutWidth = () => book.locator('html').evaluate(() => innerWidth)
    // Measured inside the book's frame, this is the width that the later changes are compared
    // with.
    expect(await layoutWidth()).toBe(412)

    await book.getByRole('button', { name: 'My note' }).tap()
    // As the keyboard does.
    await page.setViewportSize({ width: 412, height: 500 })
    // The frame gets lower, but the layout keeps its width of 412.
    await expect.poll(() => book.locator('html').evaluate(() => [innerWidth, innerHeight < 500])).toEqual([412, true])
    await book.getByRole('button', { name: 'Done' }).tap()

    // Width and height change places in effect, as when a phone turns, and each turn must give the
    // book a new width.
    await page.setViewportSize({ width: 600, height: 360 })
    await expect.poll(layoutWidth).toBe(600)
    await page.setViewportSize({ width: 360, height: 600 })
    await expect.poll(layoutWidth).toBe(360)
  })
})

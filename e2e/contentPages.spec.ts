import { filesOn } from './support/deviceFiles'
import { expect, test } from './teacher'

test.use({ classOnDevice: 'VII' })

/** Stores three pages, each with a link to the next and the last to a PDF, and returns the path of the first. */
async function storePages(choose: ReturnType<typeof filesOn>['choose']): Promise<string> {
  let path = await choose('src/testing/files/pages.pdf')
  for (const number of [3, 2, 1]) {
    const next = `../${path.split('/').slice(-2).join('/')}`
    const buffer = Buffer.from(`<h1>Page ${number}</h1><a href="${next}">Next</a>`)
    path = await choose({ name: `page${number}.html`, mimeType: 'text/html', buffer })
  }
  return path
}

test('one press of the back key closes content of several pages, or the document over it', async ({ teacher, page }) => {
  const { choose, open } = filesOn(page)
  await teacher.standsOn('DashboardNew')
  const closed = open(await storePages(choose))
  const content = page.frameLocator('.viewer iframe')
  for (const number of [1, 2]) {
    await expect(content.getByRole('heading', { name: `Page ${number}` })).toBeVisible()
    await content.getByRole('link', { name: 'Next' }).tap()
  }
  const lastPage = content.getByRole('heading', { name: 'Page 3' })
  await expect(lastPage).toBeVisible()

  // A document opens over the content, and the back key closes only that.
  await content.getByRole('link', { name: 'Next' }).tap()
  await expect(page.getByRole('img', { name: 'Page 1' }).locator('canvas')).toBeVisible()
  await page.evaluate(() => history.back())
  await expect(page.locator('.viewer')).toHaveCount(1)
  await expect(lastPage).toBeVisible()
  // Without a tap between them, the app would take the next press for the second one of a double press.
  await page.getByRole('heading', { name: 'page1.html' }).tap()
  await page.evaluate(() => history.back())
  await closed
})

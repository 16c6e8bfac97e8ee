/*
 * Tests how the app opens, saves and uploads files, and how it calls another app, all without
 * signing in. `choose` gives the path of a picked file, `open` shows it in a viewer, and `ask`
 * makes a single call and returns its reply. Saved and uploaded files are compared byte by byte
 * with what was chosen.
 */
import { readFileSync } from 'node:fs'
import { filesOn } from './support/deviceFiles'
import { expect, test } from './teacher'

const picture = 'src/testing/files/picture.png'
const book = 'src/testing/files/pages.pdf'
/**
 * The script would remove the whole page if it ran, so the heading seen later shows that it did
 * not.
 */
const lessonWith = (picture: string) => ({
  name: 'lesson & more.html',
  mimeType: 'text/html',
  buffer: Buffer.from(`<h1>Light and shadow</h1><img alt="A meadow" src="${picture}"><script>document.body.remove()</script>`),
})
const table = { name: 'marks.xlsx', mimeType: '', buffer: Buffer.from('Meera;42') }

test('a lesson with its pictures, a document and a table open without a network', async ({ teacher, page, context }) => {
  const { choose, open } = filesOn(page)
  await teacher.opensApp()
  await page.evaluate(() => navigator.serviceWorker.ready)
  // The first load may have come before the service worker took control. After a reload it can
  // serve the page, which the offline steps rely on.
  await page.reload()
  await teacher.standsOn('Login')
  await context.setOffline(true)

  // Each chosen file lies in a folder of its own.
  const [folder, name] = (await choose(picture)).split('/').slice(-2)
  // Not awaited yet, because the promise settles only when the viewer is closed. For a picture at
  // `x/a/b.png` the lesson refers to `../a/b.png`, which leads from its own folder into the
  // neighbouring one.
  const lessonClosed = open(await choose(lessonWith(`../${folder}/${name}`)))
  const shown = page.frameLocator('.viewer iframe')
  await expect(shown.getByRole('img', { name: 'A meadow' })).toHaveJSProperty('naturalWidth', 120)
  await expect(shown.getByRole('heading')).toBeVisible()
  await page.keyboard.press('Escape')
  await lessonClosed

  const bookClosed = open(await choose(book))
  await expect(page.getByRole('img', { name: 'Page 2' }).locator('canvas')).toBeVisible()
  await page.getByRole('button', { name: 'Back' }).tap()
  await bookClosed

  const tableClosed = open(await choose(table))
  const download = page.waitForEvent('download')
  await page.getByRole('button', { name: 'Save to this device' }).tap()
  expect((await download).suggestedFilename()).toBe(table.name)
  expect(readFileSync(await (await download).path())).toEqual(table.buffer)
  await page.getByRole('button', { name: 'Back' }).tap()
  await tableClosed
  await expect(teacher.button('Sign In')).toBeVisible()
})

test('a chosen file reaches the school', async ({ teacher, page }) => {
  const { ask, choose } = filesOn(page)
  await teacher.opensApp()
  const address = new URL('/school/ZORVFileUploadService/ProductManagement.svc/', page.url()).href
  const reply = await ask('WS1', 'ZORVFileUpload', [address, await choose(book), true])
  const { response } = reply as { response: string }
  const { fileUploadRelativePath } = JSON.parse(response).FileUploadResult.Response
  const kept = await page.request.get(`/school/ZQ_RootRepository/${fileUploadRelativePath}`)
  expect(await kept.body()).toEqual(readFileSync(book))
})

test('an app that this phone does not have leaves everything as it is', async ({ teacher, page }) => {
  const { ask } = filesOn(page)
  await teacher.opensApp()
  const link = 'wm2://?org=DEMO&user=Meera%20%26%20Aarav'
  // Only a request for exactly this link counts, with `%26` still escaped. Its failure is
  // expected, and 'Sign In' then shows that the app stayed where it was.
  const refused = page.waitForEvent('requestfailed', request => request.url() === link)
  await ask('callvenderapp', 'run', ['opening another application', link])
  await refused
  await expect(teacher.button('Sign In')).toBeVisible()
})

import { readFileSync } from 'node:fs'
import { expect, type Page, test } from '@playwright/test'
import { teacherAt } from './teacher'

type Chosen = string | { name: string; mimeType: string; buffer: Buffer }

const picture = 'src/testing/files/picture.png'
const book = 'src/testing/files/pages.pdf'
const lesson = {
  name: 'lesson & more.html',
  mimeType: 'text/html',
  buffer: Buffer.from('<h1>Light and shadow</h1><img alt="A meadow" src="picture.png"><script>document.body.remove()</script>'),
}
const table = { name: 'marks.xlsx', mimeType: '', buffer: Buffer.from('Meera;42') }

/** What screens do with files, for a teacher who is about to sign in. */
async function filesOn(page: Page) {
  const teacher = teacherAt(page)
  await teacher.opensApp()
  await teacher.standsOn('Login')

  const ask = (service: string, action: string, args: unknown[]) =>
    page.evaluate(
      call =>
        new Promise<unknown>((resolve, reject) => {
          const device = (window as unknown as { device: { connect(screen: Window): { exec(...call: unknown[]): void } } }).device
          device.connect(window.frames[0] as Window).exec(resolve, reject, ...call)
        }),
      [service, action, args],
    )

  return {
    ask,
    async choose(file: Chosen): Promise<string> {
      const chooser = page.waitForEvent('filechooser')
      const answer = ask('Test2', 'nativeAction', [])
      await (await chooser).setFiles(file)
      return String(await answer).replace(/,\d+$/, '')
    },
    open: (path: string) => ask('OpenDoc', 'openDoc', [`file://${path}`, '', true]),
  }
}

test('a lesson with its pictures, a document and a table open without a network', async ({ page, context }) => {
  const { choose, open } = await filesOn(page)
  await page.evaluate(() => navigator.serviceWorker.ready)
  await page.reload()
  await teacherAt(page).standsOn('Login')
  await context.setOffline(true)
  await choose(picture)

  const lessonClosed = open(await choose(lesson))
  const shown = page.frameLocator('.viewer iframe')
  await expect(shown.getByRole('img', { name: 'A meadow' })).toHaveJSProperty('naturalWidth', 120)
  await expect(shown.getByRole('heading')).toBeVisible()
  await page.keyboard.press('Escape')
  await lessonClosed

  const bookClosed = open(await choose(book))
  await expect(page.getByRole('img', { name: 'Page 2' }).locator('canvas')).toBeVisible({ timeout: 15_000 })
  await page.getByRole('button', { name: 'Back' }).tap()
  await bookClosed

  const tableClosed = open(await choose(table))
  const download = page.waitForEvent('download')
  await page.getByRole('button', { name: 'Save to this device' }).tap()
  expect((await download).suggestedFilename()).toBe(table.name)
  expect(readFileSync(await (await download).path())).toEqual(table.buffer)
  await page.getByRole('button', { name: 'Back' }).tap()
  await tableClosed
  await expect(teacherAt(page).button('Sign In')).toBeVisible()
})

test('a chosen file reaches the school', async ({ page }) => {
  const { ask, choose } = await filesOn(page)
  const address = new URL('/school/ZORVFileUploadService/ProductManagement.svc/', page.url()).href
  const reply = await ask('WS1', 'ZORVFileUpload', [address, await choose(book), true])
  const { response } = reply as { response: string }
  const { fileUploadRelativePath } = JSON.parse(response).FileUploadResult.Response
  const kept = await page.request.get(`/school/ZQ_RootRepository/${fileUploadRelativePath}`)
  expect(await kept.body()).toEqual(readFileSync(book))
})

test('an app that this phone does not have leaves everything as it is', async ({ page }) => {
  const { ask } = await filesOn(page)
  const link = 'wm2://?org=DEMO&user=Meera%20%26%20Aarav'
  const refused = page.waitForEvent('requestfailed', request => request.url() === link)
  await ask('callvenderapp', 'run', ['opening another application', link])
  await refused
  await expect(teacherAt(page).button('Sign In')).toBeVisible()
})

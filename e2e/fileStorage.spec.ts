import { expect, test } from './teacher'

const browsers = {
  'refuses it': "navigator.storage.getDirectory = () => Promise.reject(new DOMException('unknown transient reason', 'UnknownError'))",
  'cannot write it': 'delete FileSystemFileHandle.prototype.createSyncAccessHandle',
}

for (const [name, script] of Object.entries(browsers)) {
  test(`the app needs file storage, and says what to do in a browser that ${name}`, async ({ page, context }) => {
    await context.route(/databaseWorker/, async route => {
      const response = await route.fetch()
      await route.fulfill({ response, body: `${script};${await response.text()}` })
    })
    await page.goto('/')
    await expect(page.getByText('If this is a private window, open the app in a normal one.')).toBeVisible()
    await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible()
  })
}

/*
 * Checks that a download of a learning resource survives a change of page, or can be started again
 * after one. Both tests slow down one operation through `teacher.meets`, so that the page is left
 * at a known stage: during the transfer, or before the reply.
 */
import { expect, test } from './teacher'

test.use({ classOnDevice: 'VII' })

const FILM = 'Below zero in the mountains'

test('a download goes on while the teacher changes pages, and the school hears for how long the film was open', async ({
  teacher,
  page,
}) => {
  const { resources } = teacher
  await teacher.meets({ fault: 'slow', operation: 'prePackaged.zip', milliseconds: 4000 })
  await resources.opensListOf('Mathematics')
  await resources.taps(FILM)
  await expect(resources.card(FILM)).toContainText(/Downloading 0\.\d+ MB/)

  await teacher.opensPage('LearningResourcedata')
  await resources.hasDownloaded(FILM)
  // Listens before the film is opened, so that the response cannot slip by unnoticed.
  const upload = page.waitForResponse(reply => /<ContentUsageTimeHistory /.test(reply.request().postData() ?? ''))
  await resources.opens(FILM, viewer => expect(viewer.locator('video')).toHaveJSProperty('videoWidth', 640))
  expect(await (await upload).text()).toContain('S001')
})

test('a download whose page is left before the reply can be started again', async ({ teacher }) => {
  const { resources } = teacher
  await teacher.meets({ fault: 'slow', operation: 'LearningResources', milliseconds: 20_000 })
  await resources.opensListOf('Mathematics')
  await resources.taps(FILM)
  await expect(resources.card(FILM)).toContainText('Downloading...')

  await teacher.opensPage('LearningResourcedata')
  // The new page must offer the download afresh instead of staying at 'Downloading...'.
  await expect(resources.card(FILM)).toContainText('Click to download')
  await teacher.meets()
  await resources.downloads(FILM)
})

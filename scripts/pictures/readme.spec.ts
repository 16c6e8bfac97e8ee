/*
 * Walks through the app with the steps of the end-to-end tests and saves a picture at each screen
 * worth showing. Every picture goes through `takePicture`, which overwrites the file of the same
 * name in `docs/pictures/`.
 */
import { writeFile } from 'node:fs/promises'
import type { Page } from '@playwright/test'
import { expect, switches, test } from '../../e2e/teacher'

test.use({ classOnDevice: 'VII' })

/** Goes through the browser's own protocol, because Playwright writes no WebP. */
async function takePicture(page: Page, name: string): Promise<void> {
  // Waits until no toast is left, since it would cover part of the picture.
  await expect(page.locator('.toast')).toHaveCount(0)
  const session = await page.context().newCDPSession(page)
  const { data } = await session.send('Page.captureScreenshot', { format: 'webp', quality: 85 })
  // The protocol returns the picture as base64 text; the last argument makes `writeFile` decode it
  // to bytes.
  await writeFile(`docs/pictures/${name}.webp`, data, 'base64')
}

test('dashboard and lesson', async ({ teacher, page }) => {
  await takePicture(page, 'dashboard')
  await teacher.lessons.opensPlansOf('Science')
  await teacher.lessons.previews('How a leaf makes food')
  await teacher.lessons.opensStage('Procedure')
  // An image has a natural width of 0 until it has loaded, so this waits for the first one to be
  // drawable.
  await expect(teacher.lessons.stage.getByRole('img').first()).not.toHaveJSProperty('naturalWidth', 0)
  await takePicture(page, 'lesson')
})

test('marking', async ({ teacher, page }) => {
  await teacher.hub.lists('Science')
  await teacher.hub.opens('Test: Nutrition in Plants', 'ManageTestScheduleUser')
  await teacher.review.opens('Ananya Iyer')
  await teacher.review.choosesTab('Evaluate')
  await takePicture(page, 'marking')
})

test.describe(() => {
  // Applies to this group only, in place of the class set at the top.
  test.use({ classOnDevice: 'none', settings: switches.classroom })

  test('live quiz', async ({ teacher, page }) => {
    await teacher.timetable.takesClass('VII-A')
    await teacher.quiz.launches()
    await takePicture(page, 'quiz')
  })
})

/*
 * Follows a teacher through preparing and giving lessons, on a device that already has the class.
 * The first test walks the same path online and offline, using shared steps, so that both passes
 * make the same checks. The others look at a picture that fails to arrive, and at a
 * synchronisation while a stage is open.
 */
import { expect, test } from './teacher'

test.use({ classOnDevice: 'VII' })

test('a teacher prepares a lesson, and teaches it without a network', async ({ teacher, page, context }) => {
  const { lessons, resources, screen } = teacher
  const [lesson, picture] = ['How a leaf makes food', 'Inside the kitchen of a leaf']

  // Ends with the stage "Procedure" open, where `opensPicture` finds its button.
  async function readsChapterPlanAndSecondStage() {
    await lessons.opensPlansOf('Science')
    await lessons.seesPlans([lesson, 'Plants that do not cook'])
    await teacher.button('Chapter Plan').tap()
    await expect(screen.getByText('Compare the leaf to a kitchen, and set up the starch test.')).toBeVisible()
    await teacher.button('Back').tap()
    await lessons.previews(lesson)
    await lessons.opensStage('Procedure')
    await lessons.seesResources([picture, 'Build a leaf', 'Testing a leaf for starch'])
    await expect(lessons.stage.getByRole('img', { name: 'A leaf takes in light' })).not.toHaveJSProperty('naturalWidth', 0)
    await expect(lessons.stage.locator('math')).toBeVisible()
  }

  async function opensPicture() {
    await teacher.button(`View ${picture}`).tap()
    await expect(resources.viewer.locator('img')).not.toHaveJSProperty('naturalWidth', 0)
    await resources.viewer.getByRole('button', { name: 'Back' }).tap()
  }

  await readsChapterPlanAndSecondStage()
  // The first tap only downloads and stays on the lesson; a later tap opens the picture.
  await teacher.button(`View ${picture}`).tap()
  await teacher.reads('Content downloaded')
  await teacher.standsOn('LessonPreview')
  await opensPicture()
  await teacher.button('Back').tap()
  await teacher.standsOn('LessonPlans')
  // The shared plans are shown once online, before the same filter is used offline.
  await resources.filtersBy('Shared')
  await lessons.seesPlans(['Nutrition in Plants: working in groups'])

  await context.setOffline(true)
  // The reload empties the page's memory, so what follows has to come from storage.
  await page.reload()
  await readsChapterPlanAndSecondStage()
  await opensPicture()
  await teacher.button('Lesson Information').tap()
  await expect(screen.getByText('Writes the word equation').last()).toBeVisible()
  await teacher.button('Close').tap()
  await teacher.button('Back').tap()
  await teacher.standsOn('LessonPlans')
  await resources.filtersBy('Shared')
  await lessons.seesPlans(['Nutrition in Plants: working in groups'])
})

test('a lesson opens without the picture that was added to it, which comes when the school sends it', async ({ teacher }) => {
  const { lessons } = teacher
  const picture = lessons.stage.getByRole('img', { name: 'A root grows below zero' })
  await teacher.changes('lesson', { lessonId: '170101501', text: 'A root grows below zero', picture: 'root.png' })
  // Only the zip fails, so the lesson's new text arrives without its picture.
  await teacher.meets({ fault: 'serverError', operation: 'prePackaged.zip' })
  await teacher.synchronises()
  await expect(teacher.screen.locator('.sync-cover')).toBeHidden()
  await lessons.opensPlansOf('Mathematics')
  await lessons.previews('Numbers below zero')
  // A width of 0 means that the picture has no image data, though its element is there.
  await expect(picture).toHaveJSProperty('naturalWidth', 0)

  // Called without a fault, this ends the server error. The lesson is then opened again without
  // another synchronisation, so opening it must be enough to fetch the picture.
  await teacher.meets()
  await teacher.button('Back').tap()
  await teacher.standsOn('LessonPlans')
  await lessons.previews('Numbers below zero')
  await expect(picture).not.toHaveJSProperty('naturalWidth', 0)
})

test('the open stage stays open through a synchronisation, and its resource can be shared', async ({ teacher }) => {
  const { lessons } = teacher
  await lessons.opensPlansOf('Mathematics')
  await lessons.previews('Numbers below zero')
  await lessons.opensStage('Procedure')
  await teacher.synchronises()
  await expect(teacher.screen.getByText('Congratulations, your application is synced')).toBeVisible()
  await expect(teacher.screen.locator('.sync-cover')).toBeHidden()
  // This text shows that the stage is still open, and that its "<" is not taken for the start of a
  // tag.
  await expect(lessons.stage).toContainText('3 < 5')
  await teacher.button('Share The lift game').tap()
  await teacher.standsOn('AssignActivity')
})

/*
 * Follows lab activities from both sides: a teacher previews one from a lesson, and marks a
 * student's copy that contains hostile content. Both tests start on the dashboard with the class
 * already on the device and lab activities switched on by a setting. The second goes offline
 * before saving, so the marks have to be kept for later.
 */
import { expect, test } from './teacher'

test.use({ classOnDevice: 'VII', settings: { isLabactivityRequired: true } })

const SCIENCE = { ClassSectionId: 17901, subjectId: 1702100 }

test('a lab activity and an assignment are previewed from a lesson', async ({ teacher }) => {
  const { screen, lessons } = teacher
  await lessons.opensPlansOf('Science')
  await lessons.previews('How a leaf makes food')
  await lessons.opensStage('Procedure')
  await teacher.button('View Testing a leaf for starch').tap()
  // Compares the whole list, so a missing, extra or misplaced tab fails.
  await expect(screen.getByRole('tab')).toHaveText(['Introduction', 'Materials', 'Procedure', 'Observations', 'Conclusion', 'Explore'])
  await expect(screen.locator('.pack-body img')).not.toHaveJSProperty('naturalWidth', 0)
  await screen.getByRole('tab', { name: 'Procedure' }).tap()
  await teacher.button('Next').tap()
  await teacher.button('Next').tap()
  await expect(screen.getByRole('heading', { name: 'Add iodine' })).toBeVisible()
  // Two taps on "Next" lead to the last step, where the button disappears.
  await expect(teacher.button('Next')).toBeHidden()
  await teacher.button('Good to know').tap()
  await expect(screen.getByRole('dialog')).toContainText('never over a flame')
  await teacher.button('Close').tap()
  await teacher.button('Back').tap()
  await teacher.standsOn('LessonPreview')

  await lessons.opensStage('Home')
  await teacher.button('View Nutrition in Plants: explain it at home').tap()
  await expect(screen.getByText('Task Name : Nutrition in Plants: explain it at home')).toBeVisible()
  await teacher.button('Back').tap()
  await teacher.standsOn('LessonPreview')
  // The button belongs to the stage "Home", so coming back must not reset the lesson to another
  // stage.
  await expect(teacher.button('View Nutrition in Plants: explain it at home')).toBeVisible()
})

test('a hostile copy runs nothing, and its marks are saved without a network', async ({ teacher, page, context }) => {
  const { hub, screen } = teacher
  await hub.lists('Science')
  await teacher.opensPage('ManageLabActScheduleUser', {
    keys: { ...SCIENCE, LabActivityId: 8403, ScType: 'LabActivity', testAction: 'evaluate' },
  })
  await teacher.button('Evaluate: Zoya Ansari').tap()
  await teacher.standsOn('ReviewLabActivity')
  await expect(screen.locator('#pack-editMarks')).toHaveValue('20')
  // The link keeps its text but has lost its address, so tapping it leads nowhere.
  await expect(screen.getByText('My notes')).not.toHaveAttribute('href')
  await teacher.button('My secret').tap()
  await teacher.reads('The file you want to open does not exists')
  // The student's harmless drawing must still load, so dropping every file would not pass.
  await expect(screen.getByAltText('My drawing')).not.toHaveJSProperty('naturalWidth', 0)
  const viewer = page.getByRole('dialog')
  await screen.getByRole('link', { name: 'My website' }).tap()
  await teacher.confirms()
  await screen.getByRole('tab', { name: 'Conclusion' }).tap()
  // The name contains markup, which must appear as plain text for the button to be found by it.
  await teacher.button('View <img').tap()
  await expect(viewer.frameLocator('iframe').getByText('My record')).toBeVisible()
  await viewer.getByRole('button', { name: 'Back' }).tap()
  await teacher.standsOn('ReviewLabActivity')
  // The taps above, on the website's link too, have opened no tab.
  expect(context.pages()).toHaveLength(1)

  await context.setOffline(true)
  await screen.getByLabel('Enter Marks').fill('7.5')
  await teacher.button('Save').tap()
  await teacher.reads('to be sent later')
  // Looked up last, after the copy's parts have been shown and tapped.
  expect(await page.evaluate(() => localStorage.getItem('hacked'))).toBeNull()
})

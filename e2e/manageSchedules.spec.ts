/*
 * One test downloads the schedule of a test, cuts the network, and pages through a student's
 * submission. Every question has to show its number, a verdict or an answer, and pictures that
 * really load.
 */
import { expect, switches, test } from './teacher'

test.use({ classOnDevice: 'none', settings: switches.classroom })

test('a downloaded submission of a test opens without a network, with its questions and pictures', async ({ teacher, context }) => {
  const { screen, button, review, standsOn } = teacher
  const chooses = (entry: string) => screen.getByRole('dialog').getByRole('button', { name: entry }).tap()
  const scheduleMenu = screen.getByRole('button', { name: /^Actions for the schedule/ })

  await teacher.opensPage('TopicCurriculumPrompt', { keys: { ScType: 'Test', ClassSectionId: 17901, subjectId: 1702100 } })
  await button('Actions for Test: Nutrition in Plants').tap()
  await chooses('Manage')
  await standsOn('ManageTest')
  await scheduleMenu.tap()
  await chooses('Download')
  // The network may go only after this, or part of the download could be missing.
  await expect(screen.getByText('Downloaded', { exact: true })).toBeVisible()

  await context.setOffline(true)
  await scheduleMenu.tap()
  await chooses('Evaluate')
  await standsOn('ManageTestScheduleUser')
  await review.opens('Ananya Iyer')
  let pictureCount = 0
  for (let number = 1; number <= 13; number++) {
    // Waits until the page has turned. `all()` below does not wait, and could otherwise collect
    // the pictures of the question before.
    await expect(screen.locator('#questionNum')).toHaveText(String(number))
    await expect(screen.locator('.verdict-sign.judged, .student-answer').first()).toBeVisible()
    const pictures = await screen.locator('.question img').all()
    // A picture that is broken or not loaded yet has a natural width of 0. The expectation is
    // repeated until the picture has loaded.
    for (const picture of pictures) await expect(picture).not.toHaveJSProperty('naturalWidth', 0)
    pictureCount += pictures.length
    if (number < 13) await button('Next question').tap()
  }
  // With no pictures at all the inner loop would pass without checking anything.
  expect(pictureCount).toBeGreaterThan(0)
})

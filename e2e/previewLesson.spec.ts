/*
 * Opens the resources of a lesson in the viewer and checks that each kind gets a suitable element,
 * such as a canvas, a video or an iframe with question cards. Both tests use the cards: in the
 * first, a tap leads to the second question, while in the second, with a colleague's lesson, the
 * same tap must have no effect.
 */
import { expect, switches, test } from './teacher'

test.use({ classOnDevice: 'VII' })

test('a teacher looks through a lesson package before assigning it', async ({ teacher }) => {
  const { resources } = teacher
  await teacher.opensPage('PreviewLesson', {
    keys: { ClassSectionId: 17901, subjectId: 1702, topicid: 170201, AssetId: 170201501, AssetName: 'Nutrition in Plants' },
  })
  await resources.opens('Handout', viewer => expect(viewer.locator('canvas').first()).toBeVisible())
  await resources.opens('A leaf is a kitchen', viewer => expect(viewer.locator('video')).toBeVisible())
  await resources.opens('Inside the kitchen of a leaf', viewer => expect(viewer.locator('img')).toBeVisible())
  // Being in the document is enough here, whether or not the player takes up any space.
  await resources.opens('A poem to listen to', viewer => expect(viewer.locator('audio')).toBeAttached())
  await resources.opens('Questions for the class', async viewer => {
    const cards = viewer.frameLocator('iframe')
    await cards.getByRole('button', { name: 'Next question' }).tap()
    await expect(cards.getByText('Question 2 of')).toBeVisible()
  })
  await teacher.button('Back').tap()
  await teacher.standsOn('DashboardNew')
})

test.describe('with the asset catalogue', () => {
  test.use({ classOnDevice: 'none', settings: switches.classroom })

  test("a colleague's lesson runs no script", async ({ teacher }) => {
    const { screen, button, assign, resources } = teacher
    await teacher.opensPage('LearningTools')
    await teacher.testLists.opensFromMenu('Assign Work', 'TopicCurriculumPrompt')
    // Object.entries keeps the written order, so the class is chosen before the subject and the
    // subject before the type. Each turn waits for the page to stand again before the next choice.
    for (const [selector, label] of Object.entries({ Class: 'VII-A', Subject: 'Science', Type: 'Lesson' })) {
      await teacher.testLists.chooses(selector, label)
      await teacher.standsOn('TopicCurriculumPrompt')
    }
    await screen.getByRole('button', { name: 'Nutrition in Plants', exact: true }).tap()
    await assign.choosesTab('Shared')
    await button('Actions for Nutrition in Plants: working in groups').tap()
    await screen.getByRole('dialog').getByRole('button', { name: 'Preview' }).tap()
    await teacher.standsOn('PreviewLesson')
    await resources.opens('Questions for the class', async viewer => {
      const cards = viewer.frameLocator('iframe')
      // Without this wait, a tap with no effect could simply mean that the viewer was still
      // loading.
      await expect(viewer).toHaveAttribute('data-state', 'ready')
      await cards.getByRole('button', { name: 'Next question' }).tap()
      // Text matches by part and without regard to case, so the button's own words can be the one
      // match. A counter such as "Question 2 of", which the first test sees after this tap, would
      // add another.
      await expect(cards.getByText('Question')).toHaveCount(1)
    })
  })
})

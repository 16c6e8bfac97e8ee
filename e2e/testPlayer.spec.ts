/*
 * Plays one test from its instruction page, leaves it and opens it again to see what was kept.
 * With the default settings the answers return, while the settings without the client theme must
 * give an empty test and refuse to move past an unanswered question. In both cases each start
 * fetches the package, which a count of two requests shows.
 */
import { expect, test } from './teacher'

const keys = { AssetId: 170201701, AssetName: 'Nutrition in Plants', previousPageName: 'About' }

test.use({ classOnDevice: 'VII' })

test('a teacher tries all thirteen types of question, and finds the answers again', async ({ teacher }) => {
  const { player, screen } = teacher
  // Must start before the first visit, and keeps counting until the check at the end.
  const packageRequests = player.watchesPackageRequests()
  await teacher.opensPage('instruction', { keys })
  await player.starts()

  await player.opensMedia('Pores of a leaf', 'img')
  await player.control('HINTS').tap()
  await player.control('VIEW ANOTHER HINT').tap()
  await expect(screen.getByText('guard cells')).toBeVisible()
  await player.option('Stomata').tap()

  await player.goesOnTo(2)
  // The third choice is refused with the message, so two stay ticked; the second visit counts
  // them.
  for (const name of ['Water', 'Carbon dioxide', 'Starch']) await player.option(name).tap()
  await teacher.reads('Maximum choice is reached')

  await player.swipes('left')
  await player.seesQuestion(3)
  await player.opensMedia('Click to Play', 'audio')
  await player.option('False').tap()

  await player.goesOnTo(4)
  await screen.getByLabel('Blank 1').fill('chlorophyll')
  // Goes back to question 3 to see that its answer was kept, then on to 4 again.
  await player.swipes('right')
  await expect(player.option('False')).toBeChecked()
  await player.goesOnTo(4)

  await player.goesOnTo(5)
  await screen.getByRole('combobox').first().selectOption({ label: 'Autotroph' })

  await player.goesOnTo(6)
  // Tapping an item and then a place puts the item there: sunlight must end up first.
  await player.sequence.filter({ hasText: 'sunlight' }).tap()
  await player.sequence.first().tap()
  await expect(player.sequence.first()).toContainText('sunlight')

  await player.goesOnTo(7)
  // The exact width in pixels proves that the expected picture was decoded, not merely that an
  // image element is there.
  await expect(screen.getByRole('img', { name: 'Picture of the question' })).toHaveJSProperty('naturalWidth', 340)
  await screen.getByLabel('Place 1').selectOption({ label: 'Carbon dioxide' })

  await player.goesOnTo(8)
  await player.control('Root').tap()
  await screen.getByLabel('Place 4').tap()
  await expect(screen.getByLabel('Place 4')).toHaveText('Root')

  // The answer field of these questions is disabled in the player; number 10 also has a video to
  // open.
  for (const number of [9, 10, 11, 12, 13]) {
    await player.goesOnTo(number)
    await expect(screen.getByLabel('Answer')).toBeDisabled()
    if (number === 10) await player.opensMedia('Click to Play', 'video')
  }
  // Question 13 is the last, so there is nothing to go on to.
  await expect(player.control('Next')).toBeDisabled()
  await player.control('Exit').tap()
  await teacher.standsOn('About')

  // A new start deletes the files that no row names.
  await teacher.page.reload()
  await teacher.standsOn('DashboardNew')
  await teacher.opensPage('instruction', { keys })
  await player.starts()
  // The picture must still load after the restart has cleaned up, so its file has to be among
  // those kept.
  await expect(screen.getByRole('button', { name: 'Pores of a leaf' })).toHaveJSProperty('naturalWidth', 420)
  await expect(player.option('Stomata')).toBeChecked()
  await player.goesOnTo(2)
  await expect(screen.getByRole('checkbox', { checked: true })).toHaveCount(2)
  for (const number of [3, 4]) await player.goesOnTo(number)
  await expect(screen.getByLabel('Blank 1')).toHaveValue('chlorophyll')
  await player.goesOnTo(5)
  await expect(screen.getByRole('combobox').first().locator(':checked')).toHaveText('Autotroph')
  await player.goesOnTo(6)
  await expect(player.sequence.first()).toContainText('sunlight')
  await player.goesOnTo(7)
  await expect(screen.getByLabel('Place 1').locator(':checked')).toHaveText('Carbon dioxide')
  // The school may have corrected the test since the first visit.
  expect(packageRequests).toHaveLength(2)
})

test.describe('without the client theme', () => {
  test.use({ classOnDevice: 'none', settings: { isZORVThemeRequired: false } })

  test('every visit fetches the test anew, starts empty and allows no skipping', async ({ teacher }) => {
    const { player } = teacher
    const packageRequests = player.watchesPackageRequests()
    await teacher.opensPage('instruction', { keys })
    await player.starts()
    await player.option('Stomata').tap()
    await player.goesOnTo(2)
    await player.control('Exit').tap()
    await teacher.standsOn('About')

    await teacher.opensPage('instruction', { keys })
    await player.starts()
    // Nothing is answered yet on this visit, so the swipe must be refused and question 1 stay.
    await player.swipes('left')
    await teacher.reads('Please answer the question you cannot skip and move')
    await player.seesQuestion(1)
    await expect(player.option('Stomata')).not.toBeChecked()
    expect(packageRequests).toHaveLength(2)
  })
})

/*
 * Covers the learning tools and activities that a teacher uses beside the lessons, starting from a
 * device with the class on it. Two of the tests first fetch things online and then cut the
 * network, so that what still opens must come from the device.
 */
import { expect, test } from './teacher'

test.use({ classOnDevice: 'VII' })

test('a teacher downloads a map and a tool, and opens both without a network', async ({ teacher, context }) => {
  const { tools } = teacher
  await tools.opensLearningTools()
  await tools.downloads('Rivers of India')
  await tools.choosesTab('Toolbox')
  await tools.downloads('Pendulum')

  await context.setOffline(true)
  await teacher.button('Pendulum').tap()
  await tools.views('Pendulum')
  await tools.choosesTab('Atlas')
  await teacher.button('Rivers of India').tap()
  await tools.views('Rivers of India')
  // This map was not downloaded before, so it can only report the missing network.
  await teacher.button("The World's Climates").tap()
  await teacher.reads('No network connection please try again later')
})

test('a dictionary opens in a window of its own', async ({ teacher, context }) => {
  await teacher.tools.opensLearningTools()
  await teacher.tools.choosesTab('Dictionary')
  // Listens before the tap, as the window may open at once.
  const opened = context.waitForEvent('page')
  await teacher.button('हिन्दी शब्दकोश').tap()
  await expect((await opened).getByRole('heading', { name: 'बादल' })).toBeVisible()
})

test('a teacher fetches the activities of each creator, and finds them again offline', async ({ teacher, context }) => {
  const keys = { subjectId: 1701, planClassId: 1701, SubjectName: 'Mathematics' }
  const titles = teacher.screen.locator('.resource-card .title')
  // Works on the page that is open, so it serves both the online and the offline part.
  const chooses = async (creator: string) => {
    await teacher.button('Filter').tap()
    await teacher.screen.locator('#filters').getByRole('button', { name: creator }).tap()
  }
  await teacher.opensPage('Activities', { keys })
  await teacher.button('Refresh').press('Enter')
  await expect(titles.first()).toHaveText('A week of temperatures')
  await chooses('My Activities')
  // The exact list shows that activities of other creators are filtered out.
  await expect(titles).toHaveText(["Grandmother's recipe for twelve", 'My mathematics diary'])
  await chooses('Shared')
  await expect(titles).toHaveText(['Angles in our classroom'])

  await context.setOffline(true)
  // Opened without keys this time.
  await teacher.opensPage('Activities')
  await chooses('Recommended')
  await expect(titles.first()).toHaveText('A week of temperatures')
})

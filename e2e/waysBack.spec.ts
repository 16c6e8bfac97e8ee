import type { PageName } from '../src/base/pages'
import { expect, switches, type Teacher, test } from './teacher'

test.use({ classOnDevice: 'none', settings: switches.classroom })

/** Taps each control, and waits for the page that it leads to. */
async function walks({ screen, standsOn }: Teacher, ...taps: [control: string, leadsTo: PageName][]): Promise<void> {
  for (const [name, leadsTo] of taps) {
    await screen.getByRole('button', { name, exact: true }).first().tap()
    await standsOn(leadsTo)
  }
}

test('after a visit to the profile and the settings, the ways back lead neither into a circle nor to the sign-in', async ({ teacher }) => {
  await teacher.testLists.opensFromMenu('Assign Work', 'TopicCurriculumPrompt')
  await teacher.testLists.chooses('Subject', 'Mathematics')
  await teacher.button('Actions for Test: Polynomials').tap()
  await walks(teacher, ['Preview', 'instruction'], ['Start', 'PreviewTest'], ['My profile', 'Profile'])
  await teacher.testLists.opensFromMenu('Settings', 'Version')
  await walks(teacher, ['About', 'About'], ['Close', 'Version'], ['Close', 'Profile'], ['Close', 'PreviewTest'])
  await walks(teacher, ['Back', 'instruction'], ['Close', 'TopicCurriculumPrompt'], ['Back', 'Dashboard'])
})

test('an unknown page says so, and leads home', async ({ teacher, page }) => {
  await page.evaluate(() => window.device?.connect(window).exec(() => {}, reportError, 'App', 'open', ['Poll' as PageName]))
  await expect(teacher.screen.getByRole('heading')).toHaveText('Page not found')
  await walks(teacher, ['Home', 'DashboardNew'])
})

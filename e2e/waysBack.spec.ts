/*
 * Taps through chains of pages and checks after each tap which page is shown, so that a wrong way
 * back fails at the step where it happens. Journeys are lists of pairs, a control and the page it
 * leads to, which one helper walks in order. The table of journeys becomes one test per entry, and
 * the separate tests cover nested visits, the scroll position of a list and an unknown page name.
 */
import type { PageName } from '../src/base/pages'
import { expect, switches, type Teacher, test } from './teacher'

test.use({ classOnDevice: 'none', settings: switches.classroom })

type Tap = [control: string | RegExp, leadsTo: PageName]

/** Taps each control, and waits for the page that it leads to. */
async function walks({ screen, standsOn }: Teacher, ...taps: Tap[]): Promise<void> {
  // The taps run strictly one after another, since each control exists only on the page that the
  // previous tap opened.
  for (const [name, leadsTo] of taps) {
    // Exact matching applies to names given as strings; a regular expression matches by its own
    // pattern. Where several buttons fit, the first is tapped.
    await screen.getByRole('button', { name, exact: true }).first().tap()
    await standsOn(leadsTo)
  }
}

test('after a visit to the profile and the settings, the ways back lead neither into a circle nor to the sign-in', async ({ teacher }) => {
  await teacher.testLists.opensFromMenu('Assign Work', 'TopicCurriculumPrompt')
  await teacher.testLists.chooses('Subject', 'Mathematics')
  await teacher.button('Actions for Test: Polynomials').tap()
  await walks(teacher, ['Preview', 'instruction'], ['Start', 'PreviewTest'], ['Meera, My profile', 'Profile'])
  await teacher.testLists.opensFromMenu('Settings', 'Version')
  // Unwinds the visits in reverse: About closes to Version, Version to Profile, and Profile to the
  // PreviewTest page from which it was opened.
  await walks(teacher, ['About', 'About'], ['Close', 'Version'], ['Close', 'Profile'], ['Close', 'PreviewTest'])
  await walks(teacher, ['Back', 'instruction'], ['Close', 'TopicCurriculumPrompt'], ['Back', 'Dashboard'])
})

/** Opens a page from the menu of a dashboard, and returns by this control. */
const visits = (dashboard: PageName, entry: string, page: PageName, back: string): Tap[] => [
  ['Menu', dashboard],
  [entry, page],
  [back, dashboard],
]

const CATALOGUE = 'TopicCurriculumPrompt'

/**
 * The first element of each journey is a function that brings the teacher to the starting page,
 * and the rest are the taps that follow. The key completes the title of the test.
 */
const journeys: Record<string, [begin: (teacher: Teacher) => Promise<unknown>, ...Tap[]]> = {
  'the dashboards': [
    async ({ testLists }) => {
      await testLists.chooses('Class', 'VII-A')
      await testLists.chooses('Subject', 'Mathematics')
    },
    ['GO', 'Dashboard'],
    ['Review: Practice: Integers and Fractions', 'ManageTestScheduleUser'],
    ['Attempts: Ananya Iyer', 'PractiseTestAttemptsDetailPage'],
    ['Back', 'ManageTestScheduleUser'],
    ['Back', 'Dashboard'],
    ...visits('Dashboard', 'Online Classroom', 'VirtualClassroom', 'Back'),
    ...visits('Dashboard', 'Leaderboard Quiz', 'LeaderboardQuiz', 'Close'),
    ...visits('Dashboard', 'Assessments', 'AssessmentsTests', 'Back'),
    ['Morning Bell, home', 'DashboardNew'],
    ['May be later', 'DashboardNew'],
    ...visits('DashboardNew', 'Assessments', 'AssessmentsTests', 'Back'),
    ['Morning Bell, home', 'Dashboard'],
    ...visits('Dashboard', 'Home', 'DashboardNew', 'Morning Bell, home'),
  ],
  'the notifications': [
    ({ opensPage }) => opensPage('notification'),
    [/VII-A has handed in/, 'ManageTestScheduleUser'],
    ['Evaluate: Ananya Iyer', 'Review'],
    ['Back', 'ManageTestScheduleUser'],
    ['Back', 'notification'],
    ['Back', 'Dashboard'],
  ],
  'the catalogue': [
    ({ opensPage }) => opensPage(CATALOGUE, { keys: { ScType: 'Assignment', ClassSectionId: 17901, subjectId: 1702100 } }),
    [/^Actions for Heat/, CATALOGUE],
    ['Preview', 'PreviewAssignment'],
    ['Back', CATALOGUE],
    [/^Actions for Heat/, CATALOGUE],
  ],
}

// Runs while the file is loaded, so each journey is registered as a test of its own and can fail
// without stopping the others.
for (const [opener, [begin, ...taps]] of Object.entries(journeys))
  test(`a page leads back to what opened it: ${opener}`, async ({ teacher }) => {
    await begin(teacher)
    await walks(teacher, ...taps)
  })

test('a list that grows at its end keeps its place, until it is opened anew', async ({ teacher }) => {
  const { notifications, opensPage } = teacher
  // Checks the viewport and not mere visibility, because an entry that is scrolled out of sight
  // still counts as visible.
  const inFront = (title: string) => expect(notifications.entries.filter({ hasText: title })).toBeInViewport()
  await opensPage('notification')
  await notifications.scrollsThrough(25)
  await notifications.opens('Forwarded: a prize', 'notificationDetails')
  await walks(teacher, ['Back', 'notification'])
  await inFront('Forwarded: a prize')
  // Going back to the dashboard and tapping the notifications button opens the list anew, so
  // another entry is expected in view than after the plain return above.
  await walks(teacher, ['Back', 'Dashboard'], [/^Notifications/, 'notification'])
  await inFront("Parents' evening")
})

test('an unknown page says so, and leads home', async ({ teacher, page }) => {
  // The cast lets a name outside the known pages pass the type check; it has no effect when the
  // code runs in the browser.
  await page.evaluate(() => window.device?.connect(window).exec(() => {}, reportError, 'App', 'open', ['Poll' as PageName]))
  await expect(teacher.screen.getByRole('heading')).toHaveText('Page not found')
  await walks(teacher, ['Home', 'DashboardNew'])
})

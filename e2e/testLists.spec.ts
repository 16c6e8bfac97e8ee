/*
 * Follows a teacher through the lists of tests, assessments and leaderboard quizzes on a device
 * set up with class VII. The tests check which titles the filters leave and that closing a preview
 * returns to the same list. They also cover what remains usable without a network and what a
 * printed paper contains.
 */
import { expect, test } from './teacher'

test.use({ classOnDevice: 'VII' })

const NO_NETWORK = 'No network connection please try again later'

test('a teacher finds a shared test, reads its instructions and returns to the same list', async ({ teacher }) => {
  const { testLists, screen } = teacher
  await testLists.opensTestsOf('Science')
  await testLists.sees('Test: Nutrition in Plants', 'Test: Heat', 'Test: Acids, Bases and Salts')
  // The filters add up: chapter, then Shared, then concept narrow the list to a single test, and
  // that choice must still stand after the preview.
  await testLists.chooses('Chapter', '2. Heat')
  await testLists.sees('Test: Heat')
  await testLists.filtersBy('Shared')
  await testLists.sees('Heat: first steps (revision)', 'Heat around us (revision)')
  await testLists.chooses('Concept', 'Heat around us')
  await testLists.sees('Heat around us (revision)')
  await testLists.taps('Shared by', 'Heat around us')
  await expect(screen.getByRole('dialog')).toContainText('आरव जोशी')
  await teacher.button('Close').tap()

  await testLists.taps('Preview', 'Heat around us')
  await expect(screen.getByText('You have 10 minutes.')).toBeVisible()
  await teacher.button('Close').tap()
  await teacher.standsOn('Tests')
  await testLists.sees('Heat around us (revision)')
})

test('tests are listed offline, but not previewed', async ({ teacher, context }) => {
  const { testLists } = teacher
  const ownTests = ['Quick check: Integers', 'Quick check: Fractions and Decimals', 'Quick check: Lines and Angles']
  // The online visit comes first, as the offline half expects these same titles again from the
  // device.
  await testLists.opensTestsOf('Mathematics')
  await testLists.filtersBy('My Tests')
  await testLists.sees(...ownTests)
  await teacher.button('Back').tap()
  await teacher.standsOn('LessonandLearning')

  await context.setOffline(true)
  await teacher.button('Test').tap()
  await testLists.sees('Test: Integers', 'Test: Fractions and Decimals', 'Test: Lines and Angles')
  await testLists.filtersBy('My Tests')
  await testLists.sees(...ownTests)
  // A preview needs the network, so it ends in a message and the teacher stays on the list.
  await testLists.taps('Preview', 'Integers')
  await teacher.reads(NO_NETWORK)
  await teacher.standsOn('Tests')
})

test('a teacher looks through the assessments and prints a question paper', async ({ teacher, context }) => {
  const { testLists, screen } = teacher
  await testLists.opensFromMenu('Assessments', 'AssessmentsTests')
  await testLists.sees('Class VII Placement Test')
  await testLists.taps('Information', 'Placement Test')
  // Any single digit will do, as in `VII-A: 5 of 8 submitted`; only the class size is fixed.
  await expect(screen.getByRole('dialog')).toContainText(/VII-A: \d of 8 submitted/)
  await teacher.button('Close').tap()

  await testLists.chooses('Assessment', 'Formative Assessments')
  await testLists.sees('Mathematics: Unit Test 1', 'Mathematics: Unit Test 2')
  await testLists.chooses('Subject', 'Science')
  await testLists.taps('Information', 'Science: Unit Test 1')
  await expect(screen.getByRole('dialog')).toContainText("VII-A: Meera D'Costa")
  await teacher.button('Close').tap()

  // Replaces printing by a mark on the body that the test can wait for. It must be in place before
  // Print is tapped, as init scripts run when a page loads.
  await context.addInitScript(() => {
    window.print = () => document.body.setAttribute('data-printed', '')
  })
  // Waiting starts before the tap, or the new page could open unnoticed.
  const opening = context.waitForEvent('page')
  await testLists.taps('Print', 'Science: Unit Test 1')
  const paper = await opening
  await expect(paper.locator('body[data-printed] header')).toContainText('Class VII-Science')
  await expect(paper.getByRole('heading')).toHaveText('Science: Unit Test 1')
  await paper.close()

  await testLists.taps('Preview', 'Science: Unit Test 2')
  await expect(screen.getByText('You have 30 minutes.')).toBeVisible()
  await teacher.button('Close').tap()
  await testLists.sees('Science: Unit Test 1', 'Science: Unit Test 2')
})

test('a teacher sees which quizzes are assigned, and synchronises from there', async ({ teacher }) => {
  const { testLists, screen } = teacher
  await testLists.opensFromMenu('Leaderboard Quiz', 'LeaderboardQuiz')
  // With a list, the check covers the number of cards and their order as well as the words.
  await expect(screen.locator('.resource-card .status')).toHaveText(['Assigned', 'Not Assigned', 'Not Assigned', 'Assigned'])
  await expect(testLists.card('Fractions Face-off')).toContainText('Class: VII-A, VII-B')
  await teacher.synchronises()
  await expect(screen.getByText('Congratulations, your application is synced')).toBeVisible()
  await teacher.button('Close').tap()
  await teacher.standsOn('DashboardNew')
})

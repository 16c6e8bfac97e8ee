/*
 * Gives tests, homework, quizzes and placement tests to students, groups and classes, and compares
 * several of the results with what the school has stored. The tests share one order: open the page
 * of the work, set the period, choose who gets it, then assign and read the message. The last test
 * is about layout instead: it checks that a focused control stays visible between the header and
 * the action bar.
 */
import { expect, switches, test } from './teacher'

test.use({ classOnDevice: 'VII' })

/**
 * Besides a plain name there is one with an apostrophe and one in Devanagari, so quoting and
 * encoding are tested on the way to the school and back.
 */
const STUDENTS = ['Ananya Iyer', "Rohan D'Souza", 'प्रिया शर्मा']

/**
 * The values that `AssignActivity` is opened with directly, without the way there through the app.
 */
const homework = {
  ...{ ClassId: 17, ClassSectionId: 17901, subjectId: 1701, planClassId: 1701, previousPageName: 'Activities' },
  ...{
    launchOrAssign: 2,
    inClassScType: 'Assignment',
    assetid: 170170001,
    lessonPlanAssetId: 170170001,
    resName: 'A week of temperatures',
  },
}

// Registers the same test once for each time zone.
for (const timezoneId of ['Asia/Kolkata', 'America/New_York'])
  test.describe(`on a device in ${timezoneId}`, () => {
    test.use({ timezoneId })

    test('a teacher gives a test to three students, at the second attempt', async ({ teacher }) => {
      const { assign, testLists, screen } = teacher
      await testLists.opensTestsOf('Science')
      await testLists.taps('Assign', 'Test: Nutrition in Plants')
      await assign.setsPeriod()
      // The name of the zone appears only where the device's own differs: none in Kolkata, one in
      // New York.
      await expect(screen.getByText('India Standard Time')).toHaveCount(timezoneId === 'Asia/Kolkata' ? 0 : 1)
      await assign.ticks(...STUDENTS)

      await teacher.meets({ fault: 'serverError', operation: 'Assign', once: true })
      await assign.assigns('No network connection please try again later')
      // Nothing is ticked again before the second attempt, so the selection has to outlast the
      // failed one.
      await expect(screen.getByText('3 of 8 selected')).toBeVisible()
      await assign.assigns('Test assigned successfully')
      await teacher.standsOn('Tests')
      expect(await assign.findsAtSchool('Test', '17901', '1702100')).toMatchObject({
        name: 'Test: Nutrition in Plants',
        students: STUDENTS,
      })
    })
  })

test('a teacher gives homework to two groups of another section, but not twice', async ({ teacher }) => {
  const { assign } = teacher
  // Both rounds send the same homework; only the expected outcome differs.
  for (const outcome of ['Assignment assigned successfully', 'Assignment already assigned']) {
    await teacher.opensPage('AssignActivity', { keys: homework })
    await assign.setsPeriod()
    await assign.choosesSection('VII-B')
    await assign.choosesTab('Select Group')
    await assign.ticks('Kaveri House', 'Tunga House')
    await assign.assigns(outcome)
    // Success leads to `previousPageName`, which is `Activities`, while a refusal leaves the
    // teacher on the form.
    await teacher.standsOn(outcome.includes('already') ? 'AssignActivity' : 'Activities')
  }
  await expect(assign.checkBox('Tunga House')).toBeChecked()
  // Counted after the second round, so the refused attempt must not have changed the 40 students.
  expect((await assign.findsAtSchool('Assignment', '17902', '1701100')).students).toHaveLength(40)
})

test('a teacher gives a quiz to a class', async ({ teacher }) => {
  const { assign, testLists } = teacher
  await testLists.opensFromMenu('Leaderboard Quiz', 'LeaderboardQuiz')
  await testLists.taps('Assign', 'Kitchen Science Challenge')
  await assign.setsPeriod()
  await assign.ticks('Class - VII-B')
  await assign.assigns('Quiz assigned successfully')
  await expect(testLists.card('Kitchen Science Challenge')).toContainText('Class: VII-B')
})

test('a teacher assigns a placement test and sets when its report is published', async ({ teacher }) => {
  const { assign, testLists } = teacher
  await testLists.opensFromMenu('Assessments', 'AssessmentsTests')
  await testLists.taps('Assign', 'Class VII Placement Test')
  await assign.setsPeriod()
  await assign.ticks('Class - VII - B')
  await assign.assigns('Test assigned successfully')

  await testLists.taps('Publish', 'Class VII Placement Test')
  await teacher.standsOn('PublishPT')
  await teacher.button('Class - VII - B').tap()
  await assign.fills('Start Date', '2090-03-12')
  await assign.fills('Start Time', '09:00')
  // Without `exact`, Playwright accepts any button whose name contains the word.
  await teacher.screen.getByRole('button', { name: 'Publish', exact: true }).tap()
  await teacher.reads('Report published successfully')
  // Opening the page again shows that the date was kept: 2090-03-12 at 09:00 is displayed as
  // 12/03/2090 09:00 AM.
  await testLists.taps('Publish', 'Class VII Placement Test')
  await expect(teacher.button('Class - VII - B')).toContainText('12/03/2090 09:00 AM')
})

test.describe('with the classic theme and without groups', () => {
  // The later property wins, so groups are off whatever `switches.classroom` says.
  test.use({ classOnDevice: 'none', settings: { ...switches.classroom, isGroupManagement: false } })

  test('a teacher gives homework to the whole section', async ({ teacher }) => {
    await teacher.opensPage('AssignActivity', { keys: homework })
    await teacher.assign.setsPeriod()
    // Nobody is ticked here; without groups the work goes to all 8 students of the section.
    await teacher.assign.assigns('Assignment assigned successfully')
    expect((await teacher.assign.findsAtSchool('Assignment', '17901', '1701100')).students).toHaveLength(8)
  })
})

test('on an enlarged screen, no bar lies over the control that gets the focus', async ({ teacher, page }) => {
  await page.setViewportSize({ width: 683, height: 384 })
  await teacher.testLists.opensTestsOf('Science')
  await teacher.testLists.taps('Assign', 'Test: Heat')
  await teacher.standsOn('AssignActivity')
  const [count, covered] = await teacher.screen.locator('html').evaluate(root => {
    // If a bar is missing, its edge is `NaN`. Comparisons with that are false, so every control
    // then counts as covered and the test fails instead of passing unnoticed.
    const edgeOf = (bar: string, edge: 'top' | 'bottom') => root.querySelector(bar)?.getBoundingClientRect()[edge] ?? Number.NaN
    const [top, bottom] = [edgeOf('.header', 'bottom'), edgeOf('.action-bar', 'top')]
    const controls = [...root.querySelectorAll<HTMLElement>('main :is(button, input, select):not(:disabled, .action-bar *)')]
    // The focus goes down the page and up again, because a control scrolled into view from above
    // can end under the other bar than one reached from below.
    const covered = [...controls, ...controls.toReversed()].filter(control => {
      control.focus()
      const box = control.getBoundingClientRect()
      // With a header ending at 60 and a bar starting at 320, a control from 300 to 340 counts as
      // covered, since 340 is more than 320.
      return !(box.top >= top && box.bottom <= bottom)
    })
    return [controls.length, covered.map(({ ariaLabel, textContent }) => ariaLabel ?? textContent.trim())] as const
  })
  // An empty list of controls would have nothing covered, so the count guards the next check.
  expect(count).toBeGreaterThan(5)
  expect(covered).toEqual([])
})

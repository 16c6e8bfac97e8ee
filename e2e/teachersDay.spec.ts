// Whole days on one school, which prove that the areas fit together. Each area's own journeys go into its details.
import { DAY, sortableTime } from '../school/platformTime'
import { studentNames } from '../school/world/rosters'
import { expect, switches, test } from './teacher'

// The steps build on each other: the test assigned in the third is marked in the fourth and its
// total is checked in the last, so the later ones cannot run alone.
test('a teacher sets up, teaches, assigns a test, and marks it while the network goes', async ({ teacher, page, context }) => {
  const { assign, hub, lessons, resources, review, testLists } = teacher
  // `join()` turns the list into plain text, and the same name then ticks the student, opens the
  // review and finds the row in the hub.
  const [picture, paper, student] = ['Inside the kitchen of a leaf', 'Test: Nutrition in Plants', studentNames(1, 0).join()]
  test.slow()

  await test.step('sign in and set up a class', async () => {
    await teacher.arrives()
    await teacher.setsUpClass('VII')
  })

  await test.step('run a lesson and open a resource', async () => {
    await lessons.opensPlansOf('Science')
    await lessons.previews('How a leaf makes food')
    await lessons.opensStage('Procedure')
    // The first tap only downloads the picture and leaves the teacher on the preview; the second
    // tap, on the same button, opens it.
    await teacher.button(`View ${picture}`).tap()
    await teacher.reads('Content downloaded')
    await teacher.standsOn('LessonPreview')
    await teacher.button(`View ${picture}`).tap()
    // An image that has not loaded has a `naturalWidth` of 0, so this waits for real picture data
    // and not just for the element.
    await expect(resources.viewer.locator('img')).not.toHaveJSProperty('naturalWidth', 0)
    await resources.viewer.getByRole('button', { name: 'Back' }).tap()
    await teacher.goesHome()
  })

  await test.step('assign a test with essays for tomorrow, when the students hand it in', async () => {
    // The first ten characters are the date; with hyphens, as in 2031-05-09, it also fits the ISO
    // time parsed below.
    const tomorrow = sortableTime(Date.now() + DAY)
      .slice(0, 10)
      .replaceAll('/', '-')
    await testLists.opensTestsOf('Science')
    await testLists.taps('Assign', paper)
    await assign.setsPeriod(tomorrow)
    await assign.choosesSection('VII-B')
    await assign.ticks(student)
    await assign.assigns('Test assigned successfully')
    await teacher.standsOn('Tests')
    // Ten o'clock at offset +05:30 is 04:30 UTC, whatever the time zone of the machine that runs
    // the test.
    await teacher.waitsUntil(Date.parse(`${tomorrow}T10:00+05:30`))
    await teacher.goesHome()
  })

  // The step passes on its return value, the total that the school must report after the restart.
  const total = await test.step('find it in the hub, and mark it while the network goes', async () => {
    await hub.lists('Science', 'VII-B')
    await hub.opens(paper, 'ManageTestScheduleUser')
    await review.opens(student)
    // Read before the mark is typed, so that 1.5 can be added to it. The sum holds only if the
    // question had no marks yet.
    const before = await review.total()
    await review.choosesTab('Evaluate')
    // Offline from here, so leaving the review can only keep the mark on the device, which the hub
    // shows as not sent.
    await context.setOffline(true)
    await review.typesMarks('1.5')
    await review.tapsAndAgrees('Exit')
    await teacher.standsOn('ManageTestScheduleUser')
    await expect(hub.student(student)).toContainText('Not sent yet')
    return before + 1.5
  })

  await test.step('restart, and read the mark in what the school reports', async () => {
    // Still offline: the pending evaluation must outlive the reload before the network comes back.
    await page.reload()
    await expect(teacher.button('1 evaluation not sent yet')).toBeVisible()
    await context.setOffline(false)
    // Once the notice is gone the mark has been sent, so the pages opened next can show the
    // school's figures.
    await expect(teacher.button('not sent yet')).toBeHidden()
    await hub.lists('Science', 'VII-B')
    await hub.opens(paper, 'ManageTestScheduleUser')
    // Only the classic theme has a way to this page.
    await teacher.opensPage('TestDetailReport', { keys: { testAction: 'report' } })
    // A total of 9 is expected as `9.00/35.50`.
    await expect(hub.student(student)).toContainText(`${total.toFixed(2)}/35.50`)
  })
})

test.describe('with the classroom switches', () => {
  test.use({ classOnDevice: 'none', settings: switches.classroom })

  test('a teacher holds a quiz from the timetable, marks an assignment with rubrics and reads the reports', async ({ teacher }) => {
    const { evaluation, hub, quiz, screen, testLists, timetable } = teacher
    const [assignment, student] = ["Grandmother's recipe for twelve", 'Zoya Ansari']
    test.slow()

    await test.step('take a class from the timetable, and hold a quiz', async () => {
      await timetable.opens()
      await timetable.takesClass('VII-A')
      await quiz.launches()
      await teacher.button('End Quiz').tap()
      await quiz.hasResults()
      await teacher.button('View Report').tap()
      await teacher.button('Student Wise Report').tap()
      await quiz.listsSubmissions(7)
      // One step back for each of the two reports opened, then out of the quiz to the timetable it
      // was launched from.
      await teacher.button('Back').tap()
      await teacher.button('Back').tap()
      await teacher.button('Exit').tap()
      await teacher.standsOn('ScheduleDay')
      await teacher.button('Back').tap()
    })

    await test.step('mark an assignment with rubrics', async () => {
      await timetable.listsWork('VII-A', 'Mathematics')
      await screen.getByRole('tab', { name: 'Homeworks Assigned' }).tap()
      await hub.opens(assignment, 'ManageAssignScheduleUser')
      await evaluation.opens(student)
      await evaluation.grades({ Method: 'Good' })
      await teacher.standsOn('AssignmentEvaluation')
      await evaluation.marks('17.5', 'Much better.')
      // The field must show the typed 17.5 with two decimals, the form in which the class report
      // shows it again.
      await expect(screen.getByLabel('Enter Marks')).toHaveValue('17.50')
      await teacher.standsOn('AssignmentEvaluation')
      await teacher.button('Exit').tap()
      await teacher.standsOn('ManageAssignScheduleUser')
    })

    await test.step('read the mark in the class reports', async () => {
      await testLists.opensFromMenu('Class Reports', 'ReportsLandingPage')
      await testLists.chooses('Class', 'VII-A')
      await teacher.standsOn('ReportsLandingPage')
      await testLists.chooses('Subject', 'Mathematics')
      await teacher.button('Assignment Report').tap()
      await teacher.button(assignment).first().tap()
      await teacher.standsOn('AssignmentDetailReport')
      await expect(hub.student(student)).toContainText('17.50')
    })
  })
})

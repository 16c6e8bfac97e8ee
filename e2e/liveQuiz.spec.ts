/*
 * These tests follow a class quiz from its launch to its reports, and check each way in which it
 * can end: by the button, by the button without a connection, after a reload, and by the clock.
 * The reports are compared with one another, as they count the same students. Recorders of
 * messages are started before the page loads whose connection they read.
 */
import { expect, switches, test } from './teacher'

test.use({ classOnDevice: 'none', settings: switches.classroom })

test('a quiz fills the chart, and End Quiz leads to its three reports', async ({ teacher }) => {
  const { quiz, screen, button } = teacher
  await teacher.timetable.takesClass('VII-A')
  await quiz.launches()
  await expect(screen.getByRole('img', { name: 'Attempted, Q12: 5', exact: true })).toBeAttached()
  // While the quiz runs, neither its report nor the attendance can be opened.
  await expect(button('View Report')).toBeDisabled()
  await expect(teacher.liveClass.tab('Attendance')).toBeDisabled()

  await button('End Quiz').tap()
  await teacher.reads('7/7 Student(s) have submitted the test')
  await quiz.hasResults()
  await button('View Report').tap()

  await button('Test Summary Report').tap()
  // `toHaveText` compares the whole text, so 'Not Attempted 10' would fail. The one student here
  // is not among the 7 who submitted, and is the one absent in the next report.
  await expect(screen.getByRole('listitem').filter({ hasText: 'Not Attempted' })).toHaveText('Not Attempted 1')
  await button('Back').tap()

  await button('Question Wise Report').tap()
  await button('Question 3').tap()
  await expect(screen.getByText('No. of Students Absent: 1')).toBeVisible()
  await teacher.liveClass.tab('Details').tap()
  await expect(screen.getByRole('list', { name: 'Partially Correct' }).getByRole('listitem')).toHaveCount(3)
  await teacher.liveClass.tab('View Questions').tap()
  await expect(screen.getByText('Water enters a plant')).toBeVisible()
  await button('Question 12').tap()
  await teacher.liveClass.tab('Details').tap()
  await expect(screen.getByRole('list', { name: 'Wrong' })).toHaveText('--')
  // Agrees with the chart above, where 'Q12: 5' counted five attempts. All five wait for a mark,
  // so the list of wrong answers shows only '--'.
  await expect(screen.getByRole('list', { name: 'Not Marked Yet' }).getByRole('listitem')).toHaveCount(5)
  await button('Back').tap()

  await button('Student Wise Report').tap()
  await quiz.listsSubmissions(7)
  // A locator is looked up anew at each use, so it also finds the button after the return from the
  // review. `disabled: false` leaves out entries that cannot be evaluated.
  const lastStudent = screen.getByRole('button', { name: /^Evaluate/, disabled: false }).last()
  await lastStudent.tap()
  await teacher.standsOn('Review')
  await expect(button('Menu')).toHaveCount(0)
  await button('Exit').tap()
  await teacher.standsOn('TeachingConectResoursceSharing')
  await quiz.listsSubmissions(7)
  // The last entry is taken because it shows whether the list returns to the place where it was
  // left, and not to its top.
  await expect(lastStudent).toBeInViewport()
  await button('Back').tap()
  await button('Back').tap()
  await expect(button('Report Class Quiz')).toBeVisible()
})

test('an End Quiz without a connection is carried out when it returns', async ({ teacher }) => {
  const { quiz, liveClass, button } = teacher
  await teacher.timetable.takesClass('VII-A')
  await quiz.launches()
  await teacher.meets({ fault: 'offline', operation: 'classroom' })
  // Waits until the app has noticed the loss, so that End Quiz is surely tapped without a
  // connection.
  await liveClass.connectionIs('offline')
  await button('End Quiz').tap()
  await liveClass.cannotReachStudents()
  await expect(button('View Report')).toBeDisabled()

  // Lifts the fault. End Quiz is not tapped again, so the results can only come from the first
  // tap.
  await teacher.meets()
  await quiz.hasResults()
})

test('a reload finds the running quiz, and starts nothing again', async ({ teacher }) => {
  const { quiz, page } = teacher
  await teacher.timetable.takesClass('VII-A')
  await quiz.launches()
  // Started after the launch, as the launch itself would otherwise break the last expectation of
  // this test.
  const sent = quiz.recordsNextConnection()
  await page.reload()
  await teacher.timetable.takesClass('VII-A')
  await quiz.hasAnswers()
  await teacher.button('End Quiz').tap()
  await quiz.hasResults()
  expect(sent()).toContain('exitClassQuiz')
  expect(sent()).not.toMatch(/startSchedule|launchClassQuiz/)
})

test('the quiz ends by itself shortly before the class does', async ({ teacher }) => {
  await teacher.timetable.takesClass('VII-A')
  await teacher.quiz.launches()
  // The period still has time left and nobody taps End Quiz, so the quiz has to end by the clock.
  await teacher.quiz.periodHasLeft(90)
  await teacher.reads('InClass Test Ended')
  await teacher.quiz.hasResults()
})

test('a class that ends during the quiz ends the quiz first', async ({ teacher }) => {
  // Only a connection that opens later is recorded, hence the reload before the class is taken.
  const sent = teacher.quiz.recordsNextConnection()
  await teacher.page.reload()
  await teacher.timetable.takesClass('VII-A')
  await teacher.quiz.launches()
  // A negative value puts the clock past the end of the period, so the quiz and the class are both
  // due to end. The quiz has to go first.
  await teacher.quiz.periodHasLeft(-60)
  await expect.poll(sent).toMatch(/exitClassQuiz.*stopSchedule/)
})

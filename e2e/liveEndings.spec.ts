/*
 * These tests interrupt a class and check how it is brought to its end: after a reload, after the
 * period is over, from another section, or after results failed to arrive. Where messages matter,
 * a recorder is started before the page loads again, and one regular expression then checks both
 * the messages and their order. The last test instead follows the previews of a class there and
 * back.
 */
import { expect, switches, type Teacher, test } from './teacher'

test.use({ classOnDevice: 'none', settings: switches.classroom })

/** Closes the app, and opens it again after the period has ended. */
async function returnsAfterTheBell({ page, quiz, waitsUntil }: Teacher): Promise<void> {
  // The end is read while the app is still open; the next line takes the app away.
  const end = await quiz.periodEnd()
  await page.goto('about:blank')
  // The period ends while the page is blank, so no code of the app can react at that moment. Only
  // the next start can.
  await waitsUntil(end + 60_000)
  await page.goto('/')
}

/** Starts the class, and leaves its students locked. */
async function locksStudents({ timetable, liveClass, button }: Teacher): Promise<void> {
  await timetable.takesClass('VII-A')
  await liveClass.hasStarted()
  await liveClass.opensEyesOnTeacher()
  await liveClass.switchesEyes('ON')
  // A disabled Exit shows that the lock has taken effect. Without this wait, a test could reload
  // before the students are locked.
  await expect(button('Exit')).toBeDisabled()
}

test('students who were left locked are freed once the app is open again, and their class stops', async ({ teacher }) => {
  await locksStudents(teacher)
  // Has to come before the app is opened again, as the connection of that start is the one to be
  // read.
  const sent = teacher.quiz.recordsNextConnection()
  await returnsAfterTheBell(teacher)
  // `[^}]*` allows no closing brace between the id and "stopSchedule", so both have to stand in
  // the same object, after the message that frees the students.
  await expect.poll(sent).toMatch(/"subAction":"end".*"scheduleDetailId":"\d+"[^}]*"stopSchedule"/)
})

test('Exit frees students who were locked before a reload', async ({ teacher }) => {
  const { liveClass, page, button } = teacher
  await locksStudents(teacher)
  const sent = teacher.quiz.recordsNextConnection()
  await page.reload()
  await teacher.timetable.takesClass('VII-A')
  await liveClass.hasStarted()
  await button('Exit').tap()
  await teacher.standsOn('Dashboard')
  // Read once and not polled: both messages have to be out by the time the Dashboard shows.
  expect(sent()).toMatch(/"subAction":"end".*stopSchedule/)
})

test('results that could not be fetched at Exit are fetched when the period is opened again', async ({ teacher }) => {
  const { quiz, liveClass, button, screen } = teacher
  await teacher.timetable.takesClass('VII-A')
  await quiz.launches()
  // Set before Exit, so that fetching the results fails while leaving the class still works.
  await teacher.meets({ fault: 'offline', operation: 'TestReviews' })
  await button('Exit').tap()
  await teacher.standsOn('Dashboard')
  await teacher.meets()
  await teacher.timetable.takesClass('VII-A')
  await liveClass.hasStarted()
  await screen.getByRole('navigation', { name: 'Stages' }).getByRole('button').nth(2).tap()
  // The quiz was not launched again, so a report here can only come from results fetched after the
  // fault was lifted.
  await button('Report Class Quiz').tap()
  await expect(button('Test Summary Report')).toBeVisible()
})

test('Exit ends the quiz of another section before its class', async ({ teacher }) => {
  const { quiz, liveClass, page, button } = teacher
  await teacher.timetable.takesClass('VII-A')
  await quiz.launches()
  const sent = quiz.recordsNextConnection()
  await page.reload()
  // The quiz was started in VII-A, and the page has been reloaded since. Exit in VII-B must still
  // know of it.
  await teacher.timetable.takesClass('VII-B')
  await liveClass.hasStarted()
  await button('Exit').tap()
  await teacher.standsOn('Dashboard')
  // `[^{]*` lets no new object begin between the section and its command, so both commands have to
  // belong to VII-A, the quiz first.
  expect(sent()).toMatch(/VII-A[^{]*exitClassQuiz.*VII-A[^{]*stopSchedule/)
})

test('the previews of a class lead only back to it, also without a network', async ({ teacher }) => {
  const { liveClass, screen, button, page } = teacher
  await teacher.timetable.takesClass('VII-A')
  await liveClass.hasStarted()
  await screen.getByRole('navigation', { name: 'Stages' }).getByRole('button').nth(2).tap()
  await button('View Class Quiz').tap()
  await teacher.standsOn('instruction')
  await expect(button('Menu')).toHaveCount(0)
  await button('Start').tap()
  await teacher.standsOn('PreviewTest')
  await expect(button('Menu')).toHaveCount(0)
  // Cut off at the deepest preview, so both steps back have to work with what is already on the
  // device.
  await page.context().setOffline(true)
  await button('Back').tap()
  await teacher.standsOn('instruction')
  await button('Close').tap()
  await teacher.standsOn('TeachingConectResoursceSharing')
})

/*
 * Two browser tests run a live class through the helpers of `teacher`. The first walks one period
 * from its start to the completed plan, and each step leaves the screen in the state that the next
 * one taps on. The second cuts the connection while the students are locked, and reads the
 * recorded websocket frames to see what goes out when it returns.
 */
import { expect, switches, test } from './teacher'

test.use({ classOnDevice: 'none', settings: switches.classroom })

/**
 * `place` runs from 0 to 7, which gives the eight ids '1790101' to '1790108'. The 'Connected 8'
 * further down depends on this length.
 */
const sectionA = Array.from({ length: 8 }, (_, place) => `179010${place + 1}`)

test('a class from its start to the completed plan, with a resource, a latecomer, a quiz and eyes on teacher', async ({ teacher }) => {
  const { liveClass, screen } = teacher
  await teacher.timetable.takesClass('VII-A')
  await liveClass.hasStarted()

  await teacher.lessons.opensStage('Procedure')
  await liveClass.launches('Questions for the class')
  const { viewer } = teacher.resources
  await expect(viewer.frameLocator('iframe').getByText('Question 1 of')).toBeVisible()
  await viewer.getByRole('button', { name: 'Back' }).tap()

  await liveClass.tab('Attendance').tap()
  // The name of the button carries the state of the student: 'Absent' cannot be tapped, while 'Not
  // Connected' can, and leads to Reconnect.
  await expect(teacher.button('Vikram Shetty Absent')).toBeDisabled()
  await liveClass.studentsOnline(sectionA)
  await teacher.button('Vikram Shetty Not Connected').tap()
  await teacher.button('Reconnect').tap()
  await expect(screen.getByText('Connected 8')).toBeVisible()
  await teacher.standsOn('TeachingConectResoursceSharing')

  // The latecomer takes part in the quiz, but never hands it in.
  await liveClass.tab('Resources').tap()
  await screen.getByRole('navigation', { name: 'Stages' }).getByRole('button').nth(2).tap()
  await liveClass.launches('Class Quiz')
  // Without `exact` the name would match as a part, so 'Not Attempted, Q1: 8' would do as well.
  await expect(screen.getByRole('img', { name: 'Attempted, Q1: 8', exact: true })).toBeAttached()
  await teacher.button('End Quiz').tap()
  await teacher.quiz.hasResults()
  await teacher.button('View Report').tap()
  const reports = {
    'Test Summary Report': 'Not Attempted',
    'Question Wise Report': 'No. of Students Absent',
    'Student Wise Report': 'PASS',
  }
  for (const [report, text] of Object.entries(reports)) {
    await teacher.button(report).tap()
    // A text may occur more than once, also in hidden elements, and an assertion on several
    // matches fails. So the first visible one is taken.
    await expect(screen.getByText(text).filter({ visible: true }).first()).toBeVisible()
    await teacher.button('Back').tap()
  }
  // The Back in the loop returns to the choice of reports; this one leaves that choice.
  await teacher.button('Back').tap()

  await liveClass.opensEyesOnTeacher()
  await liveClass.switchesEyes('ON')
  await expect(teacher.button('Exit')).toBeDisabled()
  // Exit stays disabled as long as the eyes are on the teacher, so they have to be switched off
  // before the class can be left.
  await liveClass.switchesEyes('OFF')
  await teacher.button('Exit').tap()
  await screen.getByRole('checkbox').check()
  await teacher.button('Mark As Complete').tap()
  await teacher.standsOn('Dashboard')
  // Opening the same class a second time shows that its completion was kept.
  await teacher.timetable.takesClass('VII-A')
  await expect(screen.getByRole('region', { name: 'Period' }).getByRole('img', { name: 'Completed', exact: true })).toBeAttached()
})

test('students are freed, and counted anew, when a lost connection returns', async ({ teacher }) => {
  const { liveClass, page } = teacher
  const sent: string[] = []
  // A socket is announced once, when it opens, so this has to be in place before the class starts.
  // A payload is a string or a buffer, hence `String`.
  page.on('websocket', socket => socket.on('framesent', ({ payload }) => sent.push(String(payload))))
  await teacher.timetable.takesClass('VII-A')
  await liveClass.hasStarted()
  await liveClass.opensEyesOnTeacher()
  await liveClass.switchesEyes('ON')
  await expect(teacher.button('Exit')).toBeDisabled()

  await teacher.meets({ fault: 'offline', operation: 'classroom' })
  await liveClass.connectionIs('offline')
  // The students cannot be told now, but Exit must become usable all the same. The message itself
  // is expected after the reconnect.
  await liveClass.switchesEyes('OFF')
  await liveClass.cannotReachStudents()
  await expect(teacher.button('Exit')).toBeEnabled()

  await teacher.meets()
  await liveClass.connectionIs('online')
  await expect.poll(() => sent.join()).toContain('"subAction":"end"')
  await expect.poll(() => sent.join()).toContain('activeUsers')
  // `sent` reaches back to the start of the test. The check comes after both polls, when the
  // frames of the reconnect are known to be in it.
  expect(sent.join()).not.toContain('startSchedule')
})

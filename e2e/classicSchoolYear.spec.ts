/*
 * Fills a device with one school year, changes the data at the school, and checks after
 * synchronising that the app shows the new state. The steps build on each other: the old work must
 * be gone, the corrected test and lesson must appear, and a student who joined must be able to get
 * work and turn up in its report. The texts and the name given to `teacher.changes` are the ones
 * looked for later.
 */
import { expect, switches, test } from './teacher'

test.use({ classOnDevice: 'none', settings: switches.classroom })

test('with the classic theme, a teacher finds everything as the school has it after a change of school year', async ({ teacher }) => {
  const { assign, button, liveClass, player, screen, standsOn, testLists, timetable } = teacher
  const [title, homework, newcomer] = ['Test: Nutrition in Plants', 'How Computers Count: explain it at home', 'Yamini Zutshi']
  // Triples the time limit, since the whole story runs as one test.
  test.slow()

  async function opensCatalogue(subject: string, type: string) {
    await testLists.opensFromMenu('Assign Work', 'TopicCurriculumPrompt')
    // The entries keep the order in which they are written, so the class is chosen before the
    // subject and the subject before the type. Each choice waits for the page before the next one.
    for (const [picker, label] of Object.entries({ Class: 'VII-A', Subject: subject, Type: type })) {
      await testLists.chooses(picker, label)
      await standsOn('TopicCurriculumPrompt')
    }
  }

  async function choosesFromMenu(asset: string, entry: string) {
    await button(`Actions for ${asset}`).first().tap()
    await screen.getByRole('dialog').getByRole('button', { name: entry }).tap()
  }

  // Without this step the device would hold nothing old, and the later check that last year's work
  // is gone would prove nothing.
  await test.step('fill the device with last year', async () => {
    await timetable.listsWork('VII-A', 'Science')
    await expect(screen.locator('.work-card').first()).toBeVisible()
    await opensCatalogue('Science', 'Test')
    await expect(screen.getByRole('listitem').filter({ hasText: title })).toContainText('Assigned')
    await button('Back').tap()
  })

  // These changes come after the device has been filled and before it synchronises, so it holds
  // outdated data at that moment.
  await teacher.changes('schoolYear')
  await teacher.changes('newStudent', { sectionId: '17901', name: newcomer })
  await teacher.changes('test', { testId: '170201701', text: 'Through what does a leaf breathe?' })
  await teacher.changes('lesson', { lessonId: '170201501', text: 'Look at the roots first.' })

  await test.step("synchronise, and find last year's work gone", async () => {
    await standsOn('Dashboard')
    await timetable.synchronises()
    await timetable.listsWork('VII-A', 'Science')
    await expect(screen.getByText('No pending work to show')).toBeVisible()
  })

  await test.step('preview the corrected test', async () => {
    await opensCatalogue('Science', 'Test')
    await choosesFromMenu(title, 'Preview')
    await player.starts()
    // The device has already shown this test in last year's catalogue, so the new wording proves
    // that the corrected one is used.
    await expect(screen.getByText('Through what does a leaf breathe?')).toBeVisible()
    await player.control('Exit').tap()
  })

  await test.step('give work in the new subject to the student who has joined', async () => {
    await standsOn('TopicCurriculumPrompt')
    await opensCatalogue('Computer Science', 'Assignment')
    await choosesFromMenu(homework, 'Assign')
    await standsOn('Adduser')
    const period = { 'Start Date': '2090-03-05', 'Start Time': '09:05', 'End Date': '2090-03-05', 'End Time': '16:30' }
    for (const [label, value] of Object.entries(period)) await assign.fills(label, value)
    // The student joined after the device was first filled, so this box can be found only if the
    // list of students is up to date.
    await assign.checkBox(newcomer).check()
    await button('Assign').tap()
    await teacher.reads('1 Student(s) have been assigned')
    await standsOn('ManageTest')
  })

  await test.step('read its report', async () => {
    await testLists.opensFromMenu('Class Reports', 'ReportsLandingPage')
    await testLists.chooses('Class', 'VII-A')
    await standsOn('ReportsLandingPage')
    await testLists.chooses('Subject', 'Computer Science')
    await button('Assignment Report').tap()
    await button(homework).tap()
    await standsOn('AssignmentDetailReport')
    // The report has to know both the new subject and the new student.
    await expect(screen.getByRole('rowheader', { name: newcomer })).toBeVisible()
  })

  await test.step('teach the corrected lesson', async () => {
    await teacher.opensPage('Dashboard')
    await timetable.takesClass('VII-A')
    await liveClass.hasStarted()
    // The sentence comes from the change to the lesson above, so an older copy of the lesson would
    // fail here.
    await expect(screen.getByText('Look at the roots first.')).toBeVisible()
  })
})

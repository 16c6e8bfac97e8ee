/*
 * Takes one test from the catalogue through its assignment, a change of its students, and a last
 * look without a network. After both assignments the message on the screen is compared with what
 * `findsAtSchool` returns. The offline step relies on the catalogue having been opened online
 * earlier in the same test.
 */
import { expect, switches, test } from './teacher'

test.use({ classOnDevice: 'none', settings: switches.classroom, timezoneId: 'America/New_York' })

test('a teacher assigns a test from the catalogue, changes its students, and finds it assigned offline', async ({ teacher }) => {
  const { screen, button, assign, standsOn, reads } = teacher
  const title = 'Quick check: Integers'
  const row = screen.getByRole('listitem').filter({ hasText: title })
  const leavesFor = (text: string) => reads(text).then(() => standsOn('ManageTest'))

  await teacher.opensPage('LearningTools')
  await teacher.testLists.opensFromMenu('Assign Work', 'TopicCurriculumPrompt')
  await teacher.testLists.chooses('Class', 'VII-A')
  await standsOn('TopicCurriculumPrompt')
  await teacher.testLists.chooses('Subject', 'Mathematics')
  await screen.getByRole('button', { name: 'Integers', exact: true }).tap()
  await standsOn('TopicCurriculumPrompt')
  await assign.choosesTab('Self-Created')
  await button(`Actions for ${title}`).tap()
  await screen.getByRole('dialog').getByRole('button', { name: 'Assign' }).tap()

  await standsOn('Adduser')
  const period = { 'Start Date': '2090-03-05', 'Start Time': '09:05', 'End Date': '2090-03-05', 'End Time': '16:30' }
  for (const [label, value] of Object.entries(period)) await assign.fills(label, value)
  for (const name of ['Ananya Iyer', 'Zoya Ansari']) await assign.checkBox(name).check()
  await button('Assign').tap()
  await leavesFor('2 Student(s) have been assigned')
  const schedule = await assign.findsAtSchool('Test', '17901', '1701100')
  expect(schedule).toMatchObject({ name: title, students: ['Ananya Iyer', 'Zoya Ansari'] })

  // The label shows the 09:05 that was typed, on 5 March 2090, although the device is set to New
  // York: the time must not shift between zones.
  await button('Actions for the schedule from 05/03/2090 09:05:00 AM').tap()
  await button('Add Students').tap()
  await standsOn('ManageAddUser')
  await expect(screen.getByLabel('Start Time')).toHaveValue('09:05')
  await assign.checkBox('Zoya Ansari').uncheck()
  // One student leaves and two join, so 2 - 1 + 2 gives the 3 of the message.
  for (const name of ['kabir khan', 'Vikram Shetty']) await assign.checkBox(name).check()
  await button('Assign').tap()
  await leavesFor('3 Student(s) have been assigned')
  // `toEqual` wants the exact list, so Zoya must be gone and Ananya, whose box was not touched,
  // must remain.
  expect((await assign.findsAtSchool('Test', '17901', '1701100')).students).toEqual(['Ananya Iyer', 'kabir khan', 'Vikram Shetty'])

  await teacher.meets({ fault: 'offline' })
  await teacher.opensPage('TopicCurriculumPrompt')
  await expect(row).toContainText('Assigned 1')
})

/*
 * Plays a teacher who evaluates homework that was handed in. One test grades a resubmission, marks
 * it offline and reloads the app, and expects the marks to wait on the device until the network is
 * back. The other opens the attachments of a hand-in full of scripts and markup, and expects to
 * stay in the same page and window.
 */
import { expect, test } from './teacher'

test.use({ classOnDevice: 'VII' })

const course = { ClassSectionId: 17901, subjectId: 1701100 }

test('a resubmission is graded, marked without a network, and reaches the school after a restart', async ({ teacher, page, context }) => {
  const { hub, evaluation, screen } = teacher
  await hub.lists('Mathematics')
  await teacher.opensPage('ManageAssignScheduleUser', { keys: { ...course, AssignmentId: 8202 } })
  await evaluation.opens('Zoya Ansari')
  await screen.getByRole('tab', { name: 'History' }).tap()
  await expect(screen.getByLabel('Teacher remarks')).toHaveValue('Please show each step of your working.')
  await evaluation.grades({ Method: 'Good' })
  await teacher.reads('Assignment graded successfully')
  await teacher.standsOn('AssignmentEvaluation')

  await context.setOffline(true)
  await evaluation.marks('17.5', 'Much better.')
  await teacher.reads('to be sent later')
  await page.reload()
  await teacher.standsOn('DashboardNew')
  await teacher.opensPage('ManageAssignScheduleUser', { keys: course })
  // The reload has cleared the memory of the page and there is no network, so this state can only
  // come from the device.
  await expect(hub.student('Zoya Ansari')).toContainText('Not sent yet')
  await evaluation.opens('Zoya Ansari')
  await expect(screen.getByLabel('Enter Marks')).toHaveValue('17.50')
  await teacher.button('Exit').tap()
  await teacher.standsOn('ManageAssignScheduleUser')

  await context.setOffline(false)
  // No tap asks for the sending: the list has to change by itself once the network is back.
  await expect(hub.student('Zoya Ansari')).toContainText('PASS')
  await evaluation.opens('Zoya Ansari')
  await teacher.button('Grades').tap()
  await expect(screen.getByRole('radiogroup', { name: 'Method' }).getByRole('radio', { name: 'Good' })).toBeChecked()
})

test('nothing that a hostile student hands in runs in the app', async ({ teacher, page, context }) => {
  const { hub, evaluation, screen } = teacher
  await hub.lists('Mathematics')
  await teacher.opensPage('ManageAssignScheduleUser', { keys: { ...course, AssignmentId: 8203 } })
  await evaluation.opens('Zoya Ansari')
  await expect(screen.getByLabel('Answer')).toHaveValue(/<script>/)
  // Finding the button by this name shows that the markup is displayed as text.
  await teacher.button('<img src=x').tap()
  await teacher.reads('The file you want to open does not exists')

  const viewer = page.getByRole('dialog')
  // The viewers name their way out differently, and `first` avoids an error if several of these
  // buttons are there.
  const closeViewer = () =>
    viewer
      .getByRole('button', { name: /^(Close|OK|Back)$/ })
      .first()
      .tap()
  await teacher.button('page.html').tap()
  await viewer.frameLocator('iframe').getByText('Read on').tap()
  await expect(viewer.frameLocator('iframe').getByText('The second page')).toBeVisible()
  await closeViewer()
  for (const name of ['drawing.svg', 'answer.xml', 'My link']) {
    await teacher.button(name).tap()
    await closeViewer()
  }
  await teacher.standsOn('AssignmentEvaluation')
  // A link or script that opened a window would add a second page.
  expect(context.pages()).toHaveLength(1)
  expect(await page.evaluate(() => localStorage.getItem('wasAttacked'))).toBeNull()
})

/*
 * Walks through an assignment's report and a student's cumulative report, first online and then
 * again with the network gone. The second walk makes the same checks, so it passes only if the
 * first has left the reports on the device.
 */
import { expect, switches, test } from './teacher'

test.use({ classOnDevice: 'none', settings: switches.classroom })

test("a teacher reads an assignment's report and a student's year, and finds both again offline", async ({ teacher }) => {
  const { screen, button, standsOn } = teacher
  // Waits for the named page after the tap, so that the next action can't hit the page before it.
  const opens = (control: string, pageName: string) =>
    button(control)
      .tap()
      .then(() => standsOn(pageName))
  const chooses = (picker: string, label: string, pageName: string) =>
    teacher.testLists.chooses(picker, label).then(() => standsOn(pageName))

  // Starts and ends on `ReportsLandingPage`, which is why it can run twice in a row without any
  // navigation between.
  async function readsReports() {
    await chooses('Class', 'VII-A', 'ReportsLandingPage')
    await chooses('Subject', 'Mathematics', 'ReportsLandingPage')
    await opens('Assignment Report', 'AllReports')
    await expect(screen.getByText('VII-A | Mathematics')).toBeVisible()
    await button('A week of temperatures').first().tap()
    await standsOn('AssignmentDetailReport')
    await expect(screen.getByRole('rowheader', { name: "Rohan D'Souza" })).toBeVisible()
    await opens('Back', 'AllReports')
    await opens('Back', 'ReportsLandingPage')

    await opens('Cumulative Report', 'CumulativeReport')
    await screen.getByRole('combobox', { name: 'Year' }).selectOption({ index: 0 })
    await standsOn('CumulativeReport')
    await chooses('Assessment', 'SA2', 'CumulativeReport')
    await expect(screen.getByText('Total Students: 8')).toBeVisible()
    await opens("Rohan D'Souza", 'CumulativeDetailReport')
    // The `s` flag lets `.` cross line breaks, so name, assessment and result may stand on
    // separate lines but must keep this order.
    await expect(screen.locator('.student-result')).toContainText(/Rohan D'Souza.*SA2.*First Class/s)
    await expect(screen.getByRole('group', { name: 'Mathematics' })).toBeVisible()
    await opens('Back', 'CumulativeReport')
    await opens('Back', 'ReportsLandingPage')
  }

  await teacher.opensPage('LearningTools')
  await teacher.testLists.opensFromMenu('Class Reports', 'ReportsLandingPage')
  await readsReports()
  await teacher.meets({ fault: 'offline' })
  await readsReports()
})

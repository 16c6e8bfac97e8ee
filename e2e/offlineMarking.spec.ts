/*
 * The same test runs for an assignment and for a lab activity: work is downloaded, marked without
 * a network, and must reach the school as it was typed. In between, the app restarts and receives
 * a report with older values, neither of which may replace the waiting evaluation. The steps
 * depend on one another and run in this order. At the end the school is asked directly, so that
 * the screen alone does not decide.
 */
import type { Page } from '@playwright/test'
import { askSchool } from './support/askSchool'
import { expect, switches, test } from './teacher'

test.use({ classOnDevice: 'none', settings: switches.classroom })

/**
 * `type` is the label on the screen, while `kind` builds the names of the elements in requests:
 * 'LabActivity' gives `<LabActivityReports>`.
 */
const kinds = [
  {
    kind: 'Assignment',
    type: 'Assignment',
    title: "Grandmother's recipe for twelve",
    dashboardTab: 'Homeworks Assigned',
    listPage: 'ManageAssignScheduleUser',
    markingPage: 'AssignmentEvaluation',
    scheduleUserId: '820207',
    work: 'Photo.png',
  },
  {
    kind: 'LabActivity',
    type: 'Lab Activity',
    title: 'Folding fractions',
    dashboardTab: 'Lab Activites Assigned',
    listPage: 'ManageLabActScheduleUser',
    markingPage: 'ReviewLabActivity',
    scheduleUserId: '840107',
    work: 'What will we find out?',
  },
] as const

/**
 * Has to be the student behind both values of `scheduleUserId` and behind the `userid` in the
 * request for grades. With another name, the test would mark one student and ask the school about
 * another.
 */
const STUDENT = 'Zoya Ansari'

/** Returns what the school holds for the student: marks, remarks and the names of the chosen levels. */
async function evaluationAtSchool(page: Page, { kind, scheduleUserId }: (typeof kinds)[number]) {
  const course = 'classSectionId="17901" subjectId="1701100"'
  const reports = await askSchool(
    page,
    `<${kind}Reports><${kind}Report userid="501" ${course} Status="all" DaysCount="0"/></${kind}Reports>`,
  )
  const entry = reports.getElementsByTagName('UserDetails').find(each => each.getAttribute('ScheduleUserID') === scheduleUserId)
  const grades = await askSchool(
    page,
    `<Grades><Grade TeacherId="501" userid="1790107" ClassSectionId="17901" SubjectId="1701100" ScheduleUserID="${scheduleUserId}"/></Grades>`,
  )
  // The school lists levels that were not chosen too; only those marked as selected count.
  const levels = grades.getElementsByTagName('Grade').filter(grade => grade.getAttribute('selected') === '1')
  // '17.50' becomes the number 17.5, so the format does not matter. If the entry is missing, the
  // marks are NaN, which equals no typed value, and the caller's poll goes on.
  return {
    marks: Number(entry?.getAttribute('MarksSecured')),
    remarks: entry?.getAttribute('Remarks'),
    levels: levels.map(level => level.getAttribute('name')),
  }
}

for (const each of kinds) {
  const { kind, type, title, dashboardTab, listPage, markingPage, work } = each

  test(`${type}: downloaded work is marked offline, and the school ends with what was typed`, async ({ teacher, page, context }) => {
    // Gives the test three times the usual time, as it restarts the app several times.
    test.slow()
    const { screen, button, standsOn, evaluation, hub } = teacher
    const chooses = (entry: string) => screen.getByRole('dialog').getByRole('button', { name: entry }).tap()
    // The table also has a row for VII-B. Leaving it out makes the button unambiguous.
    const scheduleMenu = screen.getByRole('row').filter({ hasNotText: 'VII-B' }).getByRole('button', { name: 'Actions for the schedule' })

    async function picks(picker: string, label: string, pageName: string) {
      await screen.getByRole('combobox', { name: picker, exact: true }).selectOption({ label })
      await standsOn(pageName)
    }

    async function receivesReports(control: RegExp) {
      // The app may stand on the Dashboard already, so reaching that page proves nothing. The
      // request shows that the reports were really asked for, and the wait begins before the tap.
      const request = context.waitForEvent('request', sent => sent.postData()?.includes(`<${kind}Reports>`) ?? false)
      await screen.getByRole('button', { name: control }).tap()
      await request
      await standsOn('Dashboard')
    }

    async function findsWaitingEvaluation() {
      await screen.getByRole('tab', { name: dashboardTab }).tap()
      await button(`Evaluate & Review: ${title}`).tap()
      await standsOn(listPage)
      // The `s` flag lets the dot cross line breaks, so the mark and its note may stand on
      // different lines.
      await expect(hub.student(STUDENT)).toContainText(/17\.50.*Not sent yet/s)
      await evaluation.opens(STUDENT, markingPage)
      await expect(screen.getByText(work)).toBeVisible()
      await expect(screen.getByLabel('Enter Marks')).toHaveValue('17.50')
      await button('Grades').tap()
      // One level is chosen in each of the two rubrics, Understanding and Method.
      await expect(screen.getByRole('radio', { checked: true })).toHaveCount(2)
    }

    async function restarts() {
      // A reload drops what the app holds in memory, so what is found afterwards was stored on the
      // device.
      await page.reload()
      await standsOn('Dashboard')
    }

    await test.step('download', async () => {
      await picks('Class', 'VII-A', 'Dashboard')
      await picks('Subject', 'Mathematics', 'Dashboard')
      await receivesReports(/^GO$/)
      await teacher.testLists.opensFromMenu('Assign Work', 'TopicCurriculumPrompt')
      await picks('Class', 'VII-A', 'TopicCurriculumPrompt')
      await picks('Subject', 'Mathematics', 'TopicCurriculumPrompt')
      await picks('Type', type, 'TopicCurriculumPrompt')
      await screen.getByRole('button', { name: /^Fractions/ }).tap()
      await button(`Actions for ${title}`).tap()
      await chooses('Manage')
      await standsOn('ManageTest')
      await scheduleMenu.tap()
      await chooses('Download')
      // The network is cut in the next step, so the download has to be complete here.
      await expect(screen.getByText('Downloaded', { exact: true })).toBeVisible()
      await standsOn('ManageTest')
    })

    await test.step('mark and grade without a network', async () => {
      await context.setOffline(true)
      await scheduleMenu.tap()
      await chooses('Evaluate')
      await evaluation.opens(STUDENT, markingPage)
      await evaluation.marks('17.5', 'Much better.')
      // The message has to say that the marks are on the device only, as they could not be sent.
      await teacher.reads(`for ${STUDENT}. Saved on this device`)
      await standsOn(markingPage)
      await evaluation.grades({ Understanding: 'Excellent', Method: 'Fair' })
      await standsOn(markingPage)
    })

    await test.step('restart', async () => {
      // The network is still off here, so the app starts from the device alone.
      await restarts()
      await findsWaitingEvaluation()
    })

    await test.step('receive a report with the older values', async () => {
      // Only these two operations fail, so reports still arrive while the evaluation stays unsent.
      // The faults are set before the network returns, or it could go out at once and there would
      // be no older values to receive.
      await teacher.meets({ fault: 'offline', operation: 'Gradings' }, { fault: 'offline', operation: 'EditReMarkss' })
      await context.setOffline(false)
      await restarts()
      await button('Menu').tap()
      await receivesReports(/^Sync/)
      // The report has brought the school's older values; the waiting marks and levels must still
      // be the ones shown.
      await findsWaitingEvaluation()
    })

    await test.step('upload', async () => {
      await teacher.meets()
      // The restart with all faults lifted has to send the evaluation without any tap by the
      // teacher.
      await restarts()
      const typed = { marks: 17.5, remarks: 'Much better.', levels: ['Excellent', 'Fair'] }
      // Polled, because the upload runs at its own pace after the start. Marks, remarks and levels
      // have to be right in the same answer.
      await expect.poll(() => evaluationAtSchool(page, each)).toEqual(typed)
      await expect(button('not sent yet')).toBeHidden()
    })
  })
}

/*
 * Opens students' results from the hub, changes marks and remarks in the review, and checks the
 * totals that the hub then shows. One test works online and also walks through thirteen questions,
 * one opens an attempt at a practice test, and one enters marks without a network and restarts
 * before they are sent.
 */
import { expect, test } from './teacher'

test.use({ classOnDevice: 'VII' })

const TEST = 'Test: Nutrition in Plants'

test('a teacher looks through all types of questions, marks essays, writes remarks and finds total and result changed', async ({
  teacher,
}) => {
  const { hub, review, screen } = teacher
  await hub.lists('Science')
  await hub.opens(TEST, 'ManageTestScheduleUser')
  await expect(hub.student('Zoya Ansari')).toContainText('7.50/35.50')
  await review.opens('Zoya Ansari')

  // Thirteen questions need twelve steps forward, so the last round does not tap.
  for (let number = 1; number <= 13; number++) {
    await expect(screen.locator('#questionNum')).toHaveText(String(number))
    // A question shows a verdict or the student's answer; one visible match is enough.
    await expect(screen.locator('.verdict-sign.judged, .student-answer').first()).toBeVisible()
    for (const picture of await screen.locator('.question img').all()) await expect(picture).not.toHaveJSProperty('naturalWidth', 0)
    if (number < 13) await teacher.button('Next question').tap()
  }

  // A detour to the profile must come back to the question that was open.
  await teacher.button('My profile').tap()
  await teacher.standsOn('Profile')
  await teacher.button('Close').tap()
  await teacher.standsOn('Review')
  await expect(screen.locator('#questionNum')).toHaveText('13')

  await review.choosesTab('Evaluate')
  // The marks go to questions 1 to 3, and agreeing to each moves on: index 0 leads to question 2.
  for (const [index, marks] of ['2', '3.5', '3'].entries()) {
    await review.typesMarks(marks)
    await review.tapsAndAgrees('Next question')
    await expect(screen.locator('#questionNum')).toHaveText(String(index + 2))
  }
  // Question 4 gets the last mark. Together 2 + 3.5 + 3 + 4 = 12.5, which lifts 7.50 to the 20.00
  // expected below.
  await review.typesMarks('4')
  await review.tapsAndAgrees('Remarks', 'tab')
  await review.typesRemarks("Don't leave the essay for last.")
  await review.tapsAndAgrees('Next student')
  await expect(screen.locator('#StudentName')).toContainText('प्रिया शर्मा')

  await teacher.button('Exit').tap()
  await teacher.standsOn('ManageTestScheduleUser')
  await expect(hub.student('Zoya Ansari')).toContainText('20.00/35.50')

  // A mark that was stored at a change of question goes out when the page is left, without Save or Exit.
  await review.opens('Zoya Ansari')
  await review.choosesTab('Evaluate')
  // Replaces the 2 on question 1 by 1, so 20.00 becomes 19.00.
  await review.typesMarks('1')
  await review.tapsAndAgrees('Next question')
  await expect(screen.locator('#questionNum')).toHaveText('2')
  await teacher.button('Back').tap()
  await teacher.standsOn('ManageTestScheduleUser')
  await expect(hub.student('Zoya Ansari')).toContainText('19.00/35.50')

  await teacher.opensPage('TestDetailReport', { keys: { testAction: 'report' } })
  await expect(hub.student('Zoya Ansari')).toContainText('PASS')
})

test('a practice test is reviewed attempt by attempt', async ({ teacher }) => {
  const { hub, screen } = teacher
  await hub.lists('Mathematics')
  await hub.opens('Practice: Integers and Fractions', 'ManageTestScheduleUser')
  await teacher.button('Attempts: Ananya Iyer').tap()
  await teacher.standsOn('PractiseTestAttemptsDetailPage')
  const lastAttempt = screen.getByRole('row').last()
  // Read before the tap, because the row is gone once the review has opened.
  const rowText = await lastAttempt.textContent()
  await lastAttempt.getByRole('button').tap()
  await teacher.standsOn('Review')
  expect(rowText).toContain(await screen.locator('#MarksObtained').textContent())
  // The list is exact: a practice attempt offers no Evaluate tab.
  await expect(screen.getByRole('tab')).toHaveText(['Review', 'Remarks'])
  await teacher.button('Exit').tap()
  await teacher.standsOn('PractiseTestAttemptsDetailPage')
})

test('marks and remarks survive a lost network, the hub and a restart, and then reach the school', async ({ teacher, page, context }) => {
  const { hub, review, screen } = teacher
  await hub.lists('Science')
  await hub.opens(TEST, 'ManageTestScheduleUser')
  await review.opens('Zoya Ansari')
  const before = await review.total()
  await review.choosesTab('Evaluate')
  // This mark is given online and the 4 that follows offline, so the final total must rise by 5.5.
  await review.typesMarks('1.5')
  await review.tapsAndAgrees('Next question')
  await expect(screen.locator('#questionNum')).toHaveText('2')

  await context.setOffline(true)
  await review.typesMarks('4')
  await review.tapsAndAgrees('Remarks', 'tab')
  // Devanagari, angle brackets and an ampersand must come back unchanged from the school, which
  // fails if they are not escaped properly on the way.
  await review.typesRemarks('बहुत अच्छा. <Keep> it up & on!')
  await review.tapsAndAgrees('Exit')
  await teacher.reads('saved on this device')
  await teacher.standsOn('ManageTestScheduleUser')
  await expect(hub.student('Zoya Ansari')).toContainText('Not sent yet')
  await teacher.button('Back').tap()
  await teacher.standsOn('AssignedDataDetails')
  await expect(teacher.button('1 evaluation not sent yet')).toBeVisible()

  // The reload happens offline, so both the app and the unsent evaluation have to come from the
  // device.
  await page.reload()
  await teacher.standsOn('DashboardNew')
  await expect(teacher.button('1 evaluation not sent yet')).toBeVisible()
  await context.setOffline(false)
  await expect(teacher.button('not sent yet')).toBeHidden()

  // Nothing waits any more, so the hub and the review replace their rows with what the school has.
  await teacher.opensPage('AssignedDataDetails')
  // Without `exact` the name would match any button whose name contains these two letters.
  await screen.getByRole('button', { name: 'Go', exact: true }).tap()
  await teacher.standsOn('AssignedDataDetails')
  await hub.opens(TEST, 'ManageTestScheduleUser')
  await review.opens('Zoya Ansari')
  expect(await review.total()).toBe(before + 5.5)
  await review.choosesTab('Remarks')
  await expect(screen.getByLabel('Student remarks')).toHaveValue('बहुत अच्छा. <Keep> it up & on!')
})

/*
 * Changes the school's data while the device holds class VII, synchronises once, and looks for the
 * new data where a teacher meets it: on the dashboard, in a lesson, among the students and in a
 * test. The changes have to precede the synchronisation, and the offline part has to follow it.
 */
import { expect, test } from './teacher'

test.use({ classOnDevice: 'VII' })

test('after the summer, a synchronisation brings the class as the school has it now', async ({ teacher, page, context }) => {
  const { assign, lessons, player, screen, testLists } = teacher
  await teacher.changes('schoolYear')
  await teacher.changes('newStudent', { sectionId: '17901', name: 'Zoya Khan' })
  await teacher.changes('lesson', { lessonId: '170101501', text: 'Begin with the coldest place that you know.' })
  await teacher.changes('test', { testId: '170101701', text: 'Which of these numbers is the lowest?' })
  await teacher.synchronises()
  await expect(teacher.button('Computer Science')).toBeVisible()

  await lessons.opensPlansOf('Mathematics')
  await lessons.previews('Numbers below zero')
  await expect(lessons.stage).toContainText('Begin with the coldest place that you know.')
  await teacher.goesHome()

  await testLists.opensTestsOf('Mathematics')
  await testLists.taps('Assign', 'Test: Integers')
  await expect(assign.checkBox('Zoya Khan')).toBeVisible()
  await teacher.goesHome()
  await testLists.opensTestsOf('Mathematics')
  await testLists.taps('Preview', 'Test: Integers')
  await player.starts()
  await expect(screen.getByText('Which of these numbers is the lowest?')).toBeVisible()

  await context.setOffline(true)
  // After a reload without a network, the plans of the new subject can only come from what the
  // synchronisation has left on the device.
  await page.reload()
  await teacher.standsOn('DashboardNew')
  await lessons.opensPlansOf('Computer Science')
  await lessons.seesPlans(["Let's begin: How Computers Count"])
})

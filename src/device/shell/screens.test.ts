/*
 * Drives the back stack through page changes and then asks `rewindBackStack` which earlier visit
 * it finds.
 */
import { expect, test } from 'vitest'
import { goBack, openScreen, rewindBackStack } from './screens'

test('the dashboard on which the teacher last stood stays known, however often she goes back and forth behind it', () => {
  for (const page of ['Dashboard', 'DashboardNew', 'ManageTestScheduleUser'] as const) openScreen(page)
  // Each round pushes one entry and pops it again. Eighty pushes would exceed the cap of 50 and
  // drop the dashboards.
  for (let student = 0; student < 40; student++) {
    openScreen('Review')
    openScreen('ManageTestScheduleUser')
  }
  expect(rewindBackStack(['Dashboard', 'DashboardNew'])).toBe('DashboardNew')
})

test('two taps on Back that wait for the same work lead back by one page', async () => {
  for (const page of ['LessonandLearning', 'Tests', 'PreviewTest'] as const) openScreen(page)
  // Lets the queued page change end; until then `goBack` ignores calls.
  await Promise.resolve()
  goBack()
  goBack()
  expect(rewindBackStack(['LessonandLearning', 'Tests'])).toBe('Tests')
})

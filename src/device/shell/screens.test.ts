import { expect, test } from 'vitest'
import { openScreen, rewindBackStack } from './screens'

test('the dashboard on which the teacher last stood stays known, however often she goes back and forth behind it', () => {
  for (const page of ['Dashboard', 'DashboardNew', 'ManageTestScheduleUser'] as const) openScreen(page)
  for (let student = 0; student < 40; student++) {
    openScreen('Review')
    openScreen('ManageTestScheduleUser')
  }
  expect(rewindBackStack(['Dashboard', 'DashboardNew'])).toBe('DashboardNew')
})

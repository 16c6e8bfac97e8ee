import { expect } from '@playwright/test'
import type { AppSteps } from './appSteps'

/** The review of one student's test. */
export function reviewSteps({ page, screen, button, standsOn }: AppSteps) {
  async function choosesTab(name: string) {
    await screen.getByRole('tab', { name }).tap()
    await expect(screen.getByRole('tab', { selected: true })).toHaveText(name)
  }

  return {
    choosesTab,
    total: async () => Number(await screen.locator('#MarksObtained').textContent()),

    /** From a list of students. */
    async opens(studentName: string) {
      await button(`Evaluate: ${studentName}`).tap()
      await standsOn('Review')
    },

    /** Taps a control that asks whether to save, and agrees. */
    async tapsAndAgrees(name: string, role: 'button' | 'tab' = 'button') {
      await screen.getByRole(role, { name, exact: true }).tap()
      await page.getByRole('button', { name: 'Yes' }).tap()
    },

    typesMarks: (marks: string) => screen.getByLabel('Marks obtained:').fill(marks),
    typesRemarks: (remarks: string) => screen.getByLabel('Student remarks').fill(remarks),
  }
}

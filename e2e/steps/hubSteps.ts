import type { PageName } from '../../src/base/pages'
import type { AppSteps } from './appSteps'

/** The hub of pending work and the student lists behind its cards. */
export const hubSteps = ({ screen, button, standsOn }: AppSteps) => ({
  /** From the dashboard to the pending work of a subject. */
  async lists(subject: string, section?: string) {
    await button('Manage Assignment').tap()
    await standsOn('AssignedDataDetails')
    if (section) await screen.getByLabel('Class', { exact: true }).selectOption(section)
    await standsOn('AssignedDataDetails')
    await screen.getByLabel('Subject', { exact: true }).selectOption(subject)
    await screen.getByRole('button', { name: 'Go', exact: true }).tap()
    await screen.getByRole('tablist').waitFor()
    await standsOn('AssignedDataDetails')
  },

  /** Taps the first card with this title. */
  async opens(title: string, pageName: PageName) {
    await screen.locator('.work-card').getByRole('button', { name: title }).first().tap()
    await standsOn(pageName)
  },

  student: (name: string) => screen.getByRole('row').filter({ hasText: name }),
})

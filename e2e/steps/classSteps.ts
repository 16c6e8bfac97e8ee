import { expect } from '@playwright/test'
import type { AppSteps } from './appSteps'

/** Downloading classes, the dashboard and synchronisation. */
export function classSteps({ screen, button, standsOn }: AppSteps) {
  const declinesSurvey = () => button('May be later').tap()

  /** Waits for the dashboard of either theme, and dismisses any pop-up over it. */
  async function reachesDashboard() {
    const dashboard = screen.locator('html[data-state=ready][data-page^=Dashboard]')
    await expect(dashboard).toBeAttached()
    if ((await dashboard.getAttribute('data-page')) === 'DashboardNew') await declinesSurvey()
  }

  return {
    declinesSurvey,
    reachesDashboard,

    /** From the choice of a class to the dashboard, with its pop-ups dismissed. */
    async setsUpClass(name: string) {
      await screen
        .getByRole('listitem')
        .filter({ hasText: `Class ${name}` })
        .getByRole('button')
        .tap()
      await reachesDashboard()
    },

    async goesHome() {
      await button('Morning Bell, home').tap()
      await standsOn('DashboardNew')
    },

    async synchronises() {
      await button('Menu').tap()
      await button('Sync').tap()
    },
  }
}

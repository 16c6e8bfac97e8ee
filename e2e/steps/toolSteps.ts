/*
 * Returns steps built on the page and helpers passed in, so no state is kept here between calls.
 * Opening the tools comes first, then a tab, a download and the viewer; scanning instead loads the
 * app's root with the code in the query.
 */
import { expect } from '@playwright/test'
import type { AppSteps } from './appSteps'

/** Learning tools and scanned codes. */
export function toolSteps({ page, screen, button, standsOn }: AppSteps) {
  const card = (name: string) => screen.getByRole('listitem').filter({ hasText: name })

  return {
    async opensLearningTools() {
      await button('Menu').tap()
      await button('Learning Tools').tap()
      await standsOn('LearningTools')
    },

    choosesTab: (name: string) => screen.getByRole('tab', { name }).tap(),

    async downloads(name: string) {
      await button(name).tap()
      await expect(card(name)).toHaveAttribute('data-download', '1')
    },

    /** Waits until the viewer shows the resource, and closes it. */
    async views(name: string) {
      const viewer = page.getByRole('dialog', { name })
      await expect(viewer).toHaveAttribute('data-state', 'ready')
      await viewer.getByRole('button', { name: 'Back' }).tap()
    },

    scans: (code: string) => page.goto(`/?resource=${code}`),

    // Local storage holds strings, so the flag is compared with 'false'. Polling gives the app
    // time to clear both after a scan.
    hasNoCodePending: () =>
      expect.poll(() => page.evaluate(() => [localStorage.uniqueCode, localStorage.isFromScanned])).toEqual(['', 'false']),
  }
}

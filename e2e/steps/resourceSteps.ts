import { expect, type Locator } from '@playwright/test'
import type { AppSteps } from './appSteps'

/** The subject hub and its list of learning resources. */
export function resourceSteps({ page, screen, button, standsOn }: AppSteps) {
  const viewer = page.locator('dialog.viewer')
  const card = (title: string) => screen.locator('.resource-card').filter({ hasText: title })
  const taps = (title: string) => card(title).getByRole('button').first().tap()
  const hasDownloaded = (title: string) => expect(card(title)).toHaveAttribute('data-download', '1')

  return {
    viewer,
    card,
    taps,
    hasDownloaded,
    sees: (titles: readonly string[]) => expect(screen.locator('.resource-card .title')).toHaveText(titles),
    picks: (label: string) => screen.locator('#Chapter').selectOption({ label }),

    /** From the dashboard through the hub of a subject or theme. */
    async opensListOf(tile: string) {
      await button(tile).first().tap()
      await standsOn('LessonandLearning')
      await button('Learning Resources').tap()
      await standsOn('LearningResourcedata')
    },

    async downloads(title: string) {
      await taps(title)
      await hasDownloaded(title)
    },

    async filtersBy(label: string) {
      await button('Filter').tap()
      await screen.locator('#filters').getByRole('button', { name: label }).tap()
    },

    /** Opens a downloaded card, checks what the viewer shows, and closes it. */
    async opens(title: string, check: (viewer: Locator) => Promise<void>) {
      await taps(title)
      await check(viewer)
      await viewer.getByRole('button', { name: 'Back' }).tap()
    },
  }
}

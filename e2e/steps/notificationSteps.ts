import { expect } from '@playwright/test'
import type { AppSteps } from './appSteps'

/** The list of notifications and the online meetings. */
export function notificationSteps({ screen, button, standsOn }: AppSteps) {
  const entries = screen.locator('.notification-list > li')
  return {
    entries,
    seesUnreadOnBell: (count: string) => expect(button(`Notifications, ${count} unread`)).toBeVisible(),

    /** Scrolls to the end of the list until it has this many entries. */
    scrollsThrough: (count: number) =>
      expect(async () => {
        await entries.last().scrollIntoViewIfNeeded()
        expect(await entries.count()).toBe(count)
      }).toPass(),

    async opens(text: string, pageName: string) {
      await entries.getByRole('button', { name: text }).tap()
      await standsOn(pageName)
    },

    meeting: (title: string) => screen.locator('.meetings > li').filter({ hasText: title }),
  }
}

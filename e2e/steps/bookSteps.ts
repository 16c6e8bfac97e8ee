/*
 * Opens a subject's shelf, downloads books and turns their pages. A card's `data-download`
 * attribute tells when its download is complete, and the book itself is a frame nested inside the
 * screen's frame, so its controls are looked up through `book`.
 */
import { expect } from '@playwright/test'
import type { AppSteps } from './appSteps'

/** The books page and the book player. */
export function bookSteps({ screen, button, standsOn }: AppSteps) {
  const book = screen.frameLocator('#serverData iframe')
  const card = (title: string) => screen.locator('.resource-card').filter({ hasText: title })
  const taps = (title: string) => card(title).locator('.body').tap()
  const isDownloaded = (title: string) => expect(card(title)).toHaveAttribute('data-download', '1')

  return {
    book,
    taps,
    isDownloaded,

    /** From the dashboard to the books of a subject or theme. */
    async opensShelf(subject: string) {
      await button(subject).tap()
      await button('My Book').tap()
      await standsOn('MyBooksData')
    },

    async downloads(title: string) {
      await taps(title)
      await isDownloaded(title)
    },

    // The closing "of" makes the number exact: "Page 1 of" doesn't match "Page 12 of 40".
    isOnPage: (number: number) => expect(book.getByRole('status')).toContainText(`Page ${number} of`),
    turnsPage: () => book.getByRole('button', { name: 'Next page' }).tap(),

    async closesBook() {
      await button('Close').tap()
      await standsOn('MyBooksData')
    },
  }
}

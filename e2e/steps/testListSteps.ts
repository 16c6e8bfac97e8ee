/*
 * Finds tests by the title on their card, and reaches their lists through a subject's hub or the
 * menu. Steps that open a page wait until it is ready; choosing, filtering and tapping a card
 * leave that to the caller.
 */
import { expect } from '@playwright/test'
import type { AppSteps } from './appSteps'

/** The lists of tests, assessments and quizzes. */
export function testListSteps({ screen, button, standsOn }: AppSteps) {
  const card = (title: string) => screen.locator('.resource-card').filter({ hasText: title })

  return {
    card,
    sees: (...titles: string[]) => expect(screen.locator('.resource-card .title')).toHaveText(titles),
    chooses: (picker: string, label: string) => screen.getByRole('combobox', { name: picker, exact: true }).selectOption({ label }),
    taps: (action: string, title: string) => card(title).getByRole('button', { name: action }).tap(),

    /** From the dashboard, through the subject's hub. */
    async opensTestsOf(subject: string) {
      await screen
        .getByRole('button', { name: new RegExp(`^${subject}`) })
        .first()
        .tap()
      await standsOn('LessonandLearning')
      await button('Test').tap()
      await standsOn('Tests')
    },

    async filtersBy(label: string) {
      await button('Filter').tap()
      await button(label).tap()
    },

    async opensFromMenu(entry: string, pageName: string) {
      await button('Menu').tap()
      await button(entry).tap()
      await standsOn(pageName)
    },
  }
}

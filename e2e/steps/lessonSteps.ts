/*
 * Leads from the dashboard through a subject's hub to its lesson plans, and reads the stages and
 * resources of a lesson.
 */
import { expect } from '@playwright/test'
import type { AppSteps } from './appSteps'

/** Lesson plans and the lesson. */
export function lessonSteps({ screen, button, standsOn }: AppSteps) {
  return {
    stage: screen.locator('.stage'),
    // Given a list, `toHaveText` compares the number and the order of the headings too, so a
    // missing or extra plan fails.
    seesPlans: (names: readonly string[]) => expect(screen.locator('.lesson-plans h3')).toHaveText(names),
    seesResources: (names: readonly string[]) => expect(screen.locator('.resource-rows .name')).toHaveText(names),
    opensStage: (title: string) => screen.getByRole('navigation', { name: 'Stages' }).getByRole('button', { name: title }).tap(),

    /** From the dashboard through the hub of a subject. */
    async opensPlansOf(tile: string) {
      // A tile's name can match several buttons, and a tap on more than one match would fail.
      await button(tile).first().tap()
      await standsOn('LessonandLearning')
      await button('Lesson Plans').tap()
      await standsOn('LessonPlans')
    },

    async previews(plan: string) {
      await screen.getByRole('listitem').filter({ hasText: plan }).getByRole('button', { name: 'Preview' }).tap()
      await standsOn('LessonPreview')
    },
  }
}

import { expect } from '@playwright/test'
import type { AppSteps } from './appSteps'
import { liveClassSteps } from './liveClassSteps'
import { schoolSteps } from './schoolSteps'

/** The quiz of the running period "Nutrition in Plants". */
export function quizSteps(app: AppSteps) {
  const { page, screen, button } = app
  const liveClass = liveClassSteps(app)
  const hasAnswers = () => expect(screen.getByRole('img', { name: 'Attempted, Q1: 7', exact: true })).toBeAttached()

  /** When the shown period ends, in milliseconds. */
  const periodEnd = () => page.evaluate(() => Date.parse(`${localStorage.endDate} ${localStorage.endTime} +0530`))

  return {
    hasAnswers,
    periodEnd,
    hasResults: () => expect(button('View Report')).toBeEnabled(),
    listsSubmissions: (count: number) => expect(screen.getByRole('button', { name: /^Evaluate/, disabled: false })).toHaveCount(count),

    /** Launches the quiz in a class that is starting, and waits for the students' answers. */
    async launches() {
      await liveClass.hasStarted()
      await screen.getByRole('navigation', { name: 'Stages' }).getByRole('button').nth(2).tap()
      await liveClass.launches('Class Quiz')
      await hasAnswers()
    },

    /** Returns a function that gives all that has been sent on connections opened from now on. */
    recordsNextConnection() {
      const sent: string[] = []
      page.on('websocket', socket => socket.on('framesent', ({ payload }) => sent.push(String(payload))))
      return () => sent.join()
    },

    /** Moves the school's clock on, and wakes the app as if the phone had been locked meanwhile. */
    async periodHasLeft(seconds: number) {
      await schoolSteps(app).waitsUntil((await periodEnd()) - seconds * 1000)
      await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
    },
  }
}

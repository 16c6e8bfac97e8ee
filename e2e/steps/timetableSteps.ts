import { expect } from '@playwright/test'
import type { AppSteps } from './appSteps'

/** The periods of the classic dashboard and of the timetable page. */
export function timetableSteps({ page, screen, button, standsOn }: AppSteps) {
  const period = (text: string) => screen.locator('.period-entry').filter({ hasText: text })

  /** "Sync" on the classic dashboard, which ends with the timetable. */
  async function synchronises() {
    const download = page.context().waitForEvent('request', request => request.postData()?.includes('GetTimeTables') ?? false)
    await button('Menu').tap()
    await button('Sync').tap()
    await download
    await standsOn('Dashboard')
  }

  return {
    period,
    synchronises,
    takesClass: (section: string) => button(`Take Class: ${section}`).tap(),
    previews: (text: string) => period(text).getByRole('button', { name: 'Preview' }).first().tap(),

    async opens() {
      await button('Menu').tap()
      await button('Timetable').tap()
      await standsOn('ScheduleDay')
    },

    /** Chooses a course on the classic dashboard and taps "GO". */
    async listsWork(section: string, subject: string) {
      await standsOn('Dashboard')
      await screen.getByRole('combobox', { name: 'Class' }).selectOption(section)
      await standsOn('Dashboard')
      await screen.getByRole('combobox', { name: 'Subject' }).selectOption(subject)
      await screen.locator('#topicCurriculamClick').tap()
    },

    /** Moves the end of the running period, and synchronises the classic dashboard so that the device knows of it. */
    async runningPeriodEndsIn(seconds: number) {
      expect((await page.request.post('/school/timetable', { data: { seconds } })).ok()).toBe(true)
      await synchronises()
    },
  }
}

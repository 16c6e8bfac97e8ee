import { expect } from '@playwright/test'
import type { AppSteps } from './appSteps'

interface Fault {
  fault: string
  scheduleUserId?: string
  operation?: string
  milliseconds?: number
  once?: boolean
}

/** Controls of the demo school. */
export const schoolSteps = ({ page }: AppSteps) => ({
  /** Replaces the faults that the school injects for this teacher's device. */
  async meets(...faults: Fault[]) {
    expect((await page.request.post('/school/control', { data: faults })).ok()).toBe(true)
  },

  /** Moves the school's clock on to an instant; once in a journey. */
  async waitsUntil(instant: number) {
    expect((await page.request.post('/school/clock', { data: { minutes: (instant - Date.now()) / 60_000 } })).ok()).toBe(true)
  },
})

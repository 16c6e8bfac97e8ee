import { expect } from '@playwright/test'
import { MINUTE, startOfDay } from '../../school/platformTime'
import type { AppSteps } from './appSteps'

interface Fault {
  fault: string
  scheduleUserId?: string
  operation?: string
  milliseconds?: number
  once?: boolean
}

/** From this long before the school's midnight until this long after it, "today" has no running period that lasts for a journey. */
const AROUND_MIDNIGHT = 15 * MINUTE

/** Controls of the demo school. */
export function schoolSteps({ page }: AppSteps) {
  /** Moves this visitor's clock at the school on, and returns its time. */
  async function advanceClock(milliseconds: number): Promise<number> {
    const reply = await page.request.post('/school/clock', { data: { minutes: milliseconds / MINUTE } })
    expect(reply.ok()).toBe(true)
    return Date.parse(reply.headers().date ?? '')
  }

  return {
    /** What goes wrong from now on between this teacher's device and the school. */
    async meets(...faults: Fault[]) {
      expect((await page.request.post('/school/control', { data: faults })).ok()).toBe(true)
    },

    /** Changes something at the school as a colleague or the office would: one of `school/changes/`, with its details. */
    async changes(change: string, details: Record<string, unknown> = {}) {
      expect((await page.request.post('/school/change', { data: { change, ...details } })).ok()).toBe(true)
    },

    /** Moves the school's clock on to an instant. */
    async waitsUntil(instant: number) {
      await advanceClock(instant - (await advanceClock(0)))
    },

    /** Keeps a journey within one day of the school, whenever it runs. */
    async skipsMidnight() {
      const now = Date.now()
      const clearOfMidnight = startOfDay(now + AROUND_MIDNIGHT) + AROUND_MIDNIGHT
      if (now < clearOfMidnight) await advanceClock(clearOfMidnight - now)
    },
  }
}

import type {} from '@vitest/browser-playwright'
import { afterAll, beforeAll } from 'vitest'
import { cdp } from 'vitest/browser'

/** Runs the tests of this file with the browser in another time zone, such as "America/New_York". */
export function useDeviceTimeZone(timezoneId: string): void {
  beforeAll(async () => {
    await cdp().send('Emulation.setTimezoneOverride', { timezoneId })
  })
  afterAll(async () => {
    await cdp().send('Emulation.setTimezoneOverride', { timezoneId: '' })
  })
}

import { scorm12, scorm2004 } from './runTimes'
import type { UserTrackData } from './UserTrackData'

/**
 * Puts both run-times where content looks for them: on this window, for content that walks up its parents, and on the
 * device's window until this page is left, for content that asks `top`.
 */
export function publishRunTimes(record: UserTrackData): void {
  const runTimes = { API: scorm12(record), API_1484_11: scorm2004() }
  const device = window.parent
  Object.assign(window, runTimes)
  Object.assign(device, runTimes)
  addEventListener('pagehide', () => {
    for (const name of Object.keys(runTimes)) Reflect.deleteProperty(device, name)
  })
}

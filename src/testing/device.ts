import { defaultSettings, type Settings } from '../base/settings'
import { connect } from '../device/bridge'
import { storage } from '../device/storage'

/** A device of its own for one test file: real SQLite, real files, nothing left of the files that ran before. */
export function startTestDevice(settings: Partial<Settings> = {}): void {
  localStorage.setItem('device.settings', JSON.stringify({ ...defaultSettings, ...schoolSettings, ...settings }))
  storage.folder = `test-${crypto.randomUUID()}`
  window.device = { connect }
}

/** The demo school answers on the address that serves the tests. */
const schoolSettings: Partial<Settings> = {
  serverName: 'demo.school',
  serverPath: '/school/',
  serviceNamespace: 'https://demo.school/services/',
}

import { afterEach } from 'vitest'
import { startTestDevice } from './device'
import { finishPendingCalls } from './pendingCalls'

// Runs first, because many modules read the settings when they load.
startTestDevice()

// Test files take turns in one browser context. Without the cookie, none inherits the faults that another has set.
await cookieStore.delete('school-visitor')

// Lit skips the warnings that it finds in this set.
Object.assign(globalThis, { litIssuedWarnings: new Set(['dev-mode']) })

afterEach(finishPendingCalls)

// The school is quiet during tests, but its log often explains a failure.
afterEach(async ({ task }) => {
  if (task.result?.state !== 'fail') return
  const log = await (await fetch('/school/log')).text()
  if (log) console.warn(`The school's latest log lines, of all tests:\n${log.split('\n').slice(-10).join('\n')}`)
})

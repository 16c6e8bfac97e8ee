import { vi } from 'vitest'

/** Generous, so that tests pass on a loaded machine. Vitest's own limit is one second, and no setting changes it. */
const TIMEOUT_MS = 60_000

/** Repeats the check until it no longer throws. */
export const waitFor = <Result>(check: () => Result | Promise<Result>, { interval = 50 } = {}) =>
  vi.waitFor(check, { interval, timeout: TIMEOUT_MS })

/** Repeats the reading until its value is truthy, and returns that value. */
export const waitUntil = <Value>(read: () => Value | Promise<Value>, { interval = 50 } = {}) =>
  vi.waitUntil(read, { interval, timeout: TIMEOUT_MS })

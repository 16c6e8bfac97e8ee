/*
 * Runs the speedometer on a faked clock, so each report falls at an exact millisecond. `splice(0)`
 * empties the list, so each later expectation sees only newer reports.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type Speed, speedometer } from './speedometer'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const after = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds)

test('reports the speed, also a speed of zero, but only during transfers', async () => {
  const told: Speed[] = []
  const speed = speedometer(each => told.push(each))
  const transfer = speed.during(() => new Promise(resolve => setTimeout(resolve, 2500)))
  speed.received(512_300)
  await after(2000)
  expect(told.splice(0)).toEqual([
    { text: '512.3 KB/s', kilobitsPerSecond: 4098.4 },
    { text: '0.0 KB/s', kilobitsPerSecond: 0 },
  ])
  // The transfer ends 500 ms after the last report: 1,000,000 bytes / 500 ms = 2000 KB/s.
  speed.received(1_000_000)
  await after(500)
  await transfer
  expect(told.splice(0)).toEqual([{ text: '2.0 MB/s', kilobitsPerSecond: 16_000 }])
  await after(5000)
  expect(told).toEqual([])
  speed.stop()
})

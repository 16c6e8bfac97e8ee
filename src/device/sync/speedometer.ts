export interface Speed {
  /** Formatted with its unit, for display. */
  text: string
  kilobitsPerSecond: number
}

export type Speedometer = ReturnType<typeof speedometer>

const REPORT_INTERVAL_MS = 1000

/** Reports the download speed every second and after each transfer. Time between transfers is not counted. */
export function speedometer(onSpeed: (speed: Speed) => void) {
  let running = 0
  let bytes = 0
  let time = 0
  let countedUntil = performance.now()

  function count(): void {
    const now = performance.now()
    if (running) time += now - countedUntil
    countedUntil = now
  }

  function report(): void {
    count()
    if (time) onSpeed(speedOf(bytes / time))
    bytes = 0
    time = 0
  }

  const timer = setInterval(report, REPORT_INTERVAL_MS)

  return {
    received(more: number): void {
      bytes += more
    },
    async during<Result>(transfer: () => Promise<Result>): Promise<Result> {
      count()
      running += 1
      try {
        return await transfer()
      } finally {
        report()
        running -= 1
      }
    },
    stop: () => clearInterval(timer),
  }
}

/** Converts bytes per millisecond, which equal kilobytes per second. */
const speedOf = (kilobytes: number): Speed => ({
  text: kilobytes < 1000 ? `${kilobytes.toFixed(1)} KB/s` : `${(kilobytes / 1000).toFixed(1)} MB/s`,
  kilobitsPerSecond: kilobytes * 8,
})

export interface Speed {
  /** With its unit, for the teacher. */
  text: string
  kilobitsPerSecond: number
}

export type Speedometer = ReturnType<typeof speedometer>

const SECOND = 1000

/** Tells every second, and after each transfer, how fast data has come. What happens between transfers does not count. */
export function speedometer(tell: (speed: Speed) => void) {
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
    if (time) tell(speedOf(bytes / time))
    bytes = 0
    time = 0
  }

  const timer = setInterval(report, SECOND)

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

/** From bytes in a millisecond, which are as many kilobytes in a second. */
const speedOf = (kilobytes: number): Speed => ({
  text: kilobytes < 1000 ? `${kilobytes.toFixed(1)} KB/s` : `${(kilobytes / 1000).toFixed(1)} MB/s`,
  kilobitsPerSecond: kilobytes * 8,
})

import { endsWithin } from '../../base/time/endsWithin'
import { NoConnection } from '../../base/wire/reply'
import { IDLE_TIMEOUT_MS, RESPONSE_TIMEOUT_MS } from '../network/fetchWithTimeouts'

/** The pauses before a lost request is sent again, and again. */
const PAUSES_MS = [500, 1000, 2000]

/** Once requests have been getting lost for this long, and nothing arrives, the school counts as out of reach. */
const MAX_OUTAGE_MS = 20_000

/**
 * Returns a function that sends a request, and sends it again if the connection is lost. Once the school is out of reach, all
 * further requests fail at once. A request may report what arrives before its end, as a sign of life. `stopped` ends a pause.
 */
export function resender(stopped: Promise<unknown>) {
  let heardAt = Number.NEGATIVE_INFINITY
  /** When the first request was lost since the last sign of life. */
  let lostSince: number | undefined
  let outage: NoConnection | undefined

  function noteLife(): void {
    heardAt = performance.now()
    lostSince = undefined
  }

  return async <Answer>(send: (onArrival: () => void) => Promise<Answer>): Promise<Answer> => {
    for (let attempt = 0; ; attempt++) {
      if (outage) throw outage
      const sentAt = performance.now()
      let timeout = RESPONSE_TIMEOUT_MS
      try {
        const answer = await send(() => {
          noteLife()
          timeout = IDLE_TIMEOUT_MS
        })
        noteLife()
        return answer
      } catch (error) {
        if (!(error instanceof NoConnection)) throw error
        const now = performance.now()
        lostSince ??= now
        // A slow school may take long for each answer, so only a request that ran into its timeout shows that nothing gets through.
        const hasTimedOut = now - Math.max(sentAt, heardAt) >= timeout
        const pause = PAUSES_MS[attempt]
        if (pause === undefined || hasTimedOut) {
          const hasEverAnswered = heardAt > Number.NEGATIVE_INFINITY
          if (hasTimedOut || !hasEverAnswered || now - lostSince > MAX_OUTAGE_MS) outage = error
          throw error
        }
        await endsWithin(pause, stopped)
      }
    }
  }
}

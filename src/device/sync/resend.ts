import { endsWithin } from '../../base/time/endsWithin'
import { NoConnection } from './syncFailures'

/** The pauses before a lost request is sent again, and again. */
const PAUSES_MS = [500, 1000, 2000]

/** After this long without any answer, the school counts as out of reach: the teacher has waited enough. */
const MAX_SILENCE_MS = 20_000

/**
 * Returns a function that sends a request, and sends it again if the connection is lost. Once the school is out of reach, all
 * further requests fail at once. `stopped` ends a pause.
 */
export function resender(stopped: Promise<unknown>) {
  let lastAnswerAt = Number.NEGATIVE_INFINITY
  let outage: NoConnection | undefined

  return async <Answer>(send: () => Promise<Answer>): Promise<Answer> => {
    const startedAt = performance.now()
    for (let attempt = 0; ; attempt++) {
      if (outage) throw outage
      try {
        const answer = await send()
        lastAnswerAt = performance.now()
        return answer
      } catch (error) {
        if (!(error instanceof NoConnection)) throw error
        const [now, pause] = [performance.now(), PAUSES_MS[attempt]]
        if (pause === undefined || now - Math.max(startedAt, lastAnswerAt) > MAX_SILENCE_MS) {
          if (now - lastAnswerAt > MAX_SILENCE_MS) outage = error
          throw error
        }
        await endsWithin(pause, stopped)
      }
    }
  }
}

import { endsWithin } from '../time/endsWithin'
import { NoConnection } from './reply'

export const READ_TIMEOUT_MS = 10_000
const PAUSE_MS = 60_000

const TOO_SLOW = new NoConnection('The answer takes too long.')

/** When a service that has been too slow is asked again, by the name that the caller gives it. */
const pauseEnds = new Map<string, number>()

interface Options {
  doesSchoolAnswer(): Promise<boolean>
  /** Throws as soon as a request is lost, because the caller will ask again. */
  isAskedAgain?: boolean
}

/**
 * Reads what a form must carry beside the values that the teacher changed. No other service may hold up her marks for long, nor
 * those of a whole queue of students. So this returns undefined if the school answers other requests, but this one wrongly or too
 * slowly: then send what the device has stored last. Throws `NoConnection` if nothing answers.
 */
export async function readBriefly<Answer>(
  service: string,
  read: (signal: AbortSignal) => Promise<Answer>,
  { doesSchoolAnswer, isAskedAgain }: Options,
): Promise<Answer | undefined> {
  if (performance.now() < (pauseEnds.get(service) ?? 0)) return undefined
  let failure: unknown
  for (let attempt = 0; attempt < 2; attempt++) {
    try {
      return await withTimeout(read)
    } catch (error) {
      if (!(error instanceof NoConnection)) return undefined
      if ((isAskedAgain && error !== TOO_SLOW) || !(await doesSchoolAnswer())) throw error
      failure = error
    }
  }
  if (failure === TOO_SLOW) pauseEnds.set(service, performance.now() + PAUSE_MS)
  return undefined
}

async function withTimeout<Answer>(read: (signal: AbortSignal) => Promise<Answer>): Promise<Answer> {
  const stop = new AbortController()
  const answer = read(stop.signal)
  if (await endsWithin(READ_TIMEOUT_MS, answer)) return answer
  stop.abort()
  throw TOO_SLOW
}

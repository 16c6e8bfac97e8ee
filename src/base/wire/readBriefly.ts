import { endsWithin } from '../time/endsWithin'
import { isRecent } from '../time/isRecent'
import { NoConnection } from './reply'

export const READ_TIMEOUT_MS = 10_000
const SLOW_SERVICE_TIMEOUT_MS = 2000
const SLOW_SERVICE_LIFE_MS = 60_000

const TOO_SLOW = new NoConnection('The answer takes too long.')

/** When a service was found to be too slow, by the name that the caller gives it. Its next answer removes it. */
const slowServices = new Map<string, number>()

/** Whether a service has been too slow within the last minute, and has not answered since. */
export const isSlow = (service: string) => isRecent(slowServices.get(service) ?? 0, SLOW_SERVICE_LIFE_MS)

interface Options {
  doesSchoolAnswer(): Promise<boolean>
  /** Throws as soon as a request is lost, because the caller will ask again. */
  isAskedAgain?: boolean
}

/**
 * Reads what a form must carry beside the values that the teacher changed. No other service may hold up her marks for long, so one that
 * has been too slow gets only two seconds for a while. After a failure this asks once more. It returns undefined if the school answers
 * other requests, but this one wrongly or too slowly: then send what the device has stored last. Throws `NoConnection` if nothing answers.
 */
export async function readBriefly<Answer>(
  service: string,
  read: (signal: AbortSignal) => Promise<Answer>,
  { doesSchoolAnswer, isAskedAgain }: Options,
): Promise<Answer | undefined> {
  const wasSlow = isSlow(service)
  let failure: unknown
  for (let attempt = 0; attempt < 2; attempt++) {
    try {
      const answer = await withTimeout(read, wasSlow ? SLOW_SERVICE_TIMEOUT_MS : READ_TIMEOUT_MS)
      slowServices.delete(service)
      if (answer !== undefined) return answer
      failure = undefined
    } catch (error) {
      if (wasSlow && error === TOO_SLOW) return undefined
      if (error instanceof NoConnection && ((isAskedAgain && error !== TOO_SLOW) || !(await doesSchoolAnswer()))) throw error
      failure = error
    }
  }
  if (failure === TOO_SLOW) slowServices.set(service, Date.now())
  return undefined
}

async function withTimeout<Answer>(read: (signal: AbortSignal) => Promise<Answer>, milliseconds: number): Promise<Answer> {
  const stop = new AbortController()
  const answer = read(stop.signal)
  if (await endsWithin(milliseconds, answer)) return answer
  stop.abort()
  throw TOO_SLOW
}

import { endsWithin } from '../../base/time/endsWithin'
import { getCurrentServerTimeInMillis, knownServerTime } from '../../frame/clock/serverClock'
import { handleServerTime, sendWStoGetServerTime } from '../../webservice/serverTime'

/** On a network that hangs a request takes a minute to fail, and the request that follows takes another. */
const ANSWER_TIMEOUT_MS = 5000

/** Asks the school for its time. Without an answer, or without a quick one, it returns what the device knows of it. */
export async function schoolNow(): Promise<number> {
  const isTimeKnown = (await knownServerTime()) !== undefined
  const answer = sendWStoGetServerTime().then(handleServerTime).catch(getCurrentServerTimeInMillis)
  return !isTimeKnown || (await endsWithin(ANSWER_TIMEOUT_MS, answer)) ? answer : getCurrentServerTimeInMillis()
}

import { signInRefusals } from '../../base/codes/signInRefusals'
import { delay } from '../../base/time/delay'
import { networkCheck } from '../../plugin/network'
import { clearAccountEvent, getAccountEvent, refreshTeacherRecord } from '../../plugin/synchronisation'
import { accountHandlers } from './session'

/**
 * Acts on what a silent synchronisation learnt about the account, and returns whether that leaves the page. The start
 * page and the dashboards call it on arrival, when the teacher has typed nothing that could be lost.
 */
export async function reportAccountEvent(): Promise<boolean> {
  let event = await getAccountEvent()
  if (!event) return false
  // Only the school knows whether it still refuses the account, and the classes of a new role come from there. Until then the teacher goes on.
  if (!(await networkCheck())) return false
  if (event === 'syncLoginAuthFailed' || event === 'syncLoginPasswordChanged') event = await presentRefusal()
  if (!event) return false
  await clearAccountEvent()
  await accountHandlers[event]()
  return true
}

/** A start or a dashboard does not wait longer for the school. */
const CHECK_TIMEOUT_MS = 5000

/**
 * Signs in again, and returns how the school refuses the account, which may work again by now. Earlier versions also took an outage
 * for a changed password. Without an answer, the next start or dashboard asks again.
 */
async function presentRefusal() {
  const noAnswer = delay(CHECK_TIMEOUT_MS).then(() => '')
  const statusCode = await Promise.race([refreshTeacherRecord().catch(() => ''), noAnswer])
  if (statusCode === 'S001') await clearAccountEvent()
  return signInRefusals[statusCode]
}

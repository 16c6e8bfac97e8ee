import { signInRefusals } from '../../base/codes/signInRefusals'
import { endsWithin } from '../../base/time/endsWithin'
import { currentPage } from '../../frame/navigation/currentPage'
import { networkCheck } from '../../plugin/network'
import { type AccountEvent, clearAccountEvent, getAccountEvent, refreshTeacherRecord } from '../../plugin/synchronisation'
import { accountHandlers } from './session'

/** A start or a dashboard does not wait longer for the school. */
const CHECK_TIMEOUT_MS = 5000

/**
 * Acts on what a silent synchronisation learnt about the account, and returns whether that leaves the page. The start
 * page and the dashboards call it on arrival, when the teacher has typed nothing that could be lost.
 */
export async function reportAccountEvent(): Promise<boolean> {
  const event = await getAccountEvent()
  if (!event) return false
  // Only the school knows whether it still refuses the account, and the classes of a new role come from there. Until then the teacher goes on.
  if (!(await networkCheck())) return false
  if (event !== 'syncLoginAuthFailed' && event !== 'syncLoginPasswordChanged') return report(event)
  const refusal = presentRefusal()
  if (await endsWithin(CHECK_TIMEOUT_MS, refusal)) return report(await refusal)
  // A dashboard stays, and a late answer still counts there. The start page is about to open the next one.
  if (currentPage().name !== 'splash') void refusal.then(report)
  return false
}

async function report(event: AccountEvent | undefined): Promise<boolean> {
  if (!event) return false
  await clearAccountEvent()
  await accountHandlers[event]()
  return true
}

/**
 * Signs in again, and returns how the school refuses the account, which may work again by now. Earlier versions also took an outage
 * for a changed password. Without an answer, the next start or dashboard asks again.
 */
async function presentRefusal() {
  const statusCode = await refreshTeacherRecord().catch(() => '')
  if (statusCode === 'S001') await clearAccountEvent()
  return signInRefusals[statusCode]
}

import { networkCheck } from '../../plugin/network'
import { clearAccountEvent, getAccountEvent } from '../../plugin/synchronisation'
import { accountHandlers } from './session'

/**
 * Acts on what a silent synchronisation learnt about the account, and returns whether that leaves the page. The start
 * page and the dashboards call it on arrival, when the teacher has typed nothing that could be lost.
 */
export async function reportAccountEvent(): Promise<boolean> {
  const event = await getAccountEvent()
  if (!event) return false
  // A new password has to be checked by the school, and the classes of a new role come from there. Until then the teacher goes on.
  if (event !== 'syncLoginAuthFailed' && !(await networkCheck())) return false
  await clearAccountEvent()
  await accountHandlers[event]()
  return true
}

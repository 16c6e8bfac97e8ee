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
  // The other events end in a sign-out, which clears them.
  if (event === 'syncUserPromoted' || event === 'syncUserDemoted') {
    // The classes of the new role have to be downloaded. Without a network, the teacher goes on with the old ones.
    if (!(await networkCheck())) return false
    await clearAccountEvent()
  }
  await accountHandlers[event]()
  return true
}

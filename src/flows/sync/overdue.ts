import { APP_SYNC_REACHED_MESSAGE, APP_SYNC_REACHED_MESSAGE_WITHOUT_NETWORK } from '../../base/text/messages'
import { getCurrentServerTimeInMillis } from '../../frame/clock/serverClock'
import { closeApplication } from '../../plugin/app'
import { showAlert } from '../../plugin/dialogs'
import { networkCheck } from '../../plugin/network'
import { checkSyncTimeReached } from './activity'

/**
 * Returns whether a synchronisation is overdue, judged by the device's data without any request. If it is, tells the
 * teacher and calls `start`, or closes the app when there is no network.
 */
export async function demandOverdueSync(start: () => Promise<void>): Promise<boolean> {
  if (!(await checkSyncTimeReached(await getCurrentServerTimeInMillis()))) return false
  const isOnline = await networkCheck()
  await showAlert(isOnline ? APP_SYNC_REACHED_MESSAGE : APP_SYNC_REACHED_MESSAGE_WITHOUT_NETWORK)
  await (isOnline ? start() : closeApplication())
  return true
}

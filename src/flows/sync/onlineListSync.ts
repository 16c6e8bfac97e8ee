import { busy } from '../../frame/lifecycle/busy'
import { synchronisation } from './synchronisation'

/**
 * "Sync" for a list that comes from the server: reloads the list and, if that succeeds, synchronises everything. "Retry" repeats
 * both. `showFailure` replaces the usual alert after a failed synchronisation.
 */
export function onlineListSync(reloadList: () => Promise<void>, showFailure?: () => Promise<void>) {
  // The list is fresh already, and a synchronisation brings nothing for it.
  const { start, on } = synchronisation({ showPage: async () => {}, showFailure, retry: syncToServer })

  async function syncToServer(): Promise<void> {
    await busy(reloadList)
    await start()
  }

  return { syncToServer, on }
}

import { store } from '../../base/store/store'

/** Returns whether the classic dashboard's last visit ended with a Sync. Only the first dashboard that asks is told so. */
export function takeSyncMarker(): boolean {
  const hasJustSynced = store.get('dashboardSyncClicked') === '1'
  store.remove('dashboardSyncClicked')
  return hasJustSynced
}

import { store } from '../../base/store/store'
import { networkCheck } from '../../plugin/network'
import { CustomMessage } from '../../plugin/toast'

/** Whether a scanned code opened the app and its resource has not been looked up yet. */
export const isScanPending = () => store.get('isFromScanned') === 'false' && store.get('uniqueCode') !== ''

/** Loads the launch on demand: most starts have no code, and should not wait for the whole opening chain to load. */
export const loadScannedLaunch = () => import('./scannedLaunch')

/** The dashboard's entry: opens the resource of a pending code. Offline, the code stays pending. */
export async function checkQRCodeScannedBeforeLogin(): Promise<void> {
  if (!isScanPending()) return
  if (!(await networkCheck())) return CustomMessage('No network connection please try again later to launch QR code scanned content')
  const { launchQRCodeContent } = await loadScannedLaunch()
  await launchQRCodeContent(store.get('uniqueCode'))
}

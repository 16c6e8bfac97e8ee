import { store } from '../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../base/text/messages'
import { closeApplication } from '../../plugin/app'
import { showAlert } from '../../plugin/dialogs'

/** Whether the app has shown no page but the start page, which opens content only for a scanned code. */
export const isColdStart = () => store.get('redirectTo') === 'splash'

export const isOpeningScannedResource = () => store.get('isFromScanned') === 'true'

export function clearScannedLaunch(): void {
  store.set('isFromScanned', false)
  store.set('uniqueCode', '')
}

export async function closeForLackOfNetwork(): Promise<void> {
  await showAlert(ERROR_NETWORK_NOT_AVAILABLE)
  await closeApplication()
}

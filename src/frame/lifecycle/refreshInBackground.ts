import { networkCheck } from '../../plugin/network'

/**
 * For a page that shows what is stored: shows what the school has by now. The page takes input meanwhile. Without a network nothing
 * happens, and a failure is not shown, since the teacher has not asked for it.
 */
export function refreshInBackground(showPresentState: () => Promise<unknown>): void {
  networkCheck()
    .then(isOnline => isOnline && showPresentState())
    .catch(error => console.info('The page stays as it is stored:', error))
}

import { store } from '../../base/store/store'

/** Clears the navigation flags of earlier pages, and makes the login the page to return to. */
export async function resetNavigationState(): Promise<void> {
  store.set('isForgotPasswordClicked', false)
  store.set('isFromScanned', false)
  store.set('BackPage', 'Login')
  store.set('redirectTo', 'Login')
}

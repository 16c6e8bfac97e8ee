import { store } from '../../base/store/store'

/** Ends what earlier pages had begun: from here on, the way back is the sign-in. */
export async function resetNavigationState(): Promise<void> {
  store.set('isForgotPasswordClicked', false)
  store.set('isFromScanned', false)
  store.set('BackPage', 'Login')
  store.set('redirectTo', 'Login')
}

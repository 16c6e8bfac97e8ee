/*
 * Opens the reset for a teacher who comes from the sign-in having forgotten her password, and
 * otherwise the change form.
 */
import { store } from '../../../base/store/store'
import { page } from '../../../frame/lifecycle/page'
import { showChange } from './change'
import { showForgotten } from './forgotten'

const isForgotten = () => store.get('BackPage') === 'Login' && store.get('isForgotPasswordClicked') === 'true'

page('PasswordChange', {
  async ready() {
    store.set('redirectTo', 'PasswordChange')
    await (isForgotten() ? showForgotten() : showChange())
  },
})

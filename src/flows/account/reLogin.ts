import { WEB_SERVICE_RESPONSE_INVALID_PASSWORD, WEB_SERVICE_RESPONSE_USERNAMEPASSWORD_IS_EMPTY } from '../../base/codes/replyStatus'
import { ShownFailure } from '../../base/failure'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../base/text/messages'
import { hasRows } from '../../database/access'
import { refreshHeader } from '../../frame/header/header'
import { forceRedirect } from '../../frame/navigation/navigation'
import { showAlert } from '../../plugin/dialogs'
import { readSecret } from '../../plugin/encryption'
import { refreshTeacherRecord } from '../../plugin/synchronisation'
import { toastedFailure } from '../../plugin/toast'
import { syncLoginAuthFailed, syncLoginPasswordChanged } from './session'

/**
 * Signs in again with the stored credentials to refresh the teacher's record. Opens the login page if they are refused;
 * throws after a toast if there is no answer. For a partner app's teacher, who has no password here, it does what that
 * sign-in still allows.
 */
export async function CallingLoginWebService(): Promise<void> {
  if (await isSignedInByPartner()) await refreshTeacherRecord().catch(error => console.info('The details stay as they are:', error))
  else await refreshWithPassword()
  await refreshHeader()
}

async function refreshWithPassword(): Promise<void> {
  if (!(await readSecret(store.get('Password')))) throw await sentToLogin()
  const statusCode = await refreshTeacherRecord().catch(error => {
    console.info('The sign-in got no answer:', error)
    throw toastedFailure(ERROR_NETWORK_NOT_AVAILABLE)
  })
  if (statusCode !== 'S001') throw await sentToLogin(statusCode)
}

export const isSignedInByPartner = () => hasRows(sql`UserDetails where UserID = ${store.get('UserID')} and IsERPLogin = 1`)

async function sentToLogin(statusCode?: string): Promise<ShownFailure> {
  if (statusCode === WEB_SERVICE_RESPONSE_INVALID_PASSWORD) await syncLoginPasswordChanged()
  else if (statusCode === WEB_SERVICE_RESPONSE_USERNAMEPASSWORD_IS_EMPTY) await syncLoginAuthFailed()
  else {
    void showAlert('Failed to fetch data. Please relogin...')
    await forceRedirect('Login')
  }
  return new ShownFailure('The teacher has to sign in.')
}

import { WEB_SERVICE_RESPONSE_INVALID_PASSWORD, WEB_SERVICE_RESPONSE_USERNAMEPASSWORD_IS_EMPTY } from '../../base/codes/replyStatus'
import { ShownFailure } from '../../base/failure'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { hasRows } from '../../database/access'
import { refreshHeader } from '../../frame/header/header'
import { forceRedirect } from '../../frame/navigation/navigation'
import { showAlert } from '../../plugin/dialogs'
import { readSecret } from '../../plugin/encryption'
import { hndlWSResp } from '../../webservice/zip'
import { syncLoginAuthFailed, syncLoginPasswordChanged } from './session'
import { requestUserPackage } from './signIn'
import { readXmlFileData, userPackageOptions } from './userRecord'

/**
 * Signs in again with the stored credentials to refresh the teacher's record. Opens the login page if they are refused;
 * throws silently if offline. Does nothing for a partner app's teacher, who has no password here.
 */
export async function CallingLoginWebService(): Promise<void> {
  if (await isSignedInByPartner()) return
  const password = await readSecret(store.get('Password'))
  if (!password) throw await sentToLogin()
  const reply = await requestUserPackage(store.get('loginName'), password)
  if (reply.exception) throw new ShownFailure(reply.exception)
  if (reply.statusCode !== 'S001') throw await sentToLogin(reply.statusCode)
  await readXmlFileData(await hndlWSResp(reply, userPackageOptions), password)
  await refreshHeader()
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

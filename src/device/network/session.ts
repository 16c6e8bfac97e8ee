import { DASHBOARD_DATA_WEB_SERVICE_METHOD, DELETE_WEB_SERVICE_METHOD } from '../../base/codes/serverMethods'
import { userPackageRequest } from '../../base/packages/userPackage'
import { readSettings } from '../../base/settings/settings'
import { deleteZipParameters, type Parameter, requestDocument } from '../../base/wire/envelope'
import { replyOf, type TransportResult } from '../../base/wire/reply'
import { storedValue, storeValue } from '../storage/storedValues'
import { readAccount } from '../sync/account'

/** The status of a platform that ties its requests to a session, once that has ended. */
export const SESSION_OVER = 401

/** Whether a request failed because the school no longer accepts the stored account. */
export const isSignInRefused = ({ responseCode }: TransportResult) =>
  responseCode === SESSION_OVER && storedValue('accountEvent') === 'syncLoginPasswordChanged'

type Call = (method: string, parameters: readonly Parameter[]) => Promise<TransportResult>

let renewal: Promise<boolean> | undefined
let renewedAt = 0

/** Signs in again with the stored account, once for all requests that were sent before. Returns whether the school accepted it. */
export async function renewSession(call: Call, sentAt: number): Promise<boolean> {
  if (renewedAt > sentAt) return true
  renewal ??= signInAgain(call)
    .catch(error => {
      console.info('There is no account to sign in with:', error)
      return false
    })
    .finally(() => {
      renewal = undefined
    })
  return renewal
}

async function signInAgain(call: Call): Promise<boolean> {
  // A refused password is not tried again, since the platform may lock the account.
  if (storedValue('accountEvent') === 'syncLoginPasswordChanged') return false
  const { userId, userName, password } = await readAccount()
  const operation = userPackageRequest(password ? { loginName: userName, password } : { userId })
  const result = await call(DASHBOARD_DATA_WEB_SERVICE_METHOD, [{ name: 'XmlInputText', value: requestDocument(operation, 1) }])
  const { exception, statusCode, zipFile } = replyOf(result)
  if (statusCode === 'S001') {
    renewedAt = performance.now()
    if (!readSettings().keepServedZips) void call(DELETE_WEB_SERVICE_METHOD, deleteZipParameters(zipFile))
    return true
  }
  // The teacher may be typing or in class: the next start or dashboard reports it.
  if (!exception || result.responseCode === SESSION_OVER) storeValue('accountEvent', 'syncLoginPasswordChanged')
  return false
}

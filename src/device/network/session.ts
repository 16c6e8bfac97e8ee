import { DASHBOARD_DATA_WEB_SERVICE_METHOD, DELETE_WEB_SERVICE_METHOD } from '../../base/codes/serverMethods'
import { signInRefusals } from '../../base/codes/signInRefusals'
import { userPackageRequest } from '../../base/packages/userPackage'
import { readSettings } from '../../base/settings/settings'
import { deleteZipParameters, type Parameter, requestDocument } from '../../base/wire/envelope'
import { replyOf, type TransportResult } from '../../base/wire/reply'
import type { AccountEvent } from '../../plugin/synchronisation'
import { removeValue, storedValue, storeValue } from '../storage/storedValues'
import { identityOf, readAccount } from '../sync/account'

/** The status of a platform that ties its requests to a session, once that has ended. */
export const SESSION_OVER = 401

/** Returns how the platform refused the stored account, until that changes or works again, either of which clears the stored event. */
function currentRefusal(): AccountEvent | undefined {
  const refusal = storedValue('signInRefusal')
  return storedValue('accountEvent') === refusal ? refusal : undefined
}

/**
 * Lets the stored account sign in once more, for what the teacher starts herself: it may work again by now, and an earlier sign-in may
 * hang.
 */
export function allowNewSignIn(): void {
  renewal = undefined
  removeValue('signInRefusal')
}

/** Returns why the platform no longer accepts the stored account, if a request failed for that reason. */
export const refusalBehind = ({ responseCode }: TransportResult) => (responseCode === SESSION_OVER ? currentRefusal() : undefined)

type Call = (method: string, parameters: readonly Parameter[]) => Promise<TransportResult>

let renewal: Promise<boolean> | undefined
let sessionCount = 0

/** Returns the number of the present session. What was sent in an earlier one can be repeated without another sign-in. */
export const presentSession = () => sessionCount

/** Signs in again with the stored account, once for all requests that need it. Returns whether the school accepted it. */
export function renewSession(call: Call): Promise<boolean> {
  const current =
    renewal ??
    signInAgain(call)
      .catch(error => {
        console.info('There is no account to sign in with:', error)
        return false
      })
      .finally(() => {
        if (renewal === current) renewal = undefined
      })
  renewal = current
  return current
}

async function signInAgain(call: Call): Promise<boolean> {
  const account = await readAccount()
  // A refused password is not tried again, since the platform may lock the account.
  if (currentRefusal()) return false
  const operation = userPackageRequest(identityOf(account))
  const result = await call(DASHBOARD_DATA_WEB_SERVICE_METHOD, [{ name: 'XmlInputText', value: requestDocument(operation, 1) }])
  const { statusCode, zipFile } = replyOf(result)
  if (statusCode === 'S001') {
    sessionCount++
    if (!readSettings().keepServedZips) void call(DELETE_WEB_SERVICE_METHOD, deleteZipParameters(zipFile))
    return true
  }
  // A partner's teacher has no password here, so a refusal says nothing about her account.
  const refusal = account.password && signInRefusals[statusCode]
  if (!refusal) return false
  // The teacher may have changed the password on this device since the request was written.
  if ((await readAccount()).password !== account.password) return signInAgain(call)
  // The teacher may be typing or in class: the next start or dashboard reports it.
  for (const name of ['accountEvent', 'signInRefusal'] as const) storeValue(name, refusal)
  return false
}

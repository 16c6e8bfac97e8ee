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

/** Lets the stored account sign in once more, for what the teacher starts herself, since it may work again by now. */
export const forgetRefusal = () => removeValue('signInRefusal')

/** Returns why the platform no longer accepts the stored account, if a request failed for that reason. */
export const refusalBehind = ({ responseCode }: TransportResult) => (responseCode === SESSION_OVER ? currentRefusal() : undefined)

type Call = (method: string, parameters: readonly Parameter[]) => Promise<TransportResult>

let renewal: Promise<boolean> | undefined
/** By the device's clock, since the browser's own timer may stand still while a phone sleeps. */
let renewedAt = 0

/** A service that refuses a session as new as this does so for a reason of its own, and another sign-in would not help. */
const NEW_SESSION_MS = 30_000

/**
 * Signs in again with the stored account, once for all requests that were sent shortly before or after. Returns whether the school
 * accepted it.
 */
export async function renewSession(call: Call, sentAt: number): Promise<boolean> {
  if (Math.abs(sentAt - renewedAt) < NEW_SESSION_MS) return true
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
  if (currentRefusal()) return false
  const operation = userPackageRequest(identityOf(await readAccount()))
  const result = await call(DASHBOARD_DATA_WEB_SERVICE_METHOD, [{ name: 'XmlInputText', value: requestDocument(operation, 1) }])
  const { statusCode, zipFile } = replyOf(result)
  if (statusCode === 'S001') {
    renewedAt = Date.now()
    if (!readSettings().keepServedZips) void call(DELETE_WEB_SERVICE_METHOD, deleteZipParameters(zipFile))
    return true
  }
  // The teacher may be typing or in class: the next start or dashboard reports it.
  const refusal = signInRefusals[statusCode]
  if (refusal) for (const name of ['accountEvent', 'signInRefusal'] as const) storeValue(name, refusal)
  return false
}

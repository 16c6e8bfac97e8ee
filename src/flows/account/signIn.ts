/*
 * Signs a teacher in with name and password, from checking the server name to opening the next
 * page. `signIn` prepares the device, requests the user package and stores it, then hands over to
 * `completeSignIn`, which can also run after another kind of sign-in, because it takes the user
 * from the store. Failures are shown to the teacher where they occur and then thrown, so a caller
 * need not show them again.
 */
import {
  WEB_SERVICE_RESPONSE_INVALID_PASSWORD,
  WEB_SERVICE_RESPONSE_INVALID_XML,
  WEB_SERVICE_RESPONSE_SCHOOLCODE_INCORRECT,
  WEB_SERVICE_RESPONSE_USERNAME_CANT_BE_EMPTY,
} from '../../base/codes/replyStatus'
import { ShownFailure } from '../../base/failure'
import { userPackageRequest } from '../../base/packages/userPackage'
import { store } from '../../base/store/store'
import {
  downloadFailureText,
  ERROR_LOGIN_FAILED,
  ERROR_LOGIN_FAILED_INVALIDPASSWORD,
  ERROR_LOGIN_FAILED_INVALIDSCHOOLCODE,
  ERROR_LOGIN_FAILED_INVALIDSOAPREQ,
  ERROR_LOGIN_FAILED_INVALIDUSERNAME,
  ERROR_NETWORK_NOT_AVAILABLE,
} from '../../base/text/messages'
import { isServerName } from '../../base/wire/serverAddress'
import { redirect } from '../../frame/navigation/navigation'
import { requireNetwork } from '../../frame/navigation/requireNetwork'
import { alertedFailure } from '../../plugin/dialogs'
import { uploadAllWaitingMarks } from '../../plugin/reviewUploader'
import { ConfigFTP } from '../../plugin/storedValues'
import { calcTimeTaken } from '../../plugin/timingLog'
import { CustomMessage, toastedFailure } from '../../plugin/toast'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp } from '../../webservice/zip'
import { bindToOwnClass } from '../liveClass/classroom'
import { continueAfterTerms } from './landing'
import { callGetServerTimeWebService, storeLoginUserToSharedPref, storeServerConfigDetails, storeServiceAndUserDetails } from './session'
import { checkAndGetTermsAndConditions, requireApplicationSettings } from './settings'
import { readXmlFileData, userPackageOptions } from './userRecord'

/** The platform refused the sign-in. The teacher has already seen the reason. */
export class SignInRefused extends ShownFailure {
  override name = 'SignInRefused'
  constructor(
    message: string,
    readonly clearsPassword: boolean,
    /** The field that is likely to be wrong. */
    readonly focus?: 'loginName' | 'password',
  ) {
    super(message)
  }
}

/**
 * Signs a teacher in and opens the page that comes next. The password as typed exists only in memory, and nothing is
 * stored before the platform has accepted it.
 */
export async function signIn(loginName: string, password: string): Promise<void> {
  // Checked first, because the steps below already pass addresses on or contact the server.
  if (!isServerName(store.get('ServerURL'))) throw toastedFailure('Please enter a valid Server Name or Host Name')
  await storeServerConfigDetails().catch(async ({ message }) => {
    throw await alertedFailure(`failStoreServerConfigDetailsForService err= ${message}`)
  })
  // Unlike the step before, a failure here does not stop the sign-in.
  await ConfigFTP().catch(() => {})
  await requireNetwork()
  await requireApplicationSettings()
  const userPackage = await fetchUserPackage(loginName, password)
  // An earlier partner sign-in may have left this flag set.
  store.set('isERPLogin', 0)
  // Runs only once the package has arrived whole, so a refusal or a damaged download leaves the
  // stored data as it was. It has to precede `completeSignIn`, which reads the `UserID` from the
  // store.
  await readXmlFileData(userPackage, password)
  store.set('loginName', loginName)
  bindToOwnClass()
  await completeSignIn()
}

async function fetchUserPackage(loginName: string, password: string): Promise<Element> {
  const start = Date.now()
  const reply = await sendGeneralWebServiceRequest(userPackageRequest({ loginName, password }), { isZipRequired: 1 })
  calcTimeTaken('login-wsresp', start)
  const { statusCode, statusMessage, zipFile } = reply
  // A status such as 'E004' is a refusal. A missing status passes this line and is caught by the
  // next one, as is 'S001' without a message or package; both are reported as a network problem.
  if (statusCode && statusCode !== 'S001') throw refusalOf(statusCode)
  if (!statusCode || !statusMessage || !zipFile) throw toastedFailure(ERROR_NETWORK_NOT_AVAILABLE)
  return hndlWSResp(reply, { ...userPackageOptions, downloadMessage: downloadFailureText })
}

/**
 * Constructor arguments by status code: the message, whether to clear the password, and the field
 * to focus. Codes not listed here are treated as a wrong login name.
 */
const refusals: Record<string, ConstructorParameters<typeof SignInRefused>> = {
  [WEB_SERVICE_RESPONSE_INVALID_XML]: [ERROR_LOGIN_FAILED_INVALIDSOAPREQ, false],
  [WEB_SERVICE_RESPONSE_INVALID_PASSWORD]: [ERROR_LOGIN_FAILED_INVALIDPASSWORD, true, 'password'],
  [WEB_SERVICE_RESPONSE_USERNAME_CANT_BE_EMPTY]: [ERROR_LOGIN_FAILED_INVALIDSCHOOLCODE, false],
  [WEB_SERVICE_RESPONSE_SCHOOLCODE_INCORRECT]: [ERROR_LOGIN_FAILED, false],
}

/**
 * Shows the toast itself but returns the error, leaving the throw to the caller.
 */
function refusalOf(statusCode: string): SignInRefused {
  const refusal = new SignInRefused(...(refusals[statusCode] ?? [ERROR_LOGIN_FAILED_INVALIDUSERNAME, true, 'loginName']))
  CustomMessage(refusal.message)
  return refusal
}

/** Runs the steps that follow a successful sign-in, and opens the next page. */
export async function completeSignIn(): Promise<void> {
  // Neither of these two steps throws when the device fails to store the values, so the sign-in
  // goes on.
  await storeServiceAndUserDetails()
  await storeLoginUserToSharedPref(true)
  await uploadAllWaitingMarks()
  await callGetServerTimeWebService()
  // The store gives back text, so the flags are compared with '1' and '0'. If the reply about the
  // terms has no matching element, the acceptance stored earlier decides.
  if (store.get('isTermsAndConditionsAcceptRequired') === '1') {
    await checkAndGetTermsAndConditions()
    if (store.get('isTermsAndConditionsAccepted') === '0') return redirect('TermsCondition')
  }
  await continueAfterTerms()
}

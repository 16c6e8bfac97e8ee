import { WEB_SERVICE_METHOD } from '../../base/codes/serverMethods'
import { DOWNLOAD_PATH } from '../../base/files/paths'
import { COURSE_MANIFEST_SERVICE_URL, REPOSITORY_PATH } from '../../base/settings/configuration'
import { store } from '../../base/store/store'
import type { PageHandlers } from '../../frame/lifecycle/page'
import { forceRedirect } from '../../frame/navigation/navigation'
import { showAlert } from '../../plugin/dialogs'
import { networkCheck } from '../../plugin/network'
import { StoreServerConfigDetailsForService, setServiceAndUserDetails, setUserLoginDetails } from '../../plugin/storedValues'
import { fetchServerTime } from '../../plugin/time'
import { logLastUserActvityTimeToDB, logServerTimeAsLastUserActvityTimeToDB } from '../sync/activity'

/** Passes the platform's URLs to the device's background services. */
export const storeServerConfigDetails = () =>
  StoreServerConfigDetailsForService({
    endpoint: COURSE_MANIFEST_SERVICE_URL,
    repositoryBase: REPOSITORY_PATH,
    downloadFolder: DOWNLOAD_PATH,
    repositoryFolder: store.get('REPOSITORY_VD'),
  })

/** Passes the endpoint and user to the device's background services. The dashboard retries if this fails. */
export async function storeServiceAndUserDetails(): Promise<void> {
  const isStored = await setServiceAndUserDetails({
    method: WEB_SERVICE_METHOD,
    endpoint: COURSE_MANIFEST_SERVICE_URL,
    parameterName: 'XmlInputText',
    userId: store.get('UserID'),
    organizationId: store.get('organizationId'),
  }).then(
    () => 1,
    () => 0,
  )
  store.set('storedValues', isStored)
}

/** Stores on the device whether the teacher is signed in. Synchronisation and the automatic sign-in at start depend on it. */
export const storeLoginUserToSharedPref = (isSignedIn: boolean) =>
  setUserLoginDetails(store.get('UserID'), isSignedIn).catch(error => console.warn('The sign-in state could not be stored:', error))

/** Fetches the server's time and stores it as the time of the last activity. */
export async function callGetServerTimeWebService(): Promise<void> {
  await logServerTimeAsLastUserActvityTimeToDB(await fetchServerTime())
}

/** Records that the teacher has opened a content page: at the server's time, or offline at the device's. */
export const recordActivity = async () => ((await networkCheck()) ? callGetServerTimeWebService() : logLastUserActvityTimeToDB())

/** Signs out and opens the login page. The teacher's data stays on the device, and only the same teacher can sign in again. */
export async function deleteUserRecordAndLogout(): Promise<void> {
  store.set('loginName', '')
  store.set('Password', '')
  await storeLoginUserToSharedPref(false)
  await forceRedirect('Login')
}

/** Shows an alert and signs out without waiting for it, so that leaving the alert open does not delay the logout. */
async function logoutWith(message: string): Promise<void> {
  void showAlert(message)
  await deleteUserRecordAndLogout()
}

export const syncLoginAuthFailed = () => logoutWith('Your account has been deactivated. Please contact your school administrator.')

export const syncLoginPasswordChanged = () => logoutWith('Your password has been changed. Please login with new password.')

/** A new role means different classes, so the first synchronisation runs again. */
const openFirstSync = () => forceRedirect('DownloadPreloadedContents')

/** Default handlers for the account events that the device reports. */
export const accountHandlers = {
  syncLoginAuthFailed,
  syncLoginPasswordChanged,
  syncUserPromoted: openFirstSync,
  syncUserDemoted: openFirstSync,
  syncInProgress: () => showAlert('syncInProgress'),
} satisfies Partial<PageHandlers>

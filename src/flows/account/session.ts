import { WEB_SERVICE_METHOD } from '../../base/codes/serverMethods'
import { DOWNLOAD_PATH } from '../../base/files/paths'
import { COURSE_MANIFEST_SERVICE_URL, REPOSITORY_PATH } from '../../base/settings/configuration'
import { store } from '../../base/store/store'
import type { PageHandlers } from '../../frame/lifecycle/page'
import { redirect } from '../../frame/navigation/navigation'
import { showAlert } from '../../plugin/dialogs'
import { StoreServerConfigDetailsForService, setServiceAndUserDetails, setUserLoginDetails } from '../../plugin/storedValues'
import { fetchServerTime } from '../../webservice/serverTime'
import { logServerTimeAsLastUserActvityTimeToDB } from '../sync/activity'

/** Tells the device's own services where the platform is. */
export const storeServerConfigDetails = () =>
  StoreServerConfigDetailsForService({
    endpoint: COURSE_MANIFEST_SERVICE_URL,
    repositoryBase: REPOSITORY_PATH,
    downloadFolder: DOWNLOAD_PATH,
    repositoryFolder: store.get('REPOSITORY_VD'),
  })

/** Tells the device's own services for whom they work. The dashboard tries again when they did not take it. */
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

/** Tells the device whether the teacher is signed in. Its synchronisation runs only then, and so does a start without signing in. */
export const storeLoginUserToSharedPref = (isSignedIn: boolean) =>
  setUserLoginDetails(store.get('UserID'), isSignedIn).catch(error => console.warn('The device did not take the sign-in:', error))

/** Sets the clock by the server and notes that the teacher is at work. */
export async function callGetServerTimeWebService(): Promise<void> {
  const serverTime = await fetchServerTime().catch(() => undefined)
  await logServerTimeAsLastUserActvityTimeToDB(serverTime)
}

/** Everything that the teacher has on this device stays there, and only this teacher can come back to it. */
export async function deleteUserRecordAndLogout(): Promise<void> {
  await storeLoginUserToSharedPref(false)
  store.set('loginName', '')
  store.set('Password', '')
  await redirect('Login')
}

/** The message stays while the page changes below it, so that nobody can go on by leaving it open. */
async function logoutWith(message: string): Promise<void> {
  void showAlert(message)
  await deleteUserRecordAndLogout()
}

export const syncLoginAuthFailed = () => logoutWith('Your account has been deactivated. Please contact your school administrator.')

export const syncLoginPasswordChanged = () => logoutWith('Your password has been changed. Please login with new password.')

/** With another role a teacher has other classes: everything begins anew. */
const startAnew = () => redirect('DownloadPreloadedContents')

/** What the device reports about the teacher's account, on whatever page it does. */
export const accountHandlers = {
  syncLoginAuthFailed,
  syncLoginPasswordChanged,
  syncUserPromoted: startAnew,
  syncUserDemoted: startAnew,
  syncInProgress: () => showAlert('syncInProgress'),
} satisfies Partial<PageHandlers>

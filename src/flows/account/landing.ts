import type { PageName } from '../../base/pages'
import { isLiveClassOn, isZORVThemeRequired } from '../../base/settings/configuration'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { hasRows } from '../../database/access'
import { redirect } from '../../frame/navigation/navigation'
import { networkCheck } from '../../plugin/network'
import { connectToClassroom } from '../liveClass/classroom'
import { isColdStart } from '../resources/scanState'
import { isScanPending, loadScannedLaunch } from '../scannedLaunch/scanEntries'
import { callFcmPlugin } from './pushToken'
import { isFirstPasswordChangeDue } from './settings'

/** Continues after a sign-in with the first synchronisation. */
export const loadPreloadedPackageContent = () => redirect('DownloadPreloadedContents')

/** Opens the teacher's home page. Every start and sign-in ends here. */
export async function connectToSocketServer(): Promise<void> {
  if (isLiveClassOn()) {
    connectToClassroom()
    return redirect(isZORVThemeRequired ? 'DashboardNew' : 'Dashboard')
  }
  await callFcmPlugin()
  const home = await homePage()
  return isZORVThemeRequired && isScanPending() ? landWithScannedCode(home) : redirect(home)
}

/** A cold start opens the scanned resource at once. After a sign-in, the home page picks the code up. */
async function landWithScannedCode(home: PageName): Promise<void> {
  const { checkUserDetailsAndFetchLRDetails, closeOffline } = await loadScannedLaunch()
  if (!(await networkCheck())) return closeOffline()
  return isColdStart() ? checkUserDetailsAndFetchLRDetails(store.get('uniqueCode')) : redirect(home)
}

async function homePage() {
  if (!isZORVThemeRequired) return 'Dashboard'
  return (await isAnyClassSetUp()) ? 'DashboardNew' : 'DownloadSubjectData'
}

/** Whether some class has any of the teacher's subjects on the device. One that is missing must not keep her from the others. */
const isAnyClassSetUp = () =>
  hasRows(sql`
    Subject join LicenseTracking as License on License.UserID = Subject.UserID and License.SubjectID = planclasid
    where Subject.UserID = ${store.get('UserID')} and Subject.isUserTaged = 1 and License.isUserTaged = 1 and License.Downloaded = 1`)

/** Continues the sign-in once the terms are accepted or not required. */
export const continueAfterTerms = () => (isFirstPasswordChangeDue() ? openFirstPasswordChange() : loadPreloadedPackageContent())

/** Opens the password change that the platform may require at the first sign-in. */
export async function openFirstPasswordChange(): Promise<void> {
  store.set('BackPage', 'Login')
  store.set('isForgotPasswordClicked', false)
  await redirect('PasswordChange')
}

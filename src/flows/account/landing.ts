import { isLiveClassOn, isZORVThemeRequired } from '../../base/settings/configuration'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../base/text/messages'
import { selectRecords } from '../../database/access'
import { redirect } from '../../frame/navigation/navigation'
import { closeApplication } from '../../plugin/app'
import { showAlert } from '../../plugin/dialogs'
import { networkCheck } from '../../plugin/network'
import { connectToClassroom } from '../liveClass/classroom'
import { callFcmPlugin } from './pushToken'
import { isFirstPasswordChangeDue } from './settings'

/** Continues after a sign-in with the first synchronisation, or directly with the dashboard if the client theme is off. */
export const loadPreloadedPackageContent = () => (isZORVThemeRequired ? redirect('DownloadPreloadedContents') : connectToSocketServer())

/** Opens the teacher's home page. Every start and sign-in ends here. */
export async function connectToSocketServer(): Promise<void> {
  if (isLiveClassOn()) {
    connectToClassroom()
    return redirect(isZORVThemeRequired ? 'DashboardNew' : 'Dashboard')
  }
  await callFcmPlugin()
  const home = await homePage()
  if (!isOpenedForResource() || (await networkCheck())) return redirect(home)
  store.set('uniqueCode', '')
  await showAlert(ERROR_NETWORK_NOT_AVAILABLE)
  await closeApplication()
}

async function homePage() {
  if (!isZORVThemeRequired) return 'Dashboard'
  return (await isAnyClassSetUp()) ? 'DashboardNew' : 'DownloadSubjectData'
}

/** Whether some class has all of the teacher's subjects downloaded. */
async function isAnyClassSetUp(): Promise<boolean> {
  const classes = await selectRecords(sql`
    select Subject.ClassId from Subject
    left join LicenseTracking on LicenseTracking.UserID = Subject.UserID and LicenseTracking.ClassId = Subject.ClassId
      and LicenseTracking.SubjectID = planclasid and LicenseTracking.Downloaded = 1 and LicenseTracking.isUserTaged = 1
    where Subject.UserID = ${store.get('UserID')} and Subject.isUserTaged = 1
    group by Subject.ClassId having count(distinct planclasid) = count(distinct LicenseTracking.SubjectID)`)
  return classes.length > 0
}

/** Whether a scanned book or link opened the app and its resource has not been shown yet. */
const isOpenedForResource = () => store.get('isFromScanned') === 'false' && store.get('uniqueCode') !== ''

/** Continues the sign-in once the terms are accepted or not required. */
export const continueAfterTerms = () => (isFirstPasswordChangeDue() ? openFirstPasswordChange() : loadPreloadedPackageContent())

/** Opens the password change that the platform may require at the first sign-in. */
export async function openFirstPasswordChange(): Promise<void> {
  store.set('BackPage', 'Login')
  store.set('isForgotPasswordClicked', false)
  await redirect('PasswordChange')
}

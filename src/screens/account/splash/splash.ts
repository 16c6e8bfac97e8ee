/*
 * Takes the app from its launch to the first page. The start is a chain whose order matters:
 * launch values and the storage permission come first, then the upgrade, the settings and a
 * possible update, and last the choice of the page from the stored teacher. Steps hand results on
 * mostly through the store. A step that refuses closes the app, while one that throws leaves the
 * splash page with a button that runs the whole chain again, so each step must bear being
 * repeated.
 */
import { TARGET_MOBILE_PLATFORM } from '../../../base/settings/configuration'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../../base/text/messages'
import { endsWithin } from '../../../base/time/endsWithin'
import { selectRecords } from '../../../database/access'
import { reportAccountEvent } from '../../../flows/account/accountEvents'
import { connectToSocketServer, openFirstPasswordChange } from '../../../flows/account/landing'
import { signInTeacherOfPartner, teacherOfPartner } from '../../../flows/account/partnerToken'
import { storeLoginUserToSharedPref } from '../../../flows/account/session'
import { getApplicationSettings, isFirstPasswordChangeDue } from '../../../flows/account/settings'
import { checkIsAppUpdated } from '../../../flows/account/upgrade'
import { checkAndSearchPreLoadedContentRepositoryExistance } from '../../../flows/resources/repository'
import { initServerTime } from '../../../frame/clock/serverClock'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { redirect } from '../../../frame/navigation/navigation'
import { closeStaleUsageRecord } from '../../../frame/usage/usage'
import { closeApplication } from '../../../plugin/app'
import { getDirectoryPath, verifyStoragePermissions } from '../../../plugin/deviceStorage'
import { showAlert } from '../../../plugin/dialogs'
import { getAssetId } from '../../../plugin/launchValues'
import { networkCheck } from '../../../plugin/network'
import { uploadAllWaitingMarks } from '../../../plugin/reviewUploader'
import { fetchServerTime } from '../../../plugin/time'
import { deleteLeftoverReplyFiles } from '../../../webservice/replyFiles'
import { checkIsAppUpdateAvailable } from './appUpdate'
import { endOfLaunch, type StoredTeacher } from './endOfLaunch'
import { splashView } from './splash.view'

page('splash', { view: splashView, ready: start })

/** Runs the app's start and opens the first page. */
async function start(): Promise<void> {
  try {
    resetLaunchKeys()
    // Not awaited, because nothing later in the start needs the time and a slow answer must not
    // hold up the launch.
    void showSchoolTime()
    await closeStaleUsageRecord()
    await storeLaunchValues()
    // Must come before the steps below that work on stored files. With "return await", a failure
    // to close is still caught here and offers the retry.
    if (!(await hasStoragePermission())) return await closeApplication()
    if (!(await checkIsAppUpdated())) return await closeApplication()
    // These three do not wait for one another, but all must be done before the next line, which
    // reads the update settings from the store.
    await Promise.all([deleteLeftoverReplyFiles(), checkAndSearchPreLoadedContentRepositoryExistance(), refreshSettings()])
    // False only if a newer version is published and the update is mandatory, even when the
    // teacher has just agreed to it.
    if (!(await checkIsAppUpdateAvailable())) return await closeApplication()
    await openFirstPage()
  } catch (error) {
    draw(splashView({ retry: () => busy(start) }))
    // Drawing the button would hide the cause, so the error still goes on to the caller.
    throw error
  }
}

/**
 * The store outlives a launch, so flags left by an earlier run would otherwise steer this one.
 */
function resetLaunchKeys(): void {
  store.set('redirectTo', 'splash')
  store.set('isFromScanned', false)
  store.set('isClassDownloading', false)
  store.set('isSurveyDisplayed', false)
  store.set('isFirstTimeLogIn', false)
}

async function showSchoolTime(): Promise<void> {
  const serverTime = await fetchServerTime()
  if (serverTime) initServerTime(serverTime)
}

async function storeLaunchValues(): Promise<void> {
  // An id that cannot be had is no reason to stop the launch; without the catch, the start would
  // end at the retry button.
  store.set('uniqueCode', await getAssetId().catch(() => ''))
  if (TARGET_MOBILE_PLATFORM === 'ios') store.set('appDirectoryName', await getDirectoryPath())
}

/**
 * Turns a rejection into false, so that a refused permission closes the app instead of counting as
 * a failed start.
 */
const hasStoragePermission = () =>
  verifyStoragePermissions().then(
    () => true,
    () => false,
  )

/** After this time the start goes on with the earlier settings. The device still stores the new ones when they come. */
const SETTINGS_TIMEOUT_MS = 5000

async function refreshSettings(): Promise<void> {
  // Offline, the start goes on with the stored settings at once instead of waiting for the
  // timeout.
  if (!(await networkCheck())) return
  await endsWithin(SETTINGS_TIMEOUT_MS, getApplicationSettings(false))
}

async function openFirstPage(): Promise<void> {
  store.set('isERPLogin', 0)
  const partnerUserId = await teacherOfPartner()
  const teacher = await storedTeacher()
  // '0' and an empty text both become 0 and mean not required. '1' means required, and so does a
  // text that is no number, since NaN differs from 0.
  const areTermsRequired = Number(store.get('isTermsAndConditionsAcceptRequired')) !== 0
  const end = endOfLaunch(teacher, {
    areTermsRequired,
    isPasswordChangeDue: isFirstPasswordChangeDue(),
    hasPartnerToken: partnerUserId !== undefined,
  })
  // 'Login' only says that the stored teacher cannot go on. If a partner app has handed one over,
  // the sign-in happens without the page.
  if (end === 'Login') return partnerUserId ? signInTeacherOfPartner(partnerUserId) : redirect(end)
  // True means that the report has settled how the start ends, so no other page may be opened
  // after it.
  if (await reportAccountEvent()) return
  // A teacher with '0' has ended at Login above, so this concerns an empty or null field: a
  // teacher from before the device noted who is signed in.
  if (!teacher?.isUserActive) await storeLoginUserToSharedPref(true)
  await uploadAllWaitingMarks()
  if (end === 'PasswordChange') return openFirstPasswordChange()
  if (end === 'home') return connectToSocketServer()
  // Only 'DownloadPreloadedContents' gets this far. The first synchronisation is impossible
  // offline, so the app says so and closes.
  if (await networkCheck()) return redirect(end)
  await showAlert(ERROR_NETWORK_NOT_AVAILABLE)
  await closeApplication()
}

/**
 * The left join keeps a teacher who has no row in UserActivity: LastSyncTime is then null and
 * leads to a synchronisation. An inner join would find nobody and lead to Login.
 */
async function storedTeacher(): Promise<StoredTeacher | undefined> {
  const [teacher] = await selectRecords<StoredTeacher>(sql`
    select IsERPLogin, IsTermsAndConditionsAccepted, isUserActive, LastSyncTime
    from UserDetails left join UserActivity on UserActivity.UserID = UserDetails.UserID
    where UserDetails.UserID = ${store.get('UserID')}`)
  return teacher
}

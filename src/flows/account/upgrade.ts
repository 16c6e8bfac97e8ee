import { sql } from '../../base/sql/sql'
import { type StoredKey, store } from '../../base/store/store'
import { deleteRecordsFromTable } from '../../database/access'
import { deletePrepackageData } from '../../database/cleanUp'
import { migrateTables } from '../../database/migrations/migrateTables'
import { scopedStorageDataMigration } from '../../database/migrations/scopedStorageDataMigration'
import { clearApplicationData, deleteContentsAtPath, getAppVersionCode } from '../../plugin/appVersion'
import { copyStorageToAppDirectory, getInternalAndExternalStorageExtractedDirectory } from '../../plugin/deviceStorage'
import { askToConfirm } from '../../plugin/dialogs'
import { CustomMessage } from '../../plugin/toast'
import { storeServerConfigDetails, storeServiceAndUserDetails } from './session'

/**
 * Migrates the data of an older app version, and returns whether the start may continue. The version code is stored last,
 * so an interrupted upgrade runs again at the next start.
 */
export async function checkIsAppUpdated(): Promise<boolean> {
  const installed = await getAppVersionCode()
  // NaN on a new installation, which fails every comparison and so skips all steps.
  const previousVersion = Number.parseInt(store.get('localAppVersionCode'), 10)
  await migrateTables(previousVersion)
  if (previousVersion >= installed) return true
  // The usage modules may differ for this version. They stay until the platform sends them, since this start may be offline.
  store.set('areModulesOutdated', true)
  if (mustSignInAgain(previousVersion) && !(await requestReLoginByClearningData())) return false
  if (store.get('UserID')) await configureDeviceServices()
  if (previousVersion < 18) await deletePreloadedFolderAndDataForVersionBelow18()
  if (previousVersion < 35) await scopedStorageMigration()
  if (previousVersion < 76) keepChosenCourse()
  store.set('localAppVersionCode', installed)
  return true
}

/** True below version 14, and if a teacher is stored without a version code, since that installation's state is unknown. */
const mustSignInAgain = (previousVersion: number) => previousVersion < 14 || (Number.isNaN(previousVersion) && store.get('UserID') !== '')

const keysOfTeacher: readonly StoredKey[] = [
  'UserID',
  'loginName',
  'Password',
  'currentYearClassId',
  'currentYearId',
  'isTermsAndConditionsAccepted',
]

/** Asks the teacher to sign in again and, if confirmed, clears the credentials. Returns whether it was confirmed. */
async function requestReLoginByClearningData(): Promise<boolean> {
  if (!(await askToConfirm('Application has been updated, please re-login.'))) return false
  await clearApplicationData().catch(() => {})
  await deleteRecordsFromTable('UserDetails', sql``)
  for (const key of keysOfTeacher) store.set(key, '')
  return true
}

/** Configures the device's background services, which may be new in this version. */
async function configureDeviceServices(): Promise<void> {
  await storeServiceAndUserDetails()
  await storeServerConfigDetails().catch(() => {})
}

async function deletePreloadedFolderAndDataForVersionBelow18(): Promise<void> {
  await deletePrepackageData()
  await deleteContentsAtPath(['ClassLevel 1', 'ClassLevel 2']).catch(() => {})
}

/** Earlier versions did not note whether the classic dashboard's course was chosen with "GO". If it was, the pickers show the same. */
function keepChosenCourse(): void {
  const isPicked =
    store.get('DashboardClassSectionId') === store.get('ClassSectionIdDropDown') &&
    store.get('DashboardsubjectId') === store.get('subjectIdDropDown')
  store.set('isDashboardCourseChosen', isPicked)
}

/** Moves the files into the app's own folder. If the teacher declines to retry, the app continues without the old pictures. */
async function scopedStorageMigration(): Promise<void> {
  try {
    await copyStorageToAppDirectory()
    await updateStoragePath()
    CustomMessage('Security patch updated successfully.')
  } catch {
    if (await askToConfirm('Patch update failed. Try again ?')) await scopedStorageMigration()
  }
  // The start looks for the content repository again.
  store.set('preLoadedDirectoryPath', '')
}

async function updateStoragePath(): Promise<void> {
  const { EXTERNAL_EXTRACTED_FOLDER_PATH, SCOPED_EXTRACTED_FOLDER_PATH } = await getInternalAndExternalStorageExtractedDirectory()
  if (!SCOPED_EXTRACTED_FOLDER_PATH) throw new Error('The new folder is not known.')
  const oldFolder = EXTERNAL_EXTRACTED_FOLDER_PATH || '/storage/emulated/0/.QuilnRepository/.Extracted'
  await scopedStorageDataMigration(oldFolder, SCOPED_EXTRACTED_FOLDER_PATH)
}

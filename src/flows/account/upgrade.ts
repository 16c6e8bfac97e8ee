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
 * Brings what an older version left on this device up to this one, and answers whether the app may go on. The version is
 * stored last: whatever ends the upgrade before lets the next start do it again.
 */
export async function checkIsAppUpdated(): Promise<boolean> {
  const installed = await getAppVersionCode()
  // Not a number on a new installation, which is lower than no version and needs none of the steps.
  const earlier = Number.parseInt(store.get('localAppVersionCode'), 10)
  if (earlier >= installed) return true
  await migrateTables(earlier)
  // The platform may count the use of this version by other modules.
  store.set('modulesObj', '')
  if (mustSignInAgain(earlier) && !(await requestReLoginByClearningData())) return false
  if (store.get('UserID')) await tellDevice()
  if (earlier < 18) await deletePreloadedFolderAndDataForVersionBelow18()
  if (earlier < 35) await scopedStorageMigration()
  store.set('localAppVersionCode', installed)
  return true
}

/** Also where a teacher is stored but no version: nothing is known of such an installation. */
const mustSignInAgain = (earlier: number) => earlier < 14 || (Number.isNaN(earlier) && store.get('UserID') !== '')

const keysOfTeacher: readonly StoredKey[] = ['UserID', 'loginName', 'Password', 'isTermsAndConditionsAccepted']

/** Answers whether the teacher agrees. */
async function requestReLoginByClearningData(): Promise<boolean> {
  if (!(await askToConfirm('Application has been updated, please re-login.'))) return false
  await clearApplicationData().catch(() => {})
  await deleteRecordsFromTable('UserDetails', sql``)
  for (const key of keysOfTeacher) store.set(key, '')
  return true
}

/** The device's own services may have come with the new version. */
async function tellDevice(): Promise<void> {
  await storeServiceAndUserDetails()
  await storeServerConfigDetails().catch(() => {})
}

async function deletePreloadedFolderAndDataForVersionBelow18(): Promise<void> {
  await deletePrepackageData()
  await deleteContentsAtPath(['ClassLevel 1', 'ClassLevel 2']).catch(() => {})
}

/** Moves the files into the app's own folder. A teacher who gives up goes on without the old pictures. */
async function scopedStorageMigration(): Promise<void> {
  try {
    await copyStorageToAppDirectory()
    await updateStoragePath()
    CustomMessage('Security patch updated successfully.')
  } catch {
    if (await askToConfirm('Patch update failed. Try again ?')) await scopedStorageMigration()
  }
}

async function updateStoragePath(): Promise<void> {
  const { EXTERNAL_EXTRACTED_FOLDER_PATH, SCOPED_EXTRACTED_FOLDER_PATH } = await getInternalAndExternalStorageExtractedDirectory()
  if (!SCOPED_EXTRACTED_FOLDER_PATH) throw new Error('The new folder is not known.')
  const oldFolder = EXTERNAL_EXTRACTED_FOLDER_PATH || '/storage/emulated/0/.QuilnRepository/.Extracted'
  await scopedStorageDataMigration(oldFolder, SCOPED_EXTRACTED_FOLDER_PATH)
}

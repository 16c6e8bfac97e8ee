/*
 * Runs the check against a device that holds two subjects and a folder for each of their classes,
 * then looks at the rows, the folders and the stored time. The time of the last check carries over
 * between calls within a test, and the second test depends on that.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { selectRecords } from '../../../database/access'
import { contentRepository } from '../../../device/files/storagePaths'
import { createStoredFolder, isStored } from '../../../device/files/storedFiles'
import { services } from '../../../device/services'
import { fillTables } from '../../../testing/device'
import { resetDevice, setKeys } from '../../../testing/screen'
import { checkAndDeleteOldSyllabus } from './oldSyllabus'

/**
 * The spy still calls the real method, so folders are really deleted unless a test makes it fail.
 */
const deleteFolders = vi.spyOn(services.checkForUpdatedVersion, 'deleteOldSyllabusFiles')

const folders = () => ['ClassVII', 'ClassIX'].map(name => `${contentRepository()}/${name}`)
const plans = async () => (await selectRecords(sql`select planclasid from Subject order by 1`)).map(row => row.planclasid)

async function storeScienceOfTwoClasses(): Promise<void> {
  // LastSyncTime has a value here so that a forced first synchronisation would show as a change.
  await fillTables({ Subject: [{ planclasid: '1702' }, { planclasid: '1902' }], UserActivity: [{ UserID: 501, LastSyncTime: '1000' }] })
  await Promise.all(folders().map(createStoredFolder))
}

beforeEach(async () => {
  await resetDevice()
  setKeys({ UserID: 501, WebUserID: 9501 })
  await storeScienceOfTwoClasses()
})

test('deletes the rows and the folder of a changed syllabus', async () => {
  await checkAndDeleteOldSyllabus()
  expect(await plans()).toEqual(['1702'])
  expect(await Promise.all(folders().map(isStored))).toEqual([true, false])
})

test('a change that was handled deletes nothing and forces no synchronisation', async () => {
  await checkAndDeleteOldSyllabus()
  // Puts back what the first check deleted. A second deletion would then be visible, while a check
  // that does nothing leaves both plans.
  await storeScienceOfTwoClasses()
  await checkAndDeleteOldSyllabus()
  expect(await plans()).toContain('1902')
  expect(await selectRecords(sql`select LastSyncTime from UserActivity`)).toEqual([{ LastSyncTime: '1000' }])
  // The one call belongs to the first check.
  expect(deleteFolders).toHaveBeenCalledOnce()
})

test('a clean-up that fails stores no time', async () => {
  deleteFolders.mockRejectedValueOnce(new Error('The folder is in use'))
  await expect(checkAndDeleteOldSyllabus()).rejects.toThrow('in use')
  // The clean-up rejects before the time is set, so the next check asks from the same point again.
  expect(store.get('SyllabusChangesInfoLastSyncTime')).toBe('')
})

/*
 * Compares the app's version with a published one, and deletes the teacher's data or content
 * folders on request.
 */
import { appVersionCode } from '../../base/settings/identity'
import type { Services } from '../../plugin/services'
import { contentRepository } from '../files/storagePaths'
import { deleteStored } from '../files/storedFiles'
import { saveStore } from '../storage/storeBackup'
import { forgetTeacher } from '../storage/storedValues'

export const checkForUpdatedVersion: Services['checkForUpdatedVersion'] = {
  getAppVersionCode: async () => appVersionCode,
  // An equal code is no update: with version 12 installed, 13 gives true, 12 gives false.
  checkForUpdatedVersion: async ([publishedCode]) => ({ isUpdateAvailable: publishedCode > appVersionCode }),
  async ClearApplicationData() {
    forgetTeacher()
    // Saved only after `forgetTeacher`, so that the save does not come from the state before it.
    await saveStore()
  },
  deleteContentsAtPath: deleteContentFolders,
  deleteOldSyllabusFiles: deleteContentFolders,
}

/**
 * The names are relative to the content repository. All deletions start at once, and one that
 * fails rejects the whole call without stopping the others.
 */
async function deleteContentFolders(folders: readonly string[]): Promise<void> {
  await Promise.all(folders.map(folder => deleteStored(`${contentRepository()}/${folder}`)))
}

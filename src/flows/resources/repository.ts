import { fullPath } from '../../base/files/devicePath'
import { APP_FOLDER } from '../../base/files/paths'
import { isIos } from '../../base/settings/settings'
import { store } from '../../base/store/store'
import { PRELOADED_CONTENT_FOLDER_NOT_FOUND } from '../../base/text/messages'
import {
  checkFileOrFolderExistance,
  checkPreloadedTestMediaExistance,
  createPreloadedContentRepository,
  type Existence,
} from '../../plugin/contentRepository'
import { alertedFailure } from '../../plugin/dialogs'
import { toastedFailure } from '../../plugin/toast'

/** Finds or creates the preloaded content repository, stores its path, and returns whether one is known. */
export async function checkAndSearchPreLoadedContentRepositoryExistance(): Promise<boolean> {
  const known = store.get('preLoadedDirectoryPath')
  if (isIos() && known && (await checkFileOrFolderExistance([known]).catch(() => 'Missing')) === 'Exist') return true
  await checkAndCreatePreLoadedContentRepository(isIos() ? '' : known)
  return store.get('preLoadedDirectoryPath') !== ''
}

/** A failure leaves the stored path as it is. */
async function checkAndCreatePreLoadedContentRepository(currentPath: string): Promise<void> {
  try {
    store.set('preLoadedDirectoryPath', await createPreloadedContentRepository(currentPath))
  } catch (error) {
    console.warn('The content repository could not be created.', error)
  }
}

/** Makes sure that the repository exists; otherwise shows an alert and rejects. */
export async function requireRepository(): Promise<void> {
  if (!(await checkAndSearchPreLoadedContentRepositoryExistance())) throw await alertedFailure(PRELOADED_CONTENT_FOLDER_NOT_FOUND)
}

export const repositoryPath = (pathInside: string) => `${store.get('preLoadedDirectoryPath')}/${pathInside}`

/**
 * Returns the device path of a resource's stored path. Only the path tells where the file lies: one asset may have rows that are marked
 * as preloaded and rows that are not.
 */
export const fullPathOf = (storedPath: string) =>
  storedPath.includes(`${APP_FOLDER}/`) ? fullPath(storedPath) : repositoryPath(storedPath)

/** Returns the web address in a stored path, which the platform may have prefixed with a folder. */
export const webLinkIn = (storedPath: string) => /https?:\/\/.*/s.exec(storedPath)?.[0]

export const checkIsLearningResourceExist = (path: string) => exists(checkFileOrFolderExistance([path]))

/** Whether the pictures of the preloaded tests are in the repository. Not used by the app. */
export const checkIsPreloadedTestMediaExist = () => exists(checkPreloadedTestMediaExistance(store.get('preLoadedDirectoryPath')))

/** Reads the answer of an existence test. If the test itself fails, shows a toast and rejects. */
export const exists = (test: Promise<Existence>) =>
  test.then(
    answer => answer === 'Exist',
    () => Promise.reject(toastedFailure('Please try again')),
  )

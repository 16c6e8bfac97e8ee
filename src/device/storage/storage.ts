/** The folder of the browser's own file storage that holds everything of this device: database and files. */
export const storage = { folder: 'teacher-app' }

/**
 * Asks the browser to keep the storage for good. Some refuse, and clear it after weeks without a visit; unsent work is
 * then at risk, which pages can ask for with `navigator.storage.persisted()`.
 */
export async function requestPersistentStorage(): Promise<void> {
  if (!(await navigator.storage.persisted())) await navigator.storage.persist()
}

/** The folders in the origin private file system that hold this device's files and its database. */
export const storage = { folder: 'teacher-app', databaseFolder: 'teacher-app' }

/**
 * Asks the browser for persistent storage. If it refuses, it may clear the data after weeks without a visit, including
 * unsent work. Pages can check with `navigator.storage.persisted()`.
 */
export async function requestPersistentStorage(): Promise<void> {
  if (!(await navigator.storage.persisted())) await navigator.storage.persist()
}

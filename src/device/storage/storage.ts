/** The folder in the origin private file system that holds this device's database and files. */
export const storage = { folder: 'teacher-app' }

/**
 * Asks the browser for persistent storage. If it refuses, it may clear the data after weeks without a visit, including
 * unsent work. Pages can check with `navigator.storage.persisted()`.
 */
export async function requestPersistentStorage(): Promise<void> {
  if (!(await navigator.storage.persisted())) await navigator.storage.persist()
}

/** The folders in the origin private file system that hold this device's files and its database. */
export const storage = { folder: 'teacher-app', databaseFolder: 'teacher-app' }

/**
 * Asks the browser for persistent storage. If it refuses, it may clear the data after weeks without a visit, including
 * unsent work. Pages can check with `navigator.storage.persisted()`.
 */
export async function requestPersistentStorage(): Promise<void> {
  if (!(await navigator.storage.persisted())) await navigator.storage.persist()
}

/**
 * Chromium keeps the files of private and guest windows in memory. Ten minutes after their last use it drops them, the open
 * database included, however long a teacher may read.
 */
const LOOK_INTERVAL_MS = 4 * 60_000

/** Uses the app's folder regularly, so that a private window keeps it while the app is open. */
export function keepFilesInUse(): void {
  async function look(): Promise<void> {
    const top = await navigator.storage.getDirectory()
    await top.getDirectoryHandle(storage.folder)
  }
  setInterval(() => look().catch(error => console.warn("The app's folder cannot be found:", error)), LOOK_INTERVAL_MS)
}

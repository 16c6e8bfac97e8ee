const NO_FILE_STORAGE =
  'This browser does not let the app store your classes and marks. If this is a private window, open the app in a normal one. ' +
  'Otherwise allow this site to store data, or update the browser.'

/** Rejects with a user-facing message if the browser has no file storage that a worker can write, as in private windows. */
export async function requireFileStorage(): Promise<void> {
  try {
    await navigator.storage.getDirectory()
    if ('createSyncAccessHandle' in FileSystemFileHandle.prototype) return
  } catch (error) {
    console.warn('The browser refuses its file storage:', error)
  }
  throw new Error(NO_FILE_STORAGE)
}

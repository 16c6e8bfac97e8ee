import startSqlite, { type Database } from '@sqlite.org/sqlite-wasm'

const DB_SHORT_NAME = 'PymVantrel'
const LOCK_TIMEOUT_MS = 5000

/** Opens the database of a folder in the browser's own file storage, for this page alone. */
export async function openDatabaseFile(folder: string): Promise<Database> {
  const directory = `${folder}/database`
  const [sqlite] = await Promise.all([startSqlite(), lockForGood(directory)])
  // Without the second option, the library deletes the database when it fails to open its files.
  const storage = await sqlite.installOpfsSAHPoolVfs({ directory, preserveOnInitFailure: true })
  // A first start that was interrupted leaves fewer files than the database and its log need.
  await storage.reserveMinimumCapacity(6)
  const database = new storage.OpfsSAHPoolDb(`/${DB_SHORT_NAME}`)
  // Only exclusive locking allows the fast log here, so it comes first. A power cut loses nothing that was written.
  database.exec('pragma locking_mode = exclusive; pragma journal_mode = wal; pragma synchronous = full')
  return database
}

/** The lock ends with this worker. After a reload, the worker of the page before may need a moment to go. */
const lockForGood = (name: string) =>
  new Promise<void>((resolve, reject) => {
    const hold = () => {
      resolve()
      return new Promise(() => {})
    }
    navigator.locks
      .request(name, { signal: AbortSignal.timeout(LOCK_TIMEOUT_MS) }, hold)
      .catch(() => reject(new Error('The app is open in another tab. Close it there, then try again.')))
  })

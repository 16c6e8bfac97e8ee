import startSqlite, { type Database, type Sqlite3Static, type SqlValue } from '@sqlite.org/sqlite-wasm'
import { comparablePath } from '../../base/schema/schoolPath'
import { requireFileStorage } from './fileStorageCheck'

const DB_SHORT_NAME = 'PymVantrel'
const LOCK_TIMEOUT_MS = 5000

export interface DatabaseFile {
  database: Database
  /** Returns a copy of the whole database, including the commits that are still in its log. */
  exportFile(): Blob
}

/** In place of a folder: the database is lost with its worker. Tests use it, since their browser profiles write files slowly. */
export const IN_MEMORY = ':memory:'

/** Opens the database in a folder of the origin private file system, locked against other tabs. */
export async function openDatabaseFile(folder: string): Promise<DatabaseFile> {
  if (folder === IN_MEMORY) return openInMemory()
  await requireFileStorage()
  const directory = `${folder}/database`
  const [sqlite] = await Promise.all([loadSqlite(), acquireLock(directory)])
  // Without `preserveOnInitFailure`, the library deletes the database when it fails to open its files.
  const storage = await withoutTrialFile(() => sqlite.installOpfsSAHPoolVfs({ directory, preserveOnInitFailure: true }))
  // A first start that was interrupted leaves fewer files than the database and its log need.
  await storage.reserveMinimumCapacity(6)
  const database = new storage.OpfsSAHPoolDb(`/${DB_SHORT_NAME}`)
  // WAL works here only with exclusive locking, so that comes first. `synchronous = full` keeps commits through a power cut.
  database.exec('pragma locking_mode = exclusive; pragma journal_mode = wal; pragma synchronous = full')
  return withAdditions(sqlite, database)
}

/**
 * The library begins by creating a file, only to see whether an old browser would close it asynchronously. A full device
 * cannot, although it still reads and overwrites the database. So the library's first look at the storage finds a pretended one.
 */
function withoutTrialFile<Result>(install: () => Result): Result {
  const file = { createSyncAccessHandle: async () => ({ close() {} }) }
  const folder = { getFileHandle: async () => file, removeEntry: async () => {} }
  Object.defineProperty(navigator.storage, 'getDirectory', { configurable: true, value: async () => folder })
  try {
    return install()
  } finally {
    // Uncovers the browser's own operation.
    Reflect.deleteProperty(navigator.storage, 'getDirectory')
  }
}

async function openInMemory(): Promise<DatabaseFile> {
  const sqlite = await loadSqlite()
  return withAdditions(sqlite, new sqlite.oo1.DB(IN_MEMORY))
}

/** Adds the table of the store's backup, and the function that `areSamePaths` uses. */
function withAdditions({ capi }: Sqlite3Static, database: Database): DatabaseFile {
  database.exec('create table if not exists StoreBackup (name text primary key, value text)')
  const comparable = (_: number, path: SqlValue) => (typeof path === 'string' ? comparablePath(path) : null)
  database.createFunction('comparablePath', comparable, { deterministic: true })
  return { database, exportFile: () => new Blob([capi.sqlite3_js_db_export(database).slice()]) }
}

/** What can fail here is the download of SQLite's file, of which the library's message says nothing that a teacher understands. */
const loadSqlite = () =>
  startSqlite().catch(error => {
    console.warn('SQLite could not be loaded:', error)
    throw new Error('The database could not be loaded. Please check your connection.')
  })

/** Takes a Web Lock for the lifetime of this worker. It waits briefly, because after a reload the previous worker may still hold it. */
const acquireLock = (name: string) =>
  new Promise<void>((resolve, reject) => {
    const hold = () => {
      resolve()
      return new Promise(() => {})
    }
    navigator.locks
      .request(name, { signal: AbortSignal.timeout(LOCK_TIMEOUT_MS) }, hold)
      .catch(() => reject(new Error('The app is open in another tab. Close it there, then try again.')))
  })

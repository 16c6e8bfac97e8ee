// Browsers write localStorage to disk many seconds late, so a power cut takes the store back to an earlier state, and content
// that the school publishes may clear it. The database therefore holds a copy of all that the app keeps there, and a start
// repairs the store from it.
import { storedKeys } from 'virtual:stored-keys'
import { fileAddress } from '../../base/files/devicePath'
import { isDeviceFull, isStorageFailure } from '../../base/sql/databaseAnswer'
import { sql } from '../../base/sql/sql'
import type { Statement } from '../../plugin/SQLite'
import { selectRows, transaction } from '../database/client'
import { showToast } from '../shell/toasts'

/** Counts the saves. If the store has a lower number than the backup, it has lost what was saved last. */
const SAVE_NUMBER = 'device.saveNumber'

/** Gathers the keys that a page change writes. */
const SAVE_DELAY_MS = 1000

const declaredKeys = new Set(storedKeys)
const isOfApp = (key: string) => key.startsWith('device.') || declaredKeys.has(key)
const isContent = (address: string) => address.startsWith(fileAddress('/storage/'))

/** The app's keys as they were last seen in the store. */
let seen = new Map<string, string>()
const unsaved = new Set<string>()
let saveTimer: ReturnType<typeof setTimeout> | undefined

/**
 * Opens the database, and repairs the store if it has lost something. Called first, it is done before the database answers
 * a page: the start page may open meanwhile, as long as it reads the store only after its first query.
 */
export async function repairStore(): Promise<void> {
  const atStart: Record<string, string> = { ...localStorage }
  const rows = await selectRows<{ name: string; value: string }>(sql`select name, value from StoreBackup`)
  seen = new Map(rows.map(({ name, value }) => [name, value]))
  if (saveNumberIn(seen.get(SAVE_NUMBER)) > saveNumberIn(localStorage.getItem(SAVE_NUMBER))) restore(atStart)
  else if (localStorage.getItem(SAVE_NUMBER) === null) localStorage.setItem(SAVE_NUMBER, '0')
  addEventListener('storage', noticeChange)
  saveSoon()
}

const saveNumberIn = (text: string | null | undefined) => Number(text ?? 0)

/** Makes the store equal to the backup, except for what this start has written already. */
function restore(atStart: Readonly<Record<string, string>>): void {
  for (const key of new Set([...Object.keys(atStart).filter(isOfApp), ...seen.keys()])) putBack(key, atStart[key] ?? null)
}

/** Replaces a wrong value with the one last seen, unless the app has written another since. */
function putBack(key: string, wrong: string | null): void {
  if (localStorage.getItem(key) !== wrong) return
  const value = seen.get(key)
  if (value === undefined) localStorage.removeItem(key)
  else localStorage.setItem(key, value)
}

/** Saves the store to the database, in one transaction with the given statements. */
export async function saveStore(statements: readonly Statement[] = []): Promise<void> {
  clearTimeout(saveTimer)
  saveTimer = undefined
  noteChanges()
  const saveNumber = String(saveNumberIn(localStorage.getItem(SAVE_NUMBER)) + 1)
  localStorage.setItem(SAVE_NUMBER, saveNumber)
  note(SAVE_NUMBER, saveNumber)
  const keys = [...unsaved]
  unsaved.clear()
  const entries = keys.flatMap(key => (seen.has(key) ? [[key, seen.get(key)]] : []))
  try {
    await transaction([
      ...statements,
      sql`delete from StoreBackup where name in (select value from json_each(${JSON.stringify(keys)}))`,
      sql`insert into StoreBackup select value ->> 0, value ->> 1 from json_each(${JSON.stringify(entries)})`,
    ])
  } catch (error) {
    for (const key of keys) unsaved.add(key)
    throw error
  }
}

/** Saves the store within a second, for changes by the device. Until then a power cut undoes them, but all of them together. */
export function saveSoon(): void {
  noteChanges()
  scheduleSave()
}

function scheduleSave(): void {
  saveTimer ??= setTimeout(() => saveStore().catch(reportUnsaved), SAVE_DELAY_MS)
}

let isFailureReported = false

/** Every start saves the store, so a teacher whose device stores nothing learns of it at once, and not with the first mark. */
function reportUnsaved(error: unknown): void {
  console.warn('The store could not be saved:', error)
  if (!isStorageFailure(error) || isFailureReported) return
  isFailureReported = true
  showToast(isDeviceFull(error) ? FULL_TEXT : error.message)
}

const FULL_TEXT =
  'This device is full. You can use what is on it, but new marks, classes and downloads cannot be stored until you free some space.'

/** Runs after a change by any other document of this address: a screen, or the content that it shows. */
function noticeChange({ storageArea, key, newValue, url }: StorageEvent): void {
  if (storageArea !== localStorage) return
  // Without an address, the browser itself has deleted the site's data for its user, the database included.
  if (key === null && !url) seen.clear()
  if (newValue === null) putBackIfCleared()
  if (key !== null && isOfApp(key)) {
    // Content may use a name of the app for a value of its own.
    if (isContent(url)) putBack(key, newValue)
    // The event's value counts, because the store may have been cleared since.
    else note(key, newValue ?? localStorage.getItem(key))
  }
  if (unsaved.size) scheduleSave()
}

function noteChanges(): void {
  putBackIfCleared()
  for (const key of new Set([...seen.keys(), ...Object.keys(localStorage).filter(isOfApp)])) note(key, localStorage.getItem(key))
}

function note(key: string, value: string | null): void {
  if ((seen.get(key) ?? null) === value) return
  if (value === null) seen.delete(key)
  else seen.set(key, value)
  unsaved.add(key)
}

/** Puts the app's keys back if content has removed everything. Its own keys stay away, so that the content does start again. */
function putBackIfCleared(): void {
  if (localStorage.getItem(SAVE_NUMBER) !== null) return
  for (const [key, value] of seen) if (localStorage.getItem(key) === null) localStorage.setItem(key, value)
}

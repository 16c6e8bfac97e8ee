import { storage } from '../storage/storage'

const KEYS = 'keys'
const NAME = 'texts'

/** Returns this device's encryption key, creating it on first use. It is not extractable, even by the app. */
export async function deviceKey(): Promise<CryptoKey> {
  const fresh = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])
  const database = await openKeys()
  try {
    return await getOrAddKey(database, fresh)
  } finally {
    database.close()
  }
}

/** Returns the stored key or stores the new one, in one transaction: a second key would make existing data unreadable. */
function getOrAddKey(database: IDBDatabase, fresh: CryptoKey): Promise<CryptoKey> {
  const transaction = database.transaction(KEYS, 'readwrite', { durability: 'strict' })
  const keys = transaction.objectStore(KEYS)
  const search: IDBRequest<CryptoKey | undefined> = keys.get(NAME)
  search.onsuccess = () => search.result ?? keys.add(fresh, NAME)
  return new Promise((resolve, reject) => {
    transaction.oncomplete = () => resolve(search.result ?? fresh)
    transaction.onabort = () => reject(transaction.error)
  })
}

function openKeys(): Promise<IDBDatabase> {
  const opening = indexedDB.open(`${storage.folder}.keys`)
  opening.onupgradeneeded = () => opening.result.createObjectStore(KEYS)
  return new Promise((resolve, reject) => {
    opening.onsuccess = () => resolve(opening.result)
    opening.onerror = () => reject(opening.error)
  })
}

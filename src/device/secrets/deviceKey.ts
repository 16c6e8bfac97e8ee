import { storage } from '../storage/storage'

const KEYS = 'keys'
const NAME = 'texts'

/** The key of this device for texts that it protects. The browser encrypts with it, but gives it to nobody, not even to us. */
export async function deviceKey(): Promise<CryptoKey> {
  const fresh = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])
  const database = await openKeys()
  try {
    return await keepFirst(database, fresh)
  } finally {
    database.close()
  }
}

/** In one transaction: a second key would make unreadable what the first has encrypted. */
function keepFirst(database: IDBDatabase, fresh: CryptoKey): Promise<CryptoKey> {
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

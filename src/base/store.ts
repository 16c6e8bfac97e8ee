import type { StoredKeys } from './storedKeys'

export type StoredKey = keyof StoredKeys & string

/**
 * What pages hand to each other and what outlives the app's restart: texts under fixed keys. A key that was never
 * written reads as the empty text; `has` tells the two apart.
 */
export const store = {
  get: (key: StoredKey): string => localStorage.getItem(key) ?? '',
  has: (key: StoredKey): boolean => localStorage.getItem(key) !== null,
  set: (key: StoredKey, value: string | number | boolean): void => localStorage.setItem(key, String(value)),
  remove: (key: StoredKey): void => localStorage.removeItem(key),
}

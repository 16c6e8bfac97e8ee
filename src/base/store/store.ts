import type { StoredKeys } from './storedKeys'

export type StoredKey = keyof StoredKeys & string

/** Numbers and booleans are stored as strings. */
type Storable<Text extends string> = Text | '' | (string extends Text ? number | boolean : Text extends `${boolean}` ? boolean : never)

/**
 * Typed key-value store for handing values between pages; it survives a restart. A key that was never set reads as "", and
 * `has` tells the two apart.
 */
export const store = {
  get: <Key extends StoredKey>(key: Key) => (localStorage.getItem(key) ?? '') as StoredKeys[Key] | '',
  has: (key: StoredKey): boolean => localStorage.getItem(key) !== null,
  set: <Key extends StoredKey>(key: Key, value: Storable<StoredKeys[Key]>): void => localStorage.setItem(key, String(value)),
  remove: (key: StoredKey): void => localStorage.removeItem(key),
}

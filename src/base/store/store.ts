import type { StoredKeys } from './storedKeys'

export type StoredKey = keyof StoredKeys & string

/** Numbers and flags are stored as their texts. */
type Storable<Text extends string> = Text | '' | (string extends Text ? number | boolean : Text extends `${boolean}` ? boolean : never)

/**
 * What pages hand to each other and what outlives the app's restart: texts under fixed keys. A key that was never
 * written reads as the empty text; `has` tells the two apart.
 */
export const store = {
  get: <Key extends StoredKey>(key: Key) => (localStorage.getItem(key) ?? '') as StoredKeys[Key] | '',
  has: (key: StoredKey): boolean => localStorage.getItem(key) !== null,
  set: <Key extends StoredKey>(key: Key, value: Storable<StoredKeys[Key]>): void => localStorage.setItem(key, String(value)),
  remove: (key: StoredKey): void => localStorage.removeItem(key),
}

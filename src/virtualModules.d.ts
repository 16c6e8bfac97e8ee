/**
 * Types two virtual modules for the compiler: loaders of pages by name, where a name may have
 * none, and a read-only list of keys.
 */
declare module 'virtual:pages' {
  export const pages: Partial<Record<string, () => Promise<unknown>>>
}

declare module 'virtual:stored-keys' {
  export const storedKeys: readonly string[]
}

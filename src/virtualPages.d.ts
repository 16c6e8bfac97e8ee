/**
 * Types the page loaders by name; `Partial` makes callers handle a name without one.
 */
declare module 'virtual:pages' {
  export const pages: Partial<Record<string, () => Promise<unknown>>>
}

import type { PageName } from '../base/pages'

export interface Header {
  /** What "Sync" in the slide menu does; without it, the menu has no such entry. */
  sync?: () => unknown
  /** On the way to the first class, the menu offers nothing that needs one. */
  isReduced?: boolean
}

/** Draws the bar and the slide menu. */
export function showHeader(_page: PageName, _header: Header): void {}

/** Brings name, pictures, unread count and last synchronisation up to date. */
export async function refreshHeader(): Promise<void> {}

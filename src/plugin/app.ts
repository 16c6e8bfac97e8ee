import type { PageAddress } from '../base/pages'
import { native } from './bridge'

interface App {
  /** Replaces the current page. */
  open(args: [page: PageAddress]): Promise<void>
  /** Returns to the previous page; does nothing if there is none. */
  back(args: []): Promise<void>
  /**
   * Announces that the next `open` is a return to the last visited of these pages, or else to the first. Resolves with
   * the page, which then has the back stack of that visit.
   */
  rewind(args: readonly [PageAddress, ...PageAddress[]]): Promise<PageAddress>
  /** Keeps the place on the current page with its entry in the back stack. A return to the page hands it back. */
  keepPlace(args: [place: string]): Promise<void>
  exit(args: []): Promise<void>
}

declare module './services' {
  interface Services {
    App: App
  }
}

export const openPage = (address: PageAddress) => native('App', 'open', [address])

/**
 * Opens a page again, and drops the pages visited since from the back stack, so that its back control does not lead to them. Of
 * several pages, it opens the one that was visited last, or else the first.
 */
export async function reopenPage(...addresses: [PageAddress, ...PageAddress[]]): Promise<void> {
  await openPage(await native('App', 'rewind', addresses))
}

/** Opens the previous page of the back stack. Pages call `goBackInHistory`, which asks about unsaved input first. */
export const openPreviousPage = () => native('App', 'back', [])

export const keepPlace = (place: string) => native('App', 'keepPlace', [place])

/** Closes the app at once. */
export const closeApplication = () => native('App', 'exit', [])

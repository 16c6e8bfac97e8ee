import type { PageAddress } from '../base/pages'
import { native } from './bridge'

interface App {
  /** Replaces the current page. */
  open(args: [page: PageAddress]): Promise<void>
  /** Returns to the previous page; does nothing if there is none. */
  back(args: []): Promise<void>
  /** Announces that the next `open` is a return to this page, which then has the back stack of its last visit. */
  rewind(args: [page: PageAddress]): Promise<void>
  exit(args: []): Promise<void>
}

declare module './services' {
  interface Services {
    App: App
  }
}

export const openPage = (address: PageAddress) => native('App', 'open', [address])

/** Opens a page again, and drops the pages visited since from the back stack, so that its back control does not lead to them. */
export async function reopenPage(address: PageAddress): Promise<void> {
  await native('App', 'rewind', [address])
  await openPage(address)
}

/** Opens the previous page of the back stack. Pages call `goBackInHistory`, which asks about unsaved input first. */
export const openPreviousPage = () => native('App', 'back', [])

/** Closes the app at once. */
export const closeApplication = () => native('App', 'exit', [])

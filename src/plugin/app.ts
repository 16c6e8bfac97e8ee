import type { PageAddress } from '../base/pages'
import { native } from './bridge'

interface App {
  /** Replaces the current page. */
  open(args: [page: PageAddress]): Promise<void>
  /** Returns to the previous page; does nothing if there is none. */
  back(args: []): Promise<void>
  exit(args: []): Promise<void>
}

declare module './services' {
  interface Services {
    App: App
  }
}

export const openPage = (address: PageAddress) => native('App', 'open', [address])

/** Opens the previous page of the back stack. Pages call `goBackInHistory`, which asks about unsaved input first. */
export const openPreviousPage = () => native('App', 'back', [])

/** Closes the app at once. */
export const closeApplication = () => native('App', 'exit', [])

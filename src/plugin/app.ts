import type { PageAddress } from '../base/pages'
import { native } from './bridge'

interface App {
  /** Replaces the current page. A return also drops all pages since the last visit of that page from the back stack. */
  open(args: [page: PageAddress, direction?: 'return']): Promise<void>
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

export const reopenPage = (address: PageAddress) => native('App', 'open', [address, 'return'])

/** Opens the previous page of the back stack. Pages call `goBackInHistory`, which asks about unsaved input first. */
export const openPreviousPage = () => native('App', 'back', [])

/** Closes the app at once. */
export const closeApplication = () => native('App', 'exit', [])

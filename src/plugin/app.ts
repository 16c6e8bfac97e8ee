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

/** Returns to the previous page in the back stack. Most pages return to a fixed page instead. */
export const goBackInHistory = () => native('App', 'back', [])

/** Closes the app at once. */
export const closeApplication = () => native('App', 'exit', [])

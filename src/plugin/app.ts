import type { PageAddress } from '../base/pages'
import { native } from './bridge'

interface App {
  /** Puts another page in place of the one that shows. */
  open(args: [page: PageAddress]): Promise<void>
  /** Returns to the page that showed before; stays where there is none. */
  back(args: []): Promise<void>
  exit(args: []): Promise<void>
}

declare module './services' {
  interface Services {
    App: App
  }
}

export const openPage = (address: PageAddress) => native('App', 'open', [address])

/** Back by the pages that showed. Most pages have a fixed page to return to instead. */
export const goBackInHistory = () => native('App', 'back', [])

/** Closes the app at once. */
export const closeApplication = () => native('App', 'exit', [])

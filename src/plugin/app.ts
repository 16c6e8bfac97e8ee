import { type PageName, type Pages, pageAddress } from '../base/pages'
import { native } from './bridge'

export interface App {
  /** Puts another page in place of the one that shows. */
  open(args: [page: string]): Promise<void>
  /** Returns to the page that showed before; stays where there is none. */
  back(args: []): Promise<void>
  exit(args: []): Promise<void>
  /** Opens the app that the system knows for the link's scheme. */
  launch(args: [link: string]): Promise<void>
}

export const openPage = <Name extends PageName>(name: Name, input?: Pages[Name]) => native('App', 'open', [pageAddress(name, input)])

/** Back by the pages that showed. Most pages have a fixed page to return to instead. */
export const goBackInHistory = () => native('App', 'back', [])

/** Closes the app at once. */
export const closeApplication = () => native('App', 'exit', [])

export const launchApp = (scheme: string, values: Record<string, string>) =>
  native('App', 'launch', [`${scheme}://?${new URLSearchParams(values)}`])

/** Shows a page of the web outside of the app. */
export const openInBrowser = (address: string) => window.open(address, '_blank', 'noopener')

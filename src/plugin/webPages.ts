import { native } from './bridge'

/** A page of the web. */
export interface WebPage {
  address: string
  /** What is posted to it; left out where it is only visited. */
  form?: Record<string, string>
}

interface WebPages {
  open(args: [page: WebPage]): Promise<boolean>
}

declare module './services' {
  interface Services {
    WebPages: WebPages
  }
}

/** Opens a page of the web in a window beside the app. False when the teacher would rather not. */
export const openWebPage = (page: WebPage) => native('WebPages', 'open', [page])

import { native } from './bridge'

/** A page of the web. */
export interface WebPage {
  address: string
  /** What is posted to it; left out where it is only visited. */
  form?: Record<string, string>
}

export interface WebPages {
  /** Opens the page in a window of its own. False when the browser first wants a tap. */
  open(args: [page: WebPage]): Promise<boolean>
}

export const openWindow = (page: WebPage) => native('WebPages', 'open', [page])

import { native } from './bridge'

export interface WebPage {
  address: string
  /** Fields to POST to the address; omit for a plain GET. */
  form?: Record<string, string>
  /** An address that a student gave. It opens on its own host even where the school's pages open below the app's. */
  isUntrusted?: boolean
}

interface WebPages {
  open(args: [page: WebPage]): Promise<boolean>
  showPdf(args: [address: string, title: string]): Promise<void>
}

declare module './services' {
  interface Services {
    WebPages: WebPages
  }
}

/** Shows a PDF of the web in the app's viewer until the teacher closes it. Rejects if it cannot be fetched. */
export const showWebPdf = (address: string, title: string) => native('WebPages', 'showPdf', [address, title])

/** Opens a web page in a new window. Returns false if the teacher declines. */
export const openWebPage = (page: WebPage) => native('WebPages', 'open', [page])

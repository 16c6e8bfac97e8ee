import type { WebPage } from '../plugin/webPages'
import { afterTouch } from './afterTouch'
import { WebPages } from './services/WebPages'

/** Opens a link outside of the app: a page in the browser, any other in the app that the system knows for it. */
export async function openOutside(link: string): Promise<void> {
  const { protocol } = new URL(link)
  if (protocol === 'javascript:') throw new Error('A link must not run in the app.')
  if (/^https?:$/.test(protocol)) await openWebPage({ address: link })
  else location.assign(link)
}

export async function openWebPage(page: WebPage): Promise<void> {
  await afterTouch(`Open ${new URL(page.address).host}`, () => WebPages.open([page]))
}

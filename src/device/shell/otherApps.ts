import { WebPages } from '../services/WebPages'

/**
 * Opens a link outside of the app: a page in the browser, any other in the app that the system knows for it. False when
 * the teacher would rather not; whether there is such an app, no browser tells.
 */
export async function openOutside(link: string): Promise<boolean> {
  const { protocol } = new URL(link)
  if (protocol === 'javascript:') throw new Error('A link must not run in the app.')
  if (/^https?:$/.test(protocol)) return WebPages.open([{ address: link }])
  location.assign(link)
  return true
}

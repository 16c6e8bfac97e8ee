import { WebPages } from '../services/WebPages'

/** The two book readers, and the apps for online meetings. */
const APP_SCHEMES = ['wendmark:', 'wm2:', 'zoomus:', 'msteams:']

/**
 * Opens a link outside of the app: a page in the browser, any other in the app that the system knows for it. False when
 * the teacher would rather not; whether there is such an app, no browser tells.
 */
export async function openOutside(link: string): Promise<boolean> {
  if (!APP_SCHEMES.includes(new URL(link).protocol)) return WebPages.open([{ address: link }])
  location.assign(link)
  return true
}

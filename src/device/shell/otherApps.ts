import { WebPages } from '../services/WebPages'

/** The two book readers, the sibling app, the viewer of a period's files, and the apps for online meetings. */
const APP_SCHEMES = ['wendmark:', 'wm2:', 'glimmerfold:', 'resourceviewer:', 'zoomus:', 'msteams:']

/**
 * Opens a web link in the browser and a link of `APP_SCHEMES` in its app. Returns false if the teacher declines. Browsers do not
 * reveal whether such an app exists.
 */
export async function openOutside(link: string, { isUntrusted = false } = {}): Promise<boolean> {
  if (!APP_SCHEMES.includes(new URL(link).protocol)) return WebPages.open([{ address: link, isUntrusted }])
  location.assign(link)
  return true
}

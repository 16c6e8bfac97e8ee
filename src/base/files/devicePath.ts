import { APP_FOLDER, CONTENT_FOLDER, DOCUMENTS_FOLDER } from './paths'

/**
 * Splits a device path into its folder and file names; throws on "..". Accepts paths with or without a leading slash, with
 * backslashes, "file:" URLs, and "%20" for spaces.
 */
export function pathSegments(path: string): string[] {
  const names = withSlashes(path)
    .replace(/^file:/, '')
    .replaceAll('%20', ' ')
    .split('/')
    .filter(name => name !== '' && name !== '.')
  if (names.includes('..')) throw new Error(`Not a path on this device: ${path}`)
  return names
}

/** The server and some zip tools separate folders with backslashes. */
export const withSlashes = (path: string) => path.replaceAll('\\', '/')

/** Resolves the codes of a name in a web address, such as "%23". One with a bare "%" stays as it is. */
export function decodedName(name: string): string {
  try {
    return decodeURIComponent(name)
  } catch {
    return name
  }
}

export const joinPath = (names: readonly string[]) => `/${names.join('/')}`

/** Returns the URL from which the service worker serves a device file, for images, media, frames and links. */
export const fileAddress = (path: string) =>
  new URL(['files', ...pathSegments(path).map(encodeURIComponent)].join('/'), document.baseURI).href

/**
 * Returns the device path of a stored one. Those that iOS stored begin inside its documents folder, and still do when the setting
 * `platform` has changed.
 */
export function fullPath(storedPath: string): string {
  const [folder] = storedPath.split('/').filter(name => name !== '')
  return folder === APP_FOLDER || folder === CONTENT_FOLDER ? DOCUMENTS_FOLDER + storedPath : storedPath
}

/** Makes a path relative to "Documents/", because iOS may move that folder. */
export const pathToStore = (path: string) => path.replace('//', '/').replace(/^.*?Documents\//, '')

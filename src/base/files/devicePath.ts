/**
 * The folders that a path on the device names, and its file, from the top down. Paths go around in several forms: bare,
 * without their first slash, as "file:" addresses, and with blanks as "%20".
 */
export function pathSegments(path: string): string[] {
  const names = path
    .replace(/^file:/, '')
    .replaceAll('%20', ' ')
    .split('/')
    .filter(name => name !== '' && name !== '.')
  if (names.includes('..')) throw new Error(`Not a path on this device: ${path}`)
  return names
}

export const joinPath = (names: readonly string[]) => `/${names.join('/')}`

/** Where a page finds a file of the device: for pictures, media, frames and links. */
export const fileAddress = (path: string) =>
  new URL(['files', ...pathSegments(path).map(encodeURIComponent)].join('/'), document.baseURI).href

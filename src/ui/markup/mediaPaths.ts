/** How a page shows and opens the files that markup names. */
export interface Media {
  /** The address from which the page loads a stored, relative path. */
  addressOf(path: string): string
  /** Opens a tapped picture, sound or film, given its stored path or its web address. */
  open(path: string): unknown
}

const isRelative = (path: string) => !/^\s*([a-z][a-z\d+.-]*:|\/\/)/i.test(path)

/** The address of a picture. Web and `data:` addresses stay. */
export const pictureAddress = (path: string, media: Pick<Media, 'addressOf'>) =>
  isRelative(path) ? addressOrEmpty(media.addressOf, path) : path

/** A path that is refused, such as one with "..", costs only its picture and not the whole drawing. */
export function addressOrEmpty(addressOf: (path: string) => string, path: string): string {
  try {
    return addressOf(path)
  } catch {
    return ''
  }
}

const START_TAG = /<[a-z](?:"[^"]*"|'[^']*'|[^"'<>])*>/gi
const ATTRIBUTE = /(?<![^\s"'=<>/])([^\s"'=<>/]+)\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s>]+))/g

/** Rewrites every `src` and `uri` attribute, and leaves the rest of the markup as it is, character for character. */
const rewritePaths = (markup: string, rewrite: (name: string, path: string) => [name: string, path: string]) =>
  markup.replace(START_TAG, tag =>
    tag.replace(ATTRIBUTE, (attribute, name: string, double?: string, single?: string, bare?: string) => {
      if (!/^(src|uri)$/i.test(name)) return attribute
      const quote = single === undefined ? '"' : "'"
      const [newName, path] = rewrite(name, double ?? single ?? bare ?? '')
      return `${newName}=${quote}${path}${quote}`
    }),
  )

/** Puts the folder of a package before every relative `src` and `uri`. Web and `data:` addresses stay. */
export const prependExtractedDirectoryPathEdited = (markup: string, folder: string) =>
  rewritePaths(markup, (name, path) => [name, isRelative(path) ? folder + path : path])

/** The same for the `src` of parsed nodes and their descendants, in place. Not used by the app. */
export function prependExtractedDirectoryPathEdited1<Nodes extends Iterable<Node>>(nodes: Nodes, folder: string): Nodes {
  for (const node of nodes) {
    if (!(node instanceof Element)) continue
    const path = node.getAttribute('src')
    if (path !== null && isRelative(path)) node.setAttribute('src', folder + path)
    prependExtractedDirectoryPathEdited1(node.children, folder)
  }
  return nodes
}

/** Turns the package's `matimage` elements into `img`, and its `uri` attributes into `src`. */
export const withHtmlNames = (markup: string) => withMediaAddresses(markup, path => path)

/** Like `withHtmlNames`, and replaces each path by its address. */
export const withMediaAddresses = (markup: string, addressOf: (path: string) => string) =>
  rewritePaths(markup, (_, path) => ['src', addressOf(path)]).replace(/<(\/?)matimage\b/gi, '<$1img')

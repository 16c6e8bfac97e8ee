/** A piece of XML whose values are escaped. */
export class Xml {
  constructor(readonly text: string) {}
  toString() {
    return this.text
  }
}

type Value = string | number | null | Xml | readonly Xml[]

/**
 * Writes XML. Values are escaped, so that no text of a teacher can change the document; pieces nest as they are.
 *
 *     xml`<Assign Type="${type}">${remarks}</Assign>`
 */
export const xml = (parts: TemplateStringsArray, ...values: readonly Value[]) =>
  new Xml(parts.reduce((text, part, index) => text + serialise(values[index - 1] ?? '') + part))

const serialise = (value: Value): string => {
  if (value instanceof Xml) return value.text
  return typeof value === 'object' ? (value ?? []).map(piece => piece.text).join('') : escapeXml(String(value))
}

const references: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  // Documents are sent inside a CDATA section, which "]]>" would end.
  '>': '&gt;',
  '"': '&quot;',
  "'": '&apos;',
  // Parsers turn these into spaces when they appear literally in an attribute.
  '\t': '&#9;',
  '\n': '&#10;',
  '\r': '&#13;',
}

/** Escapes text for XML and drops the other control characters, which XML does not allow. */
export const escapeXml = (text: string) => text.replace(/[&<>"']|\p{Cc}/gu, character => references[character] ?? '')

/** The reason given for text that is no XML. It is all that a screen learns when the device fails to read a package. */
export const NOT_XML = 'The text is no XML.'

/** Thrown for text that is not well-formed XML. */
export class UnreadableXml extends Error {
  override name = 'UnreadableXml'
}

// An "&" that starts no XML entity. HTML entities such as &nbsp; match too, and stay literal text.
const BARE_AMPERSAND = /&(?!(?:amp|lt|gt|quot|apos|#\d+|#x[\dA-Fa-f]+);)/g

/**
 * Parses XML into an inert document, where nothing loads or runs. Tolerates the unescaped ampersands that the platform
 * sometimes sends.
 */
export function readXml(text: string): Document {
  const parsed = parse(text) ?? parse(escapeBareAmpersands(text))
  if (!parsed) throw new UnreadableXml(NOT_XML)
  return parsed
}

// Comments are matched too, so that a "<![CDATA[" inside one opens nothing.
const LITERAL_SECTION = /(<!\[CDATA\[.*?\]\]>|<!--.*?-->)/s

/** Leaves CDATA sections alone, where an ampersand is plain text. `split` puts them at the odd indexes. */
const escapeBareAmpersands = (text: string) =>
  text
    .split(LITERAL_SECTION)
    .map((part, index) => (index % 2 ? part : part.replace(BARE_AMPERSAND, '&amp;')))
    .join('')

function parse(text: string): Document | undefined {
  const parsed = new DOMParser().parseFromString(text, 'text/xml')
  return parsed.getElementsByTagName('parsererror').length ? undefined : parsed
}

/** Returns all descendants with this local name. Falls back on a case-insensitive match, because the platform's casing varies. */
export function elementsOf(parent: Document | Element, name: string): Element[] {
  const exact = parent.getElementsByTagNameNS('*', name)
  if (exact.length) return [...exact]
  const wanted = name.toLowerCase()
  return [...parent.getElementsByTagNameNS('*', '*')].filter(element => element.localName.toLowerCase() === wanted)
}

/** Unlike `elementsOf`, this finds all of them where one reply mixes spellings. */
export const elementsInAnyCase = (parent: Element, localName: string) =>
  [...parent.querySelectorAll('*')].filter(element => element.localName.toLowerCase() === localName.toLowerCase())

/** Returns the joined text of all descendants with this name, or "" if there are none. */
export const textOf = (parent: Document | Element, name: string) =>
  elementsOf(parent, name)
    .map(element => element.textContent)
    .join('')

/** Returns an attribute's value, matching its name case-insensitively, or "" if it is missing. */
export function attributeOf(element: Element, name: string): string {
  const exact = element.getAttribute(name)
  if (exact !== null) return exact
  const wanted = name.toLowerCase()
  return [...element.attributes].find(attribute => attribute.localName.toLowerCase() === wanted)?.value ?? ''
}

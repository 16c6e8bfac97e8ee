import { characterOfCode } from '../text/references'
import { decodeText, withoutForbiddenCharacters } from '../text/text'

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

/** Escapes text for XML and drops the characters that XML forbids, such as other control characters and half an emoji. */
export const escapeXml = (text: string) => text.replace(/[&<>"']|[\p{Cc}\p{Cs}\uFFFE\uFFFF]/gu, character => references[character] ?? '')

/** The reason given for text that is no XML. It is all that a screen learns when the device fails to read a package. */
export const NOT_XML = 'The text is no XML.'

/** Thrown for text that is not well-formed XML. */
export class UnreadableXml extends Error {
  override name = 'UnreadableXml'
}

// An "&" that starts no XML entity. HTML entities such as &nbsp; match too, and stay literal text.
const BARE_AMPERSAND = /&(?!(?:amp|lt|gt|quot|apos|#\d+|#x[\dA-Fa-f]+);)/g

/** One of the numbers 128 to 159, which XML takes for invisible characters. */
const WINDOWS_REFERENCE = /&#(?:12[89]|1[345]\d|x[89][\da-f]);/i

/**
 * Parses XML into an inert document, where nothing loads or runs. Tolerates what the platform sometimes sends: unescaped
 * ampersands, and what texts that were pasted from elsewhere hold: forbidden characters, and references to those of windows-1252.
 */
export function readXml(text: string): Document {
  const parsed = (WINDOWS_REFERENCE.test(text) ? undefined : parse(text)) ?? parse(repaired(text))
  if (!parsed) throw new UnreadableXml(NOT_XML)
  return parsed
}

// Comments are matched too, so that a "<![CDATA[" inside one opens nothing.
const LITERAL_SECTION = /(<!\[CDATA\[.*?\]\]>|<!--.*?-->)/s

/** One or more numeric references in a row, since an emoji may be written as two. */
const NUMERIC_REFERENCES = /(?:&#(?:\d+|x[\dA-Fa-f]+);)+/g

/** Leaves the ampersands of CDATA sections alone, where they are plain text. `split` puts these at the odd indexes. */
const repaired = (text: string) =>
  withoutForbiddenCharacters(text)
    .split(LITERAL_SECTION)
    .map((part, index) => (index % 2 ? part : withAllowedReferences(part).replace(BARE_AMPERSAND, '&amp;')))
    .join('')

/** Joins the halves of an emoji, and drops the references to forbidden characters. The others stay references, by their Unicode number. */
export const withAllowedReferences = (text: string) => text.replace(NUMERIC_REFERENCES, allowedCharacters)

function allowedCharacters(references: string): string {
  const codes = [...references.matchAll(/&#(x?)(\w+);/g)].map(([, isHex, digits = '']) => Number.parseInt(digits, isHex ? 16 : 10))
  const characters = withoutForbiddenCharacters(codes.map(code => (code > 0x10ffff ? '' : characterOfCode(code))).join(''))
  return Array.from(characters, character => `&#${character.codePointAt(0)};`).join('')
}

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

/** Returns an attribute's text with its character references resolved, which the platform escapes once more, or "" if it is missing. */
export const attributeOf = (element: Element, name: string) => decodeText(markupAttributeOf(element, name))

/** Returns an attribute's value as it stands, for questions, answers and other markup. Its name matches in any letter case. */
export function markupAttributeOf(element: Element, name: string): string {
  const exact = element.getAttribute(name)
  if (exact !== null) return exact
  const wanted = name.toLowerCase()
  return [...element.attributes].find(attribute => attribute.localName.toLowerCase() === wanted)?.value ?? ''
}

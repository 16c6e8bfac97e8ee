import { referredCharacter } from './references'

/** Encodes the apostrophes of a text for the database, and nothing else. Encoding twice is harmless. */
export const StringToASCII = (text: string | null) => (text ?? '').replaceAll("'", '&#39;')

/** Earlier versions put a third apostrophe, "&amp;lsquo;", between two in a row. */
const SEPARATOR = /(?<=&(?:amp;)*(?:#39|rsquo);)&amp;lsquo;(?=&(?:amp;)*(?:#39|rsquo);)/g

/** Gives a stored text the form that `StringToASCII` writes today. */
export const withoutSeparators = (stored: string | null) => (stored ?? '').replace(SEPARATOR, '')

/** Undoes `StringToASCII` and nothing else, for texts that are sent or parsed. */
export const restoreApostrophes = (stored: string | null) => withoutSeparators(stored).replaceAll('&#39;', "'")

/** A character reference. The platform escapes some texts more than once: "&amp;#39;" is an apostrophe too. */
const REFERENCE = /&(?:amp;)*(#\d+|#x[\da-f]+|[a-z]+\d*);/gi

const resolved = (text: string) => text.replace(REFERENCE, (_, name: string) => referredCharacter(name) ?? `&${name};`)

/** In the text between tags, these three are escaped for a reason. */
const resolvedInMarkup = (text: string) =>
  text.replace(REFERENCE, (reference, name: string) => {
    const character = referredCharacter(name)
    return character === undefined || '<>&'.includes(character) ? reference : character
  })

/** `split` puts the tags at the odd indexes. */
const TAG = /(<[/!?]?[a-z][^<>]*>)/i

const JSON_START = /^\s*\[?\s*\{/

/** Resolves the character references of a text that arrives from the platform, such as a name. Those of markup and JSON stay. */
export function decodeText(text: string): string {
  if (!text.includes('&') || JSON_START.test(text)) return text
  const parts = text.split(TAG)
  return parts.length === 1 ? resolved(text) : parts.map((part, index) => (index % 2 ? part : resolvedInMarkup(part))).join('')
}

/** The characters that XML forbids, as pasted texts hold them. Half an emoji is one of them. */
const FORBIDDEN = /[^\t\n\r\u{20}-\u{D7FF}\u{E000}-\u{FFFD}\u{10000}-\u{10FFFF}]/gu

export const withoutForbiddenCharacters = (text: string) => text.replace(FORBIDDEN, '')

/** Parses JSON from the platform and decodes its texts. `finish` gives each its final form. */
export const parseJsonTexts = (json: string, finish = (text: string) => text) =>
  JSON.parse(json, (_, value) => (typeof value === 'string' ? finish(withoutForbiddenCharacters(decodeText(value))) : value))

/** What the platform escapes in tags and JSON once more than it should. */
const ESCAPED_SYNTAX = /&(?:amp;)*(amp|lt|gt|#39|[lr]squo);/g

const resolvedInSyntax = (text: string) => text.replace(ESCAPED_SYNTAX, (_, name: string) => referredCharacter(name) ?? '')

/** Decodes a text from the database. The result may contain "<": render it as text, never as HTML. */
export function ASCIIToString(stored: string | null): string {
  const text = restoreApostrophes(stored)
  if (!text.includes('&')) return text
  if (JSON_START.test(text)) return resolvedInSyntax(text)
  return text
    .split(TAG)
    .map((part, index) => (index % 2 ? resolvedInSyntax(part) : resolved(part)))
    .join('')
}

const markup: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '\u00a0': '&nbsp;' }

export const htmlEncode = (text: string) => text.replace(/[&<>\u00a0]/g, character => markup[character] ?? character)

/** Not used by the app. */
export const isTextBoxEmpty = (text: string) => text.trim() === ''

export const appendZeroIfSingleDigit = (value: number | string) => String(value).padStart(2, '0')

const ordinals = new Intl.PluralRules('en', { type: 'ordinal' })
const suffixes: Partial<Record<Intl.LDMLPluralRule, string>> = { one: 'st', two: 'nd', few: 'rd' }

export const ordinalSuffix = (value: number) => suffixes[ordinals.select(value)] ?? 'th'

/** Not used by the app. */
export const presentAsRank = (value: number | string) => `${value}${ordinalSuffix(Number(value))}`

const romans = ['I', 'II', 'III', 'IV', 'V', 'VI', 'VII', 'VIII', 'IX']

/** Converts 1 to 9 to Roman numerals; returns "X" for anything else. Not used by the app. */
export const convertToRoman = (value: number | string) => romans[Number(value) - 1] ?? 'X'

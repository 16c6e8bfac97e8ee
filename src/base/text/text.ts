/** Two apostrophes in a row, in any spelling. `ASCIIToString` reads them as one, so a third goes between them. */
const PAIR = /(&(?:amp;)?(?:#39|rsquo);)(?=&(?:amp;)?(?:#39|rsquo);)/g

/** Encodes the apostrophes of display text for the database, so that `ASCIIToString` restores them all. Encoding twice is harmless. */
export const StringToASCII = (text: string | null) => escapeApostrophes(text ?? '').replace(PAIR, '$1&amp;lsquo;')

/** Writes each apostrophe as "&#39;", and leaves everything else. */
export const escapeApostrophes = (text: string) => text.replaceAll("'", '&#39;')

/** Undoes `StringToASCII` and nothing else, for texts that are sent or parsed. */
export const restoreApostrophes = (stored: string | null) => (stored ?? '').replace(/&#39;(?:&amp;lsquo;(?=&#39;))?/g, "'")

// Applied in order, so that the doubly escaped "&amp;#39;" also ends as an apostrophe.
const entities = [
  ['&amp;', '&'],
  ['&lt;', '<'],
  ['&gt;', '>'],
  ['&#39;', "'"],
  ['&rsquo;', "'"],
  ['&lsquo;', "'"],
  ["''", "'"],
] as const

/**
 * Decodes text read from the database; for any other text, use `unescapeText`. The result may contain "<": render it as text,
 * never as HTML.
 */
export const ASCIIToString = (text: string | null) =>
  entities.reduce((result, [reference, character]) => result.replaceAll(reference, character), text ?? '')

/** Decodes text that comes straight from outside, was stored as it came, or was decoded before. */
export const unescapeText = (text: string | null) => ASCIIToString(StringToASCII(text))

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

/** The form in which the database keeps texts for display: apostrophes as references, everything else as it is. */
export const StringToASCII = (text: string | null) => (text ?? '').replaceAll("'", '&#39;')

// One after the other: "&amp;#39;" was escaped twice and still ends as an apostrophe.
const stored = [
  ['&amp;', '&'],
  ['&lt;', '<'],
  ['&gt;', '>'],
  ['&#39;', "'"],
  ['&rsquo;', "'"],
  ['&lsquo;', "'"],
  ["''", "'"],
] as const

/** The way back from the database. The result may hold a live "<": show it as text, never as markup. */
export const ASCIIToString = (text: string | null) =>
  stored.reduce((result, [reference, character]) => result.replaceAll(reference, character), text ?? '')

const markup: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '\u00a0': '&nbsp;' }

export const htmlEncode = (text: string) => text.replace(/[&<>\u00a0]/g, character => markup[character] ?? character)

export const isTextBoxEmpty = (text: string) => text.trim() === ''

export const appendZeroIfSingleDigit = (value: number | string) => String(value).padStart(2, '0')

const ordinals = new Intl.PluralRules('en', { type: 'ordinal' })
const suffixes: Partial<Record<Intl.LDMLPluralRule, string>> = { one: 'st', two: 'nd', few: 'rd' }

export const ordinalSuffix = (value: number) => suffixes[ordinals.select(value)] ?? 'th'

export const presentAsRank = (value: number | string) => `${value}${ordinalSuffix(Number(value))}`

const romans = ['I', 'II', 'III', 'IV', 'V', 'VI', 'VII', 'VIII', 'IX']

/** Everything above nine, and everything that is no number, is "X". */
export const convertToRoman = (value: number | string) => romans[Number(value) - 1] ?? 'X'

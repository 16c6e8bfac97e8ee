import { invalidRow } from '../base/sql/insertion'

/** Separates the rows in a row value string. */
export const SEPARATOR_BETWEEN_TABLE_COLUMN_VALUES = '$_QUERY$EPERATOR_$'

/** A quoted text with its quotes doubled inside, a number or null; then a comma or the end. */
const VALUE = /\s*(?:'([^']*(?:''[^']*)*)'|"([^"]*(?:""[^"]*)*)"|(-?\d+(?:\.\d+)?(?:e[+-]?\d+)?)|null)\s*(,|$)/iy

/**
 * Parses rows written like `5, 'it''s', null` into the JSON text of an array of arrays. It returns text so that 5.0 stays
 * distinct from 5 in text columns. Throws on anything but plain values.
 */
export function readRowValues(text: string, columnCount: number): string {
  const rows = text.split(SEPARATOR_BETWEEN_TABLE_COLUMN_VALUES).map(readRow)
  if (rows.some(row => row.length !== columnCount)) throw invalidRow()
  return `[${rows.map(row => `[${row}]`)}]`
}

function readRow(row: string): string[] {
  const values: string[] = []
  VALUE.lastIndex = 0
  for (;;) {
    const value = VALUE.exec(row)
    if (!value) throw invalidRow()
    const [, single, double, number, comma] = value
    values.push(textIn(single, "''", "'") ?? textIn(double, '""', '"') ?? numberIn(number) ?? 'null')
    if (!comma) return values
  }
}

const textIn = (quoted: string | undefined, doubled: string, quote: string) =>
  quoted === undefined ? undefined : JSON.stringify(quoted.replaceAll(doubled, quote))

/** Strips leading zeros, which JSON does not allow. */
const numberIn = (digits: string | undefined) => digits?.replace(/^(-?)0+(?=\d)/, '$1')

import { invalidRow } from '../base/sql/insertion'

/** Joins the rows of a row value string. */
export const SEPARATOR_BETWEEN_TABLE_COLUMN_VALUES = '$_QUERY$EPERATOR_$'

/** A quoted text with its quotes doubled inside, a number or null; then a comma or the end. */
const VALUE = /\s*(?:'([^']*(?:''[^']*)*)'|"([^"]*(?:""[^"]*)*)"|(-?\d+(?:\.\d+)?(?:e[+-]?\d+)?)|null)\s*(,|$)/iy

/**
 * Reads rows that are written as one text, like `5, 'it''s', null`, into the JSON text of a list of lists. JSON keeps 5.0
 * apart from 5, and so does a column of texts. Anything that is not a plain value makes the whole text invalid.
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

/** JSON knows no leading zeros. */
const numberIn = (digits: string | undefined) => digits?.replace(/^(-?)0+(?=\d)/, '$1')

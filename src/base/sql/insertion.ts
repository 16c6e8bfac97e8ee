import type { ColumnName, Row, TableName } from '../schema/schema'
import { DatabaseError } from './databaseAnswer'
import { isSqlValue, name, type Sql, type SqlValue, sql } from './sql'

/** What a column takes: its own kind of value, and numbers where it keeps text. */
type Given<Value> = string extends Value ? Value | number : Value

/** The values of one row, in the order of the columns. */
export type Values<T extends TableName, Columns extends readonly ColumnName<T>[]> = {
  readonly [Index in keyof Columns]: Given<Row<T>[Columns[Index]]>
}

/**
 * One statement for any number of rows: SQLite takes them from a single JSON text ten times faster than row by row. Rows
 * that are JSON already are taken as they are.
 */
export function insertion<T extends TableName, const Columns extends readonly ColumnName<T>[]>(
  table: T,
  columns: Columns,
  rows: readonly Values<T, Columns>[] | string,
  insert = sql`insert`,
): Sql {
  const values = columns.map((_, index) => sql`value ->> ${index}`)
  const json = typeof rows === 'string' ? rows : jsonOf(rows, columns.length)
  return sql`${insert} into ${name(table)} (${columns.map(name)}) select ${values} from jsonb_each(${json})`
}

/** The same for one row that names its columns. */
export const rowInsertion = <T extends TableName>(table: T, row: Partial<Row<T>>): Sql =>
  insertion(table, Object.keys(row) as ColumnName<T>[], JSON.stringify([Object.values(row)]))

function jsonOf(rows: readonly (readonly SqlValue[])[], columnCount: number): string {
  if (!rows.every(row => row.length === columnCount && row.every(isSqlValue))) throw invalidRow()
  return JSON.stringify(rows)
}

/** SQLite never sees such a row. The code is the one that it has for a value of the wrong kind. */
export const invalidRow = () => new DatabaseError({ code: 20, message: 'The values of a row do not fit its columns.' })

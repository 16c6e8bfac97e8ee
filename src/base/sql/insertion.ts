import type { ColumnName, Row, TableName } from '../schema/schema'
import { DatabaseError } from './databaseAnswer'
import { isSqlValue, name, type Sql, type SqlValue, sql } from './sql'

/** The values that a column accepts: its own type, plus numbers for text columns. */
type Accepted<Value> = string extends Value ? Value | number : Value

/** The values of one row, in the order of the columns. */
export type Values<T extends TableName, Columns extends readonly ColumnName<T>[]> = {
  readonly [Index in keyof Columns]: Accepted<Row<T>[Columns[Index]]>
}

/**
 * Builds one INSERT for any number of rows. They are bound as a single JSON text, which is ten times faster than row by
 * row. A string is taken to be that JSON already.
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

/** Builds an INSERT for one row given as an object. */
export const rowInsertion = <T extends TableName>(table: T, row: Partial<Row<T>>): Sql =>
  insertion(table, Object.keys(row) as ColumnName<T>[], JSON.stringify([Object.values(row)]))

/** Builds one INSERT for rows given as objects with the same columns; no statement for no rows. SQLite converts texts to numbers where it can. */
export function rowsInsertion<T extends TableName>(table: T, rows: readonly Partial<Record<ColumnName<T>, SqlValue>>[]): Sql[] {
  const columns = Object.keys(rows[0] ?? {}) as ColumnName<T>[]
  return columns.length ? [insertion(table, columns, JSON.stringify(rows.map(row => columns.map(column => row[column]))))] : []
}

function jsonOf(rows: readonly (readonly SqlValue[])[], columnCount: number): string {
  if (!rows.every(row => row.length === columnCount && row.every(isSqlValue))) throw invalidRow()
  return JSON.stringify(rows)
}

/** The error for a row that does not match its columns, raised before SQLite sees it. 20 is SQLITE_MISMATCH. */
export const invalidRow = () => new DatabaseError({ code: 20, message: 'The values of a row do not fit its columns.' })

import type { ColumnName, TableName } from '../schema/schema'
import { insertion } from './insertion'
import { name, type Sql, sql } from './sql'

/** Rows that one statement handles together. */
export interface BulkRows {
  table: TableName
  /** In the order of each row's values. */
  columns: readonly ColumnName[]
  /** The rows as a JSON array of arrays, for SQLite to parse. */
  json: string
}

/** The columns that identify a row. */
export type Key = readonly ColumnName[]

/** The incoming row's value for a column. */
export const valueIn = ({ columns }: BulkRows, column: ColumnName) => sql`(value ->> ${columns.indexOf(column)})`

/** Applies the assignments to every stored row that has the key of an incoming row. */
export const updateByKey = (rows: BulkRows, key: Key, assignments: readonly Sql[]) =>
  sql`update ${name(rows.table)} set ${assignments} from jsonb_each(${rows.json}) where ${matchesKey(rows, key)}`

/** Inserts the rows that match no stored row in any of the keys. */
export function insertMissing(rows: BulkRows, keys: readonly Key[]): Sql {
  const areMissing = keys.map(key => sql`not exists (select 1 from ${name(rows.table)} where ${matchesKey(rows, key)})`)
  return sql`${insertion(rows.table, rows.columns, rows.json)} where ${allOf(areMissing)}`
}

/** Deletes the stored rows that equal one of the given rows in all their columns. */
export const deleteMatching = (rows: BulkRows) =>
  sql`delete from ${name(rows.table)} where exists (select 1 from jsonb_each(${rows.json}) where ${matchesKey(rows, rows.columns)})`

export const allOf = (conditions: readonly Sql[]) => conditions.reduce((all, condition) => sql`${all} and ${condition}`, sql`true`)

/** Compares with `is`, because a key column may be NULL. */
const matchesKey = (rows: BulkRows, key: Key) =>
  allOf(key.map(column => sql`${name(rows.table)}.${name(column)} is ${valueIn(rows, column)}`))

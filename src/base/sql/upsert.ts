import { type ColumnName, includesUniqueKey, type TableName } from '../schema/schema'
import { insertion } from './insertion'
import { name, type Sql, sql } from './sql'

/** Rows that one statement handles together. */
export interface BulkRows {
  table: TableName
  /** In the order of each row's values. */
  columns: readonly ColumnName[]
  /** The rows as a JSON array of arrays, for SQLite to parse. */
  json: string
  /** Stored rows that do not meet it never count as the same as an incoming one. */
  condition?: Sql
}

/** The columns that identify a row. Unless they include the table's unique key, the most selective one should go first. */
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

/** Deletes the stored rows that equal one of the given rows in all their columns. Not used by the app. */
export const deleteMatching = (rows: BulkRows) =>
  sql`delete from ${name(rows.table)} where exists (select 1 from jsonb_each(${rows.json}) where ${matchesKey(rows, rows.columns)})`

export const allOf = (conditions: readonly Sql[]) => conditions.reduce((all, condition) => sql`${all} and ${condition}`, sql`true`)

/** Compares with `is`, because a key column may be NULL. */
function matchesKey(rows: BulkRows, key: Key): Sql {
  const matches = key.map(column => sql`${name(rows.table)}.${name(column)} is ${valueIn(rows, column)}`)
  const hasIndex = includesUniqueKey(rows.table, key)
  const conditions = rows.condition ? [...matches, rows.condition] : matches
  return allOf(!hasIndex && key[0] ? [isCandidate(rows, key[0]), ...conditions] : conditions)
}

/** SQLite evaluates this list once, in one pass over the table. Without it, every incoming row would need a pass of its own. */
const isCandidate = (rows: BulkRows, column: ColumnName) => sql`${name(rows.table)}.rowid in (
  select rowid from ${name(rows.table)}
  where ${name(column)} is null or ${name(column)} in (select ${valueIn(rows, column)} from jsonb_each(${rows.json})))`

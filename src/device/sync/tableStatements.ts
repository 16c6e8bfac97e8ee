import { type ColumnName, columnsOf } from '../../base/schema/schema'
import { insertion } from '../../base/sql/insertion'
import { name, type Sql, type SqlValue, sql } from '../../base/sql/sql'
import { fileColumns, type SynchronisedTable, startValues, synchronisedTables } from './synchronisedTables'

type Column = ColumnName<SynchronisedTable>
type Scope = Record<string, SqlValue | readonly SqlValue[]>

/** Rows for a table, as the school sends them. All have the same columns. */
export interface TableRows {
  name: string
  /** The rows replace all stored rows with these column values; a list matches any of its values. */
  scope?: Scope
  /** The columns that identify a row for updating. Without a key, every row is inserted. */
  key?: readonly string[]
  rows: readonly Record<string, SqlValue>[]
}

interface Incoming {
  table: SynchronisedTable
  key: readonly Column[]
  /** In the order of each row's values. */
  columns: readonly Column[]
  /** The rows as a JSON array of arrays, for SQLite to parse. */
  json: string
}

/** Returns the statements that apply the rows to a table. Throws on a table or column that the school may not write. */
export function statementsFor({ name: tableName, scope, key = [], rows }: TableRows): Sql[] {
  const table = checkedTable(tableName)
  const sent = checkedColumns(table, Object.keys(rows[0] ?? {}))
  const columns = [...new Set([...sent, ...columnsWithStartValue(table)])]
  const incoming = { table, columns, key: checkedColumns(table, key), json: jsonOf(table, columns, sent, rows) }
  const removals = scope ? [deleteMissing(incoming, scope)] : []
  if (!rows.length) return removals
  const changes = incoming.key.length ? [update(incoming, sent)] : []
  return [...removals, ...changes, insertNew(incoming)]
}

/** Deletes the rows in scope that the reply no longer lists. Listed rows stay, with their local state. */
function deleteMissing({ table, key, columns, json }: Incoming, scope: Scope): Sql {
  const conditions = checkedColumns(table, Object.keys(scope)).map(column => isWithin(column, scope[column] ?? null))
  if (key.length) {
    const named = sql`select ${key.map(column => valueIn(columns, column))} from jsonb_each(${json})`
    conditions.push(sql`(${key.map(name)}) not in (${named})`)
  }
  return sql`delete from ${name(table)} where ${allOf(conditions)}`
}

const isWithin = (column: Column, wanted: Scope[string]) =>
  typeof wanted === 'object' && wanted !== null
    ? sql`${name(column)} in (select value from json_each(${JSON.stringify(wanted)}))`
    : sql`${name(column)} is ${wanted}`

/** A web link counts as downloaded too, but follows the school when its address changes. */
const describesStoredFile = (column: Column) => sql`Downloaded = 1 and (${name(column)} like '%http%://%') is not true`

function update({ table, key, columns, json }: Incoming, sent: readonly Column[]): Sql {
  const keptColumns: readonly string[] = [...key, ...synchronisedTables[table]]
  const changes = sent
    .filter(column => !keptColumns.includes(column))
    .map(column => {
      const value = valueIn(columns, column)
      return fileColumns.includes(column)
        ? sql`${name(column)} = iif(${describesStoredFile(column)}, ${name(column)}, ${value})`
        : sql`${name(column)} = ${value}`
    })
  return sql`update ${name(table)} set ${changes} from jsonb_each(${json}) where ${matchesKey({ table, key, columns })}`
}

function insertNew({ table, key, columns, json }: Incoming): Sql {
  const all = insertion(table, columns as readonly ColumnName<typeof table>[], json)
  return key.length ? sql`${all} where not exists (select 1 from ${name(table)} where ${matchesKey({ table, key, columns })})` : all
}

/** Compares with `is`, because a key column may be NULL. */
const matchesKey = ({ table, key, columns }: Omit<Incoming, 'json'>) =>
  allOf(key.map(column => sql`${name(table)}.${name(column)} is ${valueIn(columns, column)}`))

const allOf = (conditions: readonly Sql[]) => conditions.reduce((all, condition) => sql`${all} and ${condition}`, sql`true`)

const valueIn = (columns: readonly Column[], column: Column) => sql`(value ->> ${columns.indexOf(column)})`

function checkedTable(table: string): SynchronisedTable {
  if (!Object.hasOwn(synchronisedTables, table)) throw new Error(`The school may not write into ${table}.`)
  return table as SynchronisedTable
}

function checkedColumns(table: SynchronisedTable, columns: readonly string[]): Column[] {
  const known = columnsOf(table)
  const unknown = columns.find(column => !known.includes(column))
  if (unknown) throw new Error(`${table} has no column ${unknown}.`)
  return columns as Column[]
}

const columnsWithStartValue = (table: SynchronisedTable) =>
  columnsOf(table).filter(column => Object.hasOwn(startValues, column)) as Column[]

function jsonOf(table: SynchronisedTable, columns: readonly Column[], sent: readonly Column[], rows: TableRows['rows']): string {
  const starts: Record<string, SqlValue> = startValues
  const lists = rows.map(row => {
    // Otherwise the update would clear the columns that one row omits.
    if (Object.keys(row).length !== sent.length || !sent.every(column => column in row)) {
      throw new Error(`The rows for ${table} have different columns.`)
    }
    return columns.map(column => row[column] ?? starts[column] ?? null)
  })
  const json = JSON.stringify(lists)
  // Lesson screens decode this marker back to "*" before they parse the document.
  return table === 'UserDefineMetadata' ? json.replaceAll('*', '~%!~') : json
}

import { type ColumnName, columnsOf } from '../../base/schema/schema'
import { areSamePaths } from '../../base/schema/schoolPath'
import { name, type Sql, type SqlValue, sql } from '../../base/sql/sql'
import { allOf, type BulkRows, insertMissing, updateByKey, valueIn } from '../../base/sql/upsert'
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

interface Incoming extends BulkRows {
  table: SynchronisedTable
  key: readonly Column[]
}

/** Returns the statements that apply the rows to a table. Throws on a table or column that the school may not write. */
export function statementsFor({ name: tableName, scope, key = [], rows: sentRows }: TableRows): Sql[] {
  const table = checkedTable(tableName)
  const rows = table === 'LessonResources' ? sentRows.map(withSchoolPath) : sentRows
  const sent = checkedColumns(table, Object.keys(rows[0] ?? {}))
  const columns = [...new Set([...sent, ...columnsWithStartValue(table)])]
  const condition = rows.every(isOfSchool) ? conditionOf(table) : undefined
  const incoming = { table, columns, key: checkedColumns(table, key), json: jsonOf(table, columns, sent, rows), condition }
  const removals = scope ? [deleteMissing(incoming, scope)] : []
  if (!rows.length) return removals
  if (!key.length) return [...removals, insertMissing(incoming, [])]
  return [...removals, update(incoming, sent), insertMissing(incoming, [incoming.key])]
}

const isOfSchool = ({ CreatedBy }: TableRows['rows'][number]) => !CreatedBy || CreatedBy === 'standard'

/** A colleague may share what the school has, under the same id. The school's row stands beside the shared one. */
const conditionOf = (table: SynchronisedTable) =>
  table === 'LessonResources' || table === 'Tests_metadata' ? sql`ifnull(${name(table)}.CreatedBy, '') in ('standard', '')` : undefined

/** Deletes the rows in scope that the reply no longer lists. Listed rows stay, with their local state. */
function deleteMissing(incoming: Incoming, scope: Scope): Sql {
  const { table, key, json } = incoming
  const conditions = checkedColumns(table, Object.keys(scope)).map(column => isWithin(column, scope[column] ?? null))
  if (key.length) {
    const named = sql`select ${key.map(column => valueIn(incoming, column))} from jsonb_each(${json})`
    conditions.push(sql`(${key.map(name)}) not in (${named})`)
  }
  return sql`delete from ${name(table)} where ${allOf(conditions)}`
}

const isWithin = (column: Column, wanted: Scope[string]) =>
  typeof wanted === 'object' && wanted !== null
    ? sql`${name(column)} in (select value from json_each(${JSON.stringify(wanted)}))`
    : sql`${name(column)} is ${wanted}`

const withSchoolPath = (row: TableRows['rows'][number]) => ('respath' in row ? { ...row, schoolPath: row.respath ?? null } : row)

const isLink = (path: Sql) => sql`(${path} like '%http%://%') is true`

/** Whether the school has given a resource another file since the download. */
const isReplacedBy = (newPath: Sql) => sql`${areSamePaths(sql`schoolPath`, newPath)} is false`

/** A web link counts as downloaded too, but follows the school when its address changes. */
const keepsFile = (newPath: Sql) => sql`not ${isLink(sql`respath`)} and not ${isReplacedBy(newPath)}`

function update(incoming: Incoming, sent: readonly Column[]): Sql {
  const { table, key } = incoming
  const keptColumns: readonly string[] = [...key, ...synchronisedTables[table]]
  const newPath = sent.includes('schoolPath') ? valueIn(incoming, 'schoolPath') : undefined
  const isKept = sql`Downloaded = 1 and ${newPath ? keepsFile(newPath) : sql`true`}`
  const changes = sent
    .filter(column => !keptColumns.includes(column))
    .map(column => {
      const value = valueIn(incoming, column)
      return fileColumns.includes(column)
        ? sql`${name(column)} = iif(${isKept}, ${name(column)}, ${value})`
        : sql`${name(column)} = ${value}`
    })
  if (newPath) changes.push(sql`Downloaded = iif(Downloaded = 1 and ${isReplacedBy(newPath)} and not ${isLink(newPath)}, 0, Downloaded)`)
  return updateByKey(incoming, key, changes)
}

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

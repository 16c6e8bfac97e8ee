import type { ColumnName, TableName } from '../../base/schema/schema'
import { name, type Sql, type SqlValue, sql } from '../../base/sql/sql'
import { type BulkRows, deleteMatching, insertMissing, type Key, updateByKey, valueIn } from '../../base/sql/upsert'
import { StringToASCII } from '../../base/text/text'
import { type ElementSelection, selectElements } from '../../base/wire/selectElements'
import { attributeOf } from '../../base/wire/xml'

/** Where a column's value comes from: the name of an attribute, or a function of the element. */
type Source = string | ((element: Element) => SqlValue)

/** How new rows meet stored ones. */
interface Matching<Column> {
  /** A stored row with the same values in these columns is updated instead of inserting one. The most selective column goes first. */
  key?: readonly Column[]
  /** A second way to recognise a stored row. */
  otherKey?: readonly Column[]
  /** The columns that an update changes; by default, all that are read from the element. */
  updates?: readonly Column[]
  /** Stored rows with the same values in these columns as a new row are deleted first. */
  replaces?: readonly Column[]
}

/** Says how the elements of a package become rows of a table. Only columns that get a value can be matched or updated. */
interface Mapping<T, Shared extends string, Read extends string, Fixed extends string>
  extends ElementSelection,
    Matching<NoInfer<Shared | Read | Fixed>> {
  table: T
  /** A reader that other packages use too. `columns` and `fixed` override its values. */
  shared?(element: Element): Record<Shared, SqlValue>
  columns?: Record<Read, Source>
  /** Constants. An update changes them only if `updates` names them. */
  fixed?: Record<Fixed, SqlValue>
}

type ImportedRow = Partial<Record<ColumnName, SqlValue>>

/** Returns the statements that store a package's elements, however many there are: delete, update by key, insert the rest. */
export function importRows<
  T extends TableName,
  Shared extends ColumnName<T> = never,
  Read extends ColumnName<T> = never,
  Fixed extends ColumnName<T> = never,
>(content: Element, mapping: Mapping<T, Shared, Read, Fixed>): Sql[] {
  const { table, shared, columns = {}, fixed = {}, key, otherKey, replaces } = mapping
  const sources = Object.entries<Source>(columns)
  const rows: ImportedRow[] = selectElements(content, mapping).map(element => ({
    ...shared?.(element),
    ...read(element, sources),
    ...fixed,
  }))
  if (!rows[0]) return []
  const names = Object.keys(rows[0]) as ColumnName[]
  const incoming = bulkRows(table, names, rows)
  const keys = [key, otherKey].filter(each => each !== undefined)
  const updated = mapping.updates ?? names.filter(column => !(column in fixed))
  return [
    ...(replaces ? [deleteMatching(distinctRows(table, replaces, rows))] : []),
    ...(updated.length ? keys.map(each => update(incoming, each, updated)) : []),
    insertMissing(incoming, keys),
  ]
}

const read = (element: Element, sources: readonly [string, Source][]) =>
  Object.fromEntries(
    sources.map(([column, source]) => [column, typeof source === 'string' ? attributeOf(element, source) : source(element)]),
  )

const valuesOf = (row: ImportedRow, columns: readonly ColumnName[]) => columns.map(column => row[column] ?? null)

const bulkRows = (table: TableName, columns: readonly ColumnName[], rows: readonly ImportedRow[]): BulkRows => ({
  table,
  columns,
  json: JSON.stringify(rows.map(row => valuesOf(row, columns))),
})

function distinctRows(table: TableName, columns: readonly ColumnName[], rows: readonly ImportedRow[]): BulkRows {
  const distinct = new Map(rows.map(row => [JSON.stringify(valuesOf(row, columns)), row]))
  return bulkRows(table, columns, [...distinct.values()])
}

function update(rows: BulkRows, key: Key, columns: readonly ColumnName[]): Sql {
  const assignments = columns.map(column => sql`${name(column)} = ${valueIn(rows, column)}`)
  return updateByKey(rows, key, assignments)
}

/** An attribute, or the default if it is missing or empty. */
export const withDefault = (attribute: string, fallback: SqlValue) => (element: Element) => attributeOf(element, attribute) || fallback

/** An attribute with its apostrophes encoded. */
export const encoded = (attribute: string) => (element: Element) => StringToASCII(attributeOf(element, attribute))

/** Returns an attribute that may be empty, but throws if it is missing. */
export function requiredAttribute(element: Element, attribute: string): string {
  const isPresent = element.getAttributeNames().some(each => each.toLowerCase() === attribute.toLowerCase())
  if (!isPresent) throw new Error(`${element.localName} has no attribute ${attribute}.`)
  return attributeOf(element, attribute)
}
